/** A value on its way, with its speed per millisecond. */
export type Spring = { at: number; speed: number };

export const spring = (at: number): Spring => ({ at, speed: 0 });

/** Pulls the value to its goal: as fast as it gets there without swinging past. */
export const pull = (value: Spring, goal: number, ms: number, strength = 0.011): void => {
  const away = value.at - goal;
  const push = (value.speed + strength * away) * ms;
  const left = Math.exp(-strength * ms);
  value.at = goal + (away + push) * left;
  value.speed = (value.speed - strength * push) * left;
};
