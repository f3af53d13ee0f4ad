/*
 * Edits a plan by building a new one and leaves the given plan untouched. Adding and removing go
 * through withItems, which moves the time estimate along with the items; a swap keeps the
 * estimate, since the amounts stay. When nothing can be added or removed, the same plan object
 * comes back.
 */
import type { Exercise } from '../exercises/records';
import { exerciseIdsOf, secondsIn } from './figures';
import type { PlanItem, WorkoutPlan } from './records';

/** They follow the last main move, with the amounts of the first. */
export const appendExercises = (plan: WorkoutPlan, exercises: readonly Exercise[]): WorkoutPlan => {
  const planned = exerciseIdsOf(plan);
  const template = plan.items.find(isMain);
  const joining = exercises
    .filter(({ id }) => !planned.includes(id))
    .map((exercise) => itemFor(exercise, template));
  if (joining.length === 0) return plan;
  // With main moves at positions 1 to 3, the new ones go in at 4, before whatever follows. A plan
  // without main moves takes them at its end.
  const at = template ? plan.items.findLastIndex(isMain) + 1 : plan.items.length;
  return withItems(plan, plan.items.toSpliced(at, 0, ...joining), secondsIn(plan, joining));
};

/** The last main move stays. */
export const canRemove = (plan: WorkoutPlan, item: PlanItem): boolean =>
  !isMain(item) || plan.items.filter(isMain).length > 1;

export const removeItem = (plan: WorkoutPlan, position: number): WorkoutPlan => {
  const item = plan.items[position];
  // A position outside the list finds no item and changes nothing.
  if (!item || !canRemove(plan, item)) return plan;
  return withItems(plan, plan.items.toSpliced(position, 1), -secondsIn(plan, [item]));
};

/** The amounts stay as they were. */
export const swapExercise = (
  plan: WorkoutPlan,
  position: number,
  exercise: Exercise,
): WorkoutPlan => ({
  ...plan,
  items: plan.items.map((item, at) => (at === position ? { ...item, exercise } : item)),
});

const isMain = ({ role }: PlanItem) => role === 'main';

const withItems = (plan: WorkoutPlan, items: PlanItem[], moreSeconds: number): WorkoutPlan => {
  const { estimatedSeconds: before } = plan;
  // An unknown estimate stays null by way of 0. A known 600 with 90 seconds removed becomes 510,
  // and a result of 0 or less becomes null.
  const estimate = before === null ? 0 : before + moreSeconds;
  return { ...plan, items, estimatedSeconds: estimate > 0 ? estimate : null };
};

const itemFor = (exercise: Exercise, template: PlanItem | undefined): PlanItem => {
  // A move that is held has one picture, a repeated one its start and peak.
  const isHeld = exercise.images.main && !exercise.images.start;
  // The template may be of the other kind: a held move after one counted in reps finds no seconds
  // there and gets 30, and a repeated move after a held one gets 10 reps.
  return {
    exercise,
    sets: template?.sets ?? 1,
    reps: isHeld ? null : (template?.reps ?? 10),
    seconds: isHeld ? (template?.seconds ?? 30) : null,
    restS: template?.restS ?? 30,
    role: 'main',
    sides: exercise.isUnilateral ? 2 : 1,
  };
};
