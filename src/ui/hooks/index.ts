export * from './useFontScale';
export * from './useLayoutDirection';
export * from './useReducedMotion';
export * from './useScreenFocused';
export * from './useUiLanguage';
