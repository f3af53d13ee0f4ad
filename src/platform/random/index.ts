/** Given a count, that many cryptographically random bytes. */
export type RandomBytes = (count: number) => Uint8Array;

export const secureRandomBytes: RandomBytes = (count) =>
  crypto.getRandomValues(new Uint8Array(count));

/** A uniform number in [0, 1), for jitter and variety, never for secrets. */
export type Random = () => number;

export const systemRandom: Random = () => Math.random();
