/*
 * Offers replacements for one move of a plan and reports the one that is picked. The parent opens
 * the sheet by passing an exercise and closes it by passing null; the sheet itself changes no
 * plan. It keeps a copy of what it was opened with, and Alternatives loads the candidates for that
 * copy, drops those already planned and shows a short list that can be extended.
 */
import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { AppText, Button, useFocusAfter } from '@/ui';
import { ExerciseRow } from '../components/ExerciseRow';
import { GymSheet, SheetHead } from '../components/sheets';
import { AlertLine, WaitingLine } from '../components/texts';
import type { Exercise } from '../exercises/records';
import { equipmentLabel } from '../exercises/vocabulary';
import { useWorkoutTexts } from '../format';
import { useWorkoutService, useWorkoutSettings } from '../hooks';
import { PLAN_FRESH_MS } from '../plans/queries';

/**
 * With six moves on offer, four are shown and two wait behind the button. With four or fewer there
 * is no button.
 */
const SHOWN_FIRST = 4;

type Props = {
  /** The sheet is open while there is one. */
  exercise: Exercise | null;
  /** These are not offered: no move is in a plan twice. */
  plannedIds: readonly string[];
  onPick: (exercise: Exercise) => void;
  onClose: () => void;
};

export const SwapSheet = ({ exercise, plannedIds, onPick, onClose }: Props) => {
  const { t } = useWorkoutTexts();
  // On its way out the sheet goes on showing what it was opened for.
  const [opened, setOpened] = useState({ exercise, plannedIds });
  const [wasOpen, setWasOpen] = useState(false);
  // Setting state during render is allowed here because the condition is false again on the next
  // pass. Opening stores the exercise and the planned ids; closing only flips wasOpen. As the ids
  // are frozen too, a move just picked does not drop out of the list while the sheet leaves. Only
  // a step between null and an exercise is noticed, not one exercise replacing another.
  if (wasOpen !== (exercise !== null)) {
    setWasOpen(!wasOpen);
    if (exercise) setOpened({ exercise, plannedIds });
  }
  // True only until the first opening. Afterwards the sheet stays mounted and is hidden through
  // visible.
  if (!opened.exercise) return null;
  const title = t('workouts.swap.title', { title: opened.exercise.title });
  return (
    <GymSheet
      visible={exercise !== null}
      onClose={onClose}
      label={title}
      closeLabel={t('workouts.swap.cancel')}
      maxHeight="72%"
      testID="swap-sheet"
    >
      <SheetHead title={title} below={t('workouts.swap.subtitle')} />
      <ExerciseRow
        exercise={opened.exercise}
        meta={t('workouts.swap.current')}
        trailing="added"
        dimmed
      />
      <Alternatives id={opened.exercise.id} plannedIds={opened.plannedIds} onPick={onPick} />
    </GymSheet>
  );
};

type AlternativesProps = Pick<Props, 'plannedIds' | 'onPick'> & { id: string };

const Alternatives = ({ id, plannedIds, onPick }: AlternativesProps) => {
  const { t, language } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const settings = useWorkoutSettings();
  const [showsAll, setShowsAll] = useState(false);
  const more = useRef<View>(null);
  // The button that was pressed is replaced by the further rows, so focus has to find a new place
  // inside the same view.
  useFocusAfter(showsAll, more, 'control');
  const { data, isError } = useQuery({
    queryKey: ['workouts', 'alternatives', id, language, settings?.place, settings?.equipment],
    queryFn: () => workouts.alternatives(id, language),
    staleTime: PLAN_FRESH_MS,
  });
  // An error is shown only when there is no list at all; a failed refetch leaves the earlier one
  // standing.
  if (!data) {
    return isError ? (
      <AlertLine text="workouts.swap.failed" />
    ) : (
      <WaitingLine text="workouts.swap.loading" />
    );
  }
  const offered = data.filter((exercise) => !plannedIds.includes(exercise.id));
  if (offered.length === 0) {
    // Two ways to end up with nothing: three candidates that are all in the plan give allPlanned,
    // while no candidates at all give empty.
    const reason = data.length > 0 ? 'workouts.swap.allPlanned' : 'workouts.swap.empty';
    return <AppText tone="muted">{t(reason)}</AppText>;
  }

  const rows = offered.map((exercise) => (
    <ExerciseRow
      key={exercise.id}
      exercise={exercise}
      meta={equipmentLabel(exercise, language)}
      trailing="add"
      onPress={() => onPick(exercise)}
      action={{
        label: t('workouts.swap.pick', { title: exercise.title }),
        onPress: () => onPick(exercise),
      }}
    />
  ));
  return (
    <View style={{ gap: 8 }}>
      {rows.slice(0, SHOWN_FIRST)}
      {rows.length > SHOWN_FIRST && (
        <View ref={more} style={{ gap: 8 }}>
          {showsAll ? (
            rows.slice(SHOWN_FIRST)
          ) : (
            <Button
              kind="ghost"
              icon="sync"
              label={t('workouts.swap.more')}
              onPress={() => setShowsAll(true)}
            />
          )}
        </View>
      )}
    </View>
  );
};
