import { pull, spring } from './spring';

/** Turns a figure by hand: it follows the finger and runs on a little when let go. */
export type Turntable = {
  /** Radians about the vertical. */
  turn: () => number;
  /** Radians by which the viewer looks down on the figure. */
  tilt: () => number;
  hold: () => void;
  /** Pixels since the last call, and the milliseconds that passed. */
  drag: (dx: number, dy: number, ms: number) => void;
  release: () => void;
  /** Turns a side to the viewer, by the shorter way. Any touch ends it. */
  face: (turn: number, tilt: number) => void;
  /** Goes at once to where it is on its way to. */
  settle: () => void;
  step: (ms: number) => void;
};

/** Half a turn for a finger that crosses a small phone. */
const PER_PIXEL = Math.PI / 300;
const TILT_PER_PIXEL = PER_PIXEL * 0.6;
/** How long a push lasts. */
const GLIDE_MS = 340;
const FASTEST = 0.011;

/** The limits of the tilt, and the strength of the spring that turns a side to the viewer. */
type Build = { lowest?: number; highest?: number; strength?: number };

export const createTurntable = (
  startTurn: number,
  startTilt: number,
  { lowest = -0.1, highest = 0.7, strength }: Build = {},
): Turntable => {
  const turn = spring(startTurn);
  const tilt = spring(startTilt);
  let isHeld = false;
  let goal: { turn: number; tilt: number } | null = null;

  return {
    turn: () => turn.at,
    tilt: () => tilt.at,
    hold: () => {
      isHeld = true;
      goal = null;
      turn.speed = 0;
      tilt.speed = 0;
    },
    drag: (dx, dy, ms) => {
      turn.at += dx * PER_PIXEL;
      tilt.at = clamp(tilt.at + dy * TILT_PER_PIXEL, lowest, highest);
      // Averaged over some moments: a finger that rests before it lifts gives no push.
      const now = clamp((dx * PER_PIXEL) / Math.max(ms, 1), -FASTEST, FASTEST);
      turn.speed += (now - turn.speed) * Math.min(1, ms / 40);
    },
    release: () => {
      isHeld = false;
    },
    face: (toTurn, toTilt) => {
      goal = { turn: turn.at + shorterWay(toTurn - turn.at), tilt: toTilt };
    },
    settle: () => {
      if (goal) Object.assign(turn, { at: goal.turn });
      if (goal) Object.assign(tilt, { at: goal.tilt });
      turn.speed = 0;
      tilt.speed = 0;
    },
    step: (ms) => {
      if (isHeld) return;
      if (goal) {
        pull(turn, goal.turn, ms, strength);
        pull(tilt, goal.tilt, ms, strength);
        return;
      }
      const left = Math.exp(-ms / GLIDE_MS);
      turn.at += turn.speed * GLIDE_MS * (1 - left);
      turn.speed *= left;
    },
  };
};

/** The same turn within half a round to either side. */
export const shorterWay = (turn: number): number => turn - WHOLE * Math.round(turn / WHOLE);

const WHOLE = 2 * Math.PI;

const clamp = (value: number, lowest: number, highest: number): number =>
  Math.min(highest, Math.max(lowest, value));
