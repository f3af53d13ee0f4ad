export type ThemePreference = 'system' | 'light' | 'dark';

export type ColorScheme = 'light' | 'dark';

/** Only a device that clearly says "dark" is dark: no report counts as light. */
export const resolveColorScheme = (
  preference: ThemePreference,
  deviceScheme: string | null | undefined,
): ColorScheme => {
  if (preference !== 'system') return preference;
  return deviceScheme === 'dark' ? 'dark' : 'light';
};
