export * from './color-scheme';
export * from './colors';
export * from './createStyles';
export * from './measures';
export * from './ThemePreference';
export * from './typography';
