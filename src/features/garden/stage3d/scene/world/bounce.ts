/** How long a thing bounces after it has come, grown or recovered. */
export const BOUNCE_SECONDS = 1.4;

/** From 1 through a few soft swings to 0, where it stays. */
export const bounce = (seconds: number): number =>
  seconds >= BOUNCE_SECONDS ? 0 : (1 - seconds / BOUNCE_SECONDS) ** 6 * Math.cos(seconds * 9);
