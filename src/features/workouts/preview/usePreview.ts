/*
 * Turns a person's choices into plan options, fetches the matching plan and lays manual edits and
 * today's added moves over it. Choices made through choose apply at once, while a wish stays
 * pending beside the current plan. Edits are tied to the exact fetched plan object and are dropped
 * when another one takes its place.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useServices } from '@/app/services';
import { RestDayError } from '../api';
import type { Exercise } from '../exercises/records';
import { useAddedToday } from '../hooks';
import { removeItem, swapExercise } from '../plans/edits';
import { useAnotherPlan, usePlanQuery } from '../plans/queries';
import type { WorkoutPlan } from '../plans/records';
import { anotherThan, optionsFor, type PreviewRequest, takesAdded } from '../plans/request';
import type { DayFeel } from '../plans/words';
import { type PlanEdit, shownPlan } from './shown-plan';

type Choices = {
  feel: DayFeel;
  /** `resting` until a light plan is asked for all the same. */
  unwell: 'no' | 'resting' | 'light';
  warmup: boolean;
  cooldown: boolean;
  regenerations: number;
  exclude: readonly string[];
};

/**
 * Leaves out feel and unwell, which go through choose and take effect without waiting.
 */
type Wish = Partial<Pick<Choices, 'warmup' | 'cooldown' | 'regenerations' | 'exclude'>>;

export type Preview = ReturnType<typeof usePreview>;

/** What the person has chosen, the plan that answers it, and the changes made to that plan. */
export const usePreview = (request: PreviewRequest, isShown: boolean) => {
  const { source, regenerations = 0, exclude = [] } = request;
  const { workouts, clock } = useServices();
  const [choices, setChoices] = useState<Choices>({
    feel: 'good',
    unwell: 'no',
    warmup: true,
    cooldown: true,
    regenerations,
    exclude,
  });
  const [isEditing, setEditing] = useState(false);
  const [edit, setEdit] = useState<PlanEdit | null>(null);
  const [swapAt, setSwapAt] = useState<number | null>(null);

  const { feel, unwell, ...wishes } = choices;
  const options = optionsFor(feel, { ...wishes, ...(unwell !== 'no' && UNWELL) });
  const isResting = unwell === 'resting';
  const query = useQuery({ ...usePlanQuery()(source, options), enabled: isShown && !isResting });
  // Resting hides the plan even if the query has one in its cache.
  const fetched = isResting ? undefined : query.data?.plan;
  // Runs during render and settles at once, since edit is null on the next pass. Plans are
  // compared by identity, not content.
  if (edit && edit.fetched !== fetched) setEdit(null);
  if (swapAt !== null && !fetched) setSwapAt(null);

  const addedToday = useAddedToday();
  const added = takesAdded(source) ? addedToday : [];
  const plan = fetched && shownPlan(fetched, added, edit);
  const addedIds = added.map(({ id }) => id);

  // Pending wishes are forgotten first, so that an older request cannot override this newer
  // choice.
  const choose = (patch: Partial<Choices>) => {
    another.forget();
    setChoices({ ...choices, ...patch });
    setEditing(false);
  };
  const another = useAnotherPlan<Wish>(choose);
  // Wishes add up while waiting: { warmup: false } followed by { cooldown: false } asks for a plan
  // without either.
  const wishFor = (wish: Wish) => another.ask(source, options, { ...another.pending, ...wish });
  const keepEdit = (edited: WorkoutPlan, ids: readonly string[]) =>
    fetched && setEdit({ plan: edited, fetched, addedIds: ids });

  return {
    choices,
    choose,
    plan,
    note: query.data?.note ?? null,
    status: statusOf(query),
    retry: () => void query.refetch(),
    isEditing,
    setEditing,
    /** What has no way back once its plan is gone is only chosen when the next plan has come. */
    wishFor,
    newPlan: () => plan && wishFor(anotherThan(plan, options)),
    wanted: { ...choices, ...another.pending },
    isWaiting: another.pending !== null,
    hasFailed: another.isError,
    // A move added today is also taken off today's list. Its id must leave the stored addedIds
    // too; otherwise shownPlan would find it gone from today's moves and try to remove it a second
    // time, with an index of -1.
    remove: (position: number) => {
      const id = plan?.items[position]?.exercise.id;
      if (!plan || id === undefined) return;
      if (addedIds.includes(id)) workouts.removeFromToday(id, clock());
      keepEdit(
        removeItem(plan, position),
        addedIds.filter((other) => other !== id),
      );
    },
    swapping: plan?.items[swapAt ?? -1]?.exercise ?? null,
    setSwapAt,
    // Reads swapAt before clearing it, and clearing it closes the swap sheet.
    swapFor: (exercise: Exercise) => {
      if (plan && swapAt !== null) keepEdit(swapExercise(plan, swapAt, exercise), addedIds);
      workouts.pictures.keep([exercise]);
      setSwapAt(null);
    },
  };
};

const UNWELL = { feeling: 'unwell', intensity: 'easier' } as const;

/** A plan that is there stays when it cannot be fetched again. */
const statusOf = ({ data, error }: { data: unknown; error: unknown }) => {
  if (data) return 'planned';
  // Also the answer while the query is switched off and has no data.
  if (!error) return 'loading';
  // A rest day reaches this point as an error, but it is an expected answer and must not offer a
  // retry.
  return error instanceof RestDayError ? 'rest' : 'failed';
};
