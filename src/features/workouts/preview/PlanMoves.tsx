/*
 * Shows the moves of a prepared workout by role, as expandable groups with one row per move, along
 * with the controls that change them. The preview object holds the plan and carries out each
 * change; the state kept here is which single group is open. A row is known by its position in the
 * whole plan. That position goes up to remove or setSwapAt, and the changed plan comes back down
 * through preview. The same row action swaps in normal use and removes while editing.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { AppText, Button, Card, useMoveFocus } from '@/ui';
import { ExerciseRow } from '../components/ExerciseRow';
import { MUSIC_PATH, WRAPPING_ROW } from '../components/look';
import { AlertLine } from '../components/texts';
import type { Exercise } from '../exercises/records';
import { equipmentLabel } from '../exercises/vocabulary';
import { useOneSet, useWorkoutTexts } from '../format';
import { useMusic, useWorkoutService } from '../hooks';
import { canRemove } from '../plans/edits';
import { secondsIn } from '../plans/figures';
import type { PlanItem, WorkoutPlan } from '../plans/records';
import { ROLES, type Role } from '../plans/words';
import { wholeMinutes } from '../training/figures';
import { MoveGroup, ToggleChip } from './controls';
import type { Preview } from './usePreview';

type Props = { preview: Preview; onOpenExercise: (exercise: Exercise) => void };

/** The plan's moves in their three groups. Which one is open outlasts a change of the plan. */
export const PlanMoves = ({ preview, onOpenExercise }: Props) => {
  const { t, list } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const music = useMusic();
  const [openGroup, setOpenGroup] = useState<Role | null>(null);
  const { plan, note, isEditing } = preview;
  // This return must stay below the hooks, which have to run in the same order on each render.
  if (!plan) return null;

  const source = t(`workouts.today.source.${plan.source}`);
  const toggleEditing = () => {
    preview.setEditing(!isEditing);
    // Removing happens in the rows, so with no group open the main one is opened. A group that is
    // already open stays open. This runs when editing ends as well as when it begins.
    setOpenGroup(openGroup ?? 'main');
  };
  return (
    <>
      <AppText variant="caption" tone="muted" testID="plan-source">
        {plan.light ? list(source, t('workouts.today.light')) : source}
      </AppText>
      {note && (
        <Card tone="soft" style={{ gap: 4 }}>
          <AppText variant="caption" tone="primaryInk" bold>
            {t('workouts.today.zizuNote')}
          </AppText>
          <AppText>{note}</AppText>
        </Card>
      )}
      <View style={{ gap: 10 }}>
        {ROLES.map((role) => (
          <Group
            key={role}
            {...{ preview, plan, role, onOpenExercise }}
            expanded={openGroup === role}
            onToggleExpand={() => setOpenGroup(openGroup === role ? null : role)}
          />
        ))}
      </View>
      <View style={WRAPPING_ROW}>
        <ToggleChip
          icon={{ d: MUSIC_PATH }}
          label={t('workouts.sheet.music')}
          selected={music}
          onPress={() => workouts.setMusic(!music)}
        />
        <ToggleChip
          icon={{ name: isEditing ? 'check' : 'edit' }}
          label={t(isEditing ? 'workouts.day.doneEditing' : 'workouts.sheet.edit')}
          selected={isEditing}
          onPress={toggleEditing}
          testID="preview-edit"
        />
      </View>
      <Button
        kind="ghost"
        icon="sync"
        label={t('workouts.today.newPlan')}
        busy={preview.isWaiting}
        onPress={preview.newPlan}
        testID="preview-another"
      />
      {preview.hasFailed && <AlertLine text="workouts.today.offline" />}
    </>
  );
};

type GroupProps = Props & {
  plan: WorkoutPlan;
  role: Role;
  expanded: boolean;
  onToggleExpand: () => void;
};

/**
 * The rest object row carries preview, plan and onOpenExercise, which go on to each MoveRow
 * unchanged.
 */
const Group = ({ role, expanded, onToggleExpand, ...row }: GroupProps) => {
  const { plan, preview } = row;
  const { t } = useWorkoutTexts();
  // Used for the count, the minutes and the thumbnails only. The rows below walk plan.items
  // instead, because they must report places in the whole plan: with two warm-up moves at 0 and 1,
  // the first main move passes 2, not 0.
  const items = plan.items.filter((item) => item.role === role);
  const [place, moveFocus] = useMoveFocus('control');
  // An empty main group is left out. The other groups stay even without moves, because their
  // switch is what brings them back.
  if (role === 'main' && items.length === 0) return null;

  // The pressed row can be gone after the removal, so focus is moved within this group's view,
  // which holds the ref.
  const onRemove = (position: number) => {
    preview.remove(position);
    moveFocus();
  };
  const title = t(`workouts.day.sections.${role}`);
  const minutes = wholeMinutes(secondsIn(plan, items));
  return (
    <View ref={place} testID={`group-${role}`}>
      <MoveGroup
        title={title}
        meta={t('workouts.sheet.groupMeta', { moves: items.length, minutes })}
        exercises={items.map(({ exercise }) => exercise)}
        expanded={expanded}
        onToggleExpand={onToggleExpand}
        badge={plan.rounds > 1 ? t('workouts.day.rounds', { count: plan.rounds }) : undefined}
        include={
          role === 'main'
            ? undefined
            : {
                label: t('workouts.sheet.include', { group: title }),
                value: preview.wanted[role],
                // The role is the key of the wish, so switching off the warm-up sends { warmup:
                // false }. The switch reads preview.wanted, which already includes a pending wish,
                // so it turns at once while the old plan is still shown.
                onValueChange: (value) => preview.wishFor({ [role]: value }),
              }
        }
      >
        {plan.items.map(
          (item, position) =>
            item.role === role && (
              // biome-ignore lint/suspicious/noArrayIndexKey: a row keeps its place, and the focus, in a swap
              <MoveRow key={position} {...row} {...{ item, position, onRemove }} />
            ),
        )}
      </MoveGroup>
    </View>
  );
};

type MoveRowProps = Props & {
  plan: WorkoutPlan;
  item: PlanItem;
  position: number;
  onRemove: (position: number) => void;
};

const MoveRow = ({ preview, plan, item, position, onRemove, onOpenExercise }: MoveRowProps) => {
  const { t, language, list } = useWorkoutTexts();
  const { exercise, sets } = item;
  const { title } = exercise;
  const oneSet = useOneSet()(item);
  const amount = sets > 1 ? t('workouts.day.sets', { sets, amount: oneSet }) : oneSet;
  // Asked anew for the current plan on each render, since a removal can change the answer for the
  // moves that are left.
  const removal = canRemove(plan, item) ? 'remove' : 'none';
  return (
    <ExerciseRow
      exercise={exercise}
      meta={list(amount, equipmentLabel(exercise, language))}
      onPress={() => onOpenExercise(exercise)}
      trailing={preview.isEditing ? removal : 'swap'}
      action={{
        label: t(preview.isEditing ? 'workouts.day.removeLabel' : 'workouts.today.swapLabel', {
          title,
        }),
        // Both handlers take the position in the whole plan. setSwapAt only marks the move to be
        // swapped, and the swap itself waits for a pick; onRemove changes the plan right away.
        onPress: () => (preview.isEditing ? onRemove : preview.setSwapAt)(position),
      }}
    />
  );
};
