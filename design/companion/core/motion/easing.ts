export const clamp01 = (x: number): number => Math.min(1, Math.max(0, x));

export const lerp = (a: number, b: number, t: number): number => a + (b - a) * t;

/** Where x lies between a and b, from 0 to 1. */
export const segment = (x: number, a: number, b: number): number => clamp01((x - a) / (b - a));

export const wrap01 = (x: number): number => x - Math.floor(x);

export const easeInOutSine = (x: number): number => (1 - Math.cos(Math.PI * clamp01(x))) / 2;

export const easeInCubic = (x: number): number => clamp01(x) ** 3;

export const easeOutCubic = (x: number): number => 1 - (1 - clamp01(x)) ** 3;

export const easeInOutCubic = (x: number): number => {
  const c = clamp01(x);
  return c < 0.5 ? 4 * c ** 3 : 1 - (2 - 2 * c) ** 3 / 2;
};

/** Goes a little beyond 1 before it settles there. */
export const easeOutBack = (x: number, overshoot = 1.70158): number => {
  const c = clamp01(x) - 1;
  return 1 + (overshoot + 1) * c ** 3 + overshoot * c ** 2;
};

export const bump = (x: number): number => Math.sin(Math.PI * clamp01(x));

/** One breath for each unit of x: 0 at the whole numbers and 1 between them. */
export const breathWave = (x: number): number => (1 - Math.cos(2 * Math.PI * x)) / 2;
