export const space = {
  0: 0,
  1: 4,
  2: 8,
  3: 12,
  4: 16,
  5: 20,
  6: 24,
  8: 32,
  10: 40,
  12: 48,
  16: 64,
} as const;

export const spacing = {
  xs: space[1],
  sm: space[2],
  md: space[4],
  lg: space[6],
  xl: space[8],
} as const;

export const radii = { xs: 8, sm: 12, md: 16, lg: 24, xl: 32, pill: 9999 } as const;

export const sizes = {
  touch: 44,
  control: 52,
  controlSmall: 40,
  cta: 56,
  iconSm: 24,
  iconMd: 34,
  iconLg: 60,
  iconXl: 140,
  tabBar: 72,
} as const;

/** The smallest side of a touch target; controls drawn smaller widen their touch area to it. */
export const MIN_TOUCH = 48;

const shadow = (offset: number, opacity: number, blur: number, elevation: number) => ({
  shadowColor: '#111814',
  shadowOffset: { width: 0, height: offset },
  shadowOpacity: opacity,
  shadowRadius: blur,
  elevation,
});

export const shadows = {
  sm: shadow(1, 0.06, 2, 1),
  md: shadow(8, 0.08, 12, 4),
  lg: shadow(24, 0.14, 24, 10),
} as const;
