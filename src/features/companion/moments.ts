import { type CareActionKind, onCareAction } from '@/data/care-actions';
import type { TimerHandle, Timers } from '@/platform/time';
import type { ZizuPoseName } from './art';

/** What Zizu does about a thing just logged. A check-in and a breath speak for themselves. */
export const MOMENTS = {
  water: 'water',
  food: 'food',
  dose: 'cheer',
  weight: 'cheer',
  measurement: 'cheer',
  sleep: 'calm',
} as const satisfies Partial<Record<CareActionKind, ZizuPoseName>>;

export const MOMENT_MS = 2800;

export type Moment = { key: number; kind: keyof typeof MOMENTS };

/** Tells which moment is to be seen from now on. They do not queue: a new one takes the place. */
export const watchMoments = (show: (moment: Moment | null) => void, timers: Timers) => {
  let key = 0;
  let timer: TimerHandle;
  const stop = onCareAction((kind) => {
    if (!hasMoment(kind)) return;
    key += 1;
    show({ key, kind });
    timers.clear(timer);
    timer = timers.set(() => show(null), MOMENT_MS);
  });
  return () => {
    stop();
    timers.clear(timer);
  };
};

const hasMoment = (kind: CareActionKind): kind is Moment['kind'] => Object.hasOwn(MOMENTS, kind);
