/*
 * Turns calls to walk, pose and cheer into a small state in a store, with one timer for the
 * arrival and one for the end of a pose. Where he is on the way is not stored: `stepAt` works it
 * out from the walk and the time passed, which is also how a new walk can set out from the middle
 * of another.
 */
import type { ZizuPoseName } from '@/features/companion';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { Monotonic, TimerHandle, Timers } from '@/platform/time';
import { ACTION_MS, type GardenPoint } from '../vocabulary';
import { clampToWalk } from './lawn';

/**
 * `startedAt` must come from the same clock as the one the drawing reads, which takes the
 * difference of the two.
 */
export type Walk = { from: GardenPoint; to: GardenPoint; startedAt: number; durationMs: number };

export type WalkerState = {
  /** The latest one; he stands at its end. */
  walk: Walk;
  isWalking: boolean;
  facing: 1 | -1;
  /** Without one he shows the day's mood. */
  action: ZizuPoseName | null;
  cheers: number;
};

/** What Zizu does on the flat stage. It changes when a walk or a pose begins or ends, never between. */
export type Walker = {
  store: ObservableStore<WalkerState>;
  /** Only a later walk cancels `onArrival`. */
  walkTo: (target: GardenPoint, isAtOnce: boolean, onArrival?: () => void) => void;
  show: (pose: ZizuPoseName) => void;
  cheer: () => void;
  stop: () => void;
};

type Options = { start: GardenPoint; timers: Timers; now: Monotonic };

export const createWalker = ({ start, timers, now }: Options): Walker => {
  const store = createObservableStore<WalkerState>({
    walk: { from: start, to: start, startedAt: now(), durationMs: 0 },
    isWalking: false,
    facing: 1,
    action: 'wave',
    cheers: 0,
  });
  let arrivalTimer: TimerHandle;
  let poseTimer: TimerHandle;

  const stop = () => {
    timers.clear(arrivalTimer);
    timers.clear(poseTimer);
  };
  const show = (action: ZizuPoseName) => {
    // Else the timer of the pose before would end this one early.
    timers.clear(poseTimer);
    store.setState({ action });
    poseTimer = timers.set(() => store.setState({ action: null }), ACTION_MS);
  };
  return {
    store,
    show,
    stop,
    cheer: () => {
      store.setState(({ cheers }) => ({ cheers: cheers + 1 }));
      show('cheer');
    },
    walkTo: (target, isAtOnce, onArrival) => {
      stop();
      const { walk, facing } = store.getState();
      const from = stepAt(walk, progressOf(walk, now()));
      const to = clampToWalk(target);
      const sideways = to.x - from.x;
      // Up and down count half: 0.4 sideways takes 0.4 * 5200 = 2080 ms, but 0.2 down takes 520
      // ms.
      const distance = Math.hypot(sideways, (to.y - from.y) / 2);
      const durationMs = isAtOnce ? 0 : Math.max(SHORTEST_MS, distance * WORLD_WIDTH_MS);
      store.setState({
        walk: { from, to, startedAt: now(), durationMs },
        isWalking: !isAtOnce,
        facing: Math.abs(sideways) > 0.005 ? (Math.sign(sideways) as 1 | -1) : facing,
        action: null,
      });
      const arrive = () => {
        // Comes first, so that `onArrival` finds him standing and can send him on.
        store.setState({ isWalking: false });
        onArrival?.();
      };
      if (isAtOnce) arrive();
      else arrivalTimer = timers.set(arrive, durationMs);
    },
  };
};

/** `swing` runs between -1 and 1: its size is the height of a hop, its sign the foot. */
export type Step = GardenPoint & { swing: number };

export const stepAt = (walk: Walk, progress: number): Step => {
  const { from, to } = walk;
  // He gathers speed and slows down: a quarter of the time is an eighth of the way, half is half.
  // `swing` keeps to the plain progress, so the hops stay even.
  const eased = progress < 0.5 ? 2 * progress ** 2 : 1 - 2 * (1 - progress) ** 2;
  return {
    x: from.x + (to.x - from.x) * eased,
    y: from.y + (to.y - from.y) * eased,
    swing: Math.sin(Math.PI * hopsOf(walk) * progress),
  };
};

/**
 * A whole number, so that `swing` is back at 0 when the walk ends. The shortest walk, 250 ms,
 * still gets two.
 */
export const hopsOf = ({ durationMs }: Walk): number =>
  Math.max(2, Math.round(durationMs / HOP_MS));

const WORLD_WIDTH_MS = 5200;
const SHORTEST_MS = 250;
const HOP_MS = 260;

/**
 * A walk that takes no time is over at once; dividing by its duration could give NaN.
 */
const progressOf = ({ startedAt, durationMs }: Walk, now: number) =>
  durationMs === 0 ? 1 : Math.min(1, (now - startedAt) / durationMs);
