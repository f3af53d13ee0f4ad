export { useFontScale, useReducedMotion } from '../theme';
export * from './useLayoutDirection';
export * from './useScreenFocused';
