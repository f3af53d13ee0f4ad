import type { Exercise } from '../exercises/records';
import { appendExercises, removeItem } from '../plans/edits';
import { exerciseIdsOf } from '../plans/figures';
import type { WorkoutPlan } from '../plans/records';

/** A plan as the person changed it, with the fetched plan and the added moves of that moment. */
export type PlanEdit = { plan: WorkoutPlan; fetched: WorkoutPlan; addedIds: readonly string[] };

/** An edit goes with the plan that it was made to. Today's added moves come and go under it. */
export const shownPlan = (
  fetched: WorkoutPlan,
  added: readonly Exercise[],
  edit: PlanEdit | null,
): WorkoutPlan => {
  if (edit?.fetched !== fetched) return appendExercises(fetched, added);
  const staying = [...exerciseIdsOf(fetched), ...added.map(({ id }) => id)];
  const joining = added.filter(({ id }) => !edit.addedIds.includes(id));
  return edit.addedIds
    .filter((id) => !staying.includes(id))
    .reduce(
      (plan, id) => removeItem(plan, exerciseIdsOf(plan).indexOf(id)),
      appendExercises(edit.plan, joining),
    );
};
