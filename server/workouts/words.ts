/** The words of requests and plans are the application's. */
import type { EQUIPMENT } from '@/features/workouts/training/settings';

export {
  DAY_TYPES,
  type DayType,
  FOCUSES,
  type Focus,
  INTENSITIES,
  type Intensity,
} from '@/features/workouts/plans/words';
export { EQUIPMENT } from '@/features/workouts/training/settings';

export type Equipment = (typeof EQUIPMENT)[number];
