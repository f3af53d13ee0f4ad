/*
 * Lets a person look over one workout, adjust it and start it, either as a full page or in a
 * sheet. usePreview owns the choices and the resulting plan, and its one return value is handed
 * down through Body and PlanView to the list of moves, so all parts act on the same state. Body
 * decides between the resting card, a program's rest day and the plan itself. Starting hands the
 * plan as it is shown, edits included, to the workout service and then tells the host. The swap
 * sheet is driven by the same preview and stands beside the page or sheet.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { useLatestWeight } from '@/features/body';
import type { Translator } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  InfoNote,
  Screen,
  Segmented,
  spacing,
  useFocusAfter,
  webStyle,
} from '@/ui';
import { CoachCard } from '../coach/CoachCard';
import { GymStats } from '../components/GymStats';
import { GROW } from '../components/look';
import { GymSheet, SheetHead } from '../components/sheets';
import { RepdbCredit, SectionHead, TextLink, WaitingLine } from '../components/texts';
import type { Exercise } from '../exercises/records';
import { useWorkoutTexts } from '../format';
import { useProgramProgress, useWorkoutService } from '../hooks';
import { exerciseIdsOf, planKcal, planStats } from '../plans/figures';
import type { WorkoutPlan } from '../plans/records';
import type { PreviewRequest } from '../plans/request';
import { DAY_FEELS } from '../plans/words';
import { PlanMoves } from './PlanMoves';
import { SwapSheet } from './SwapSheet';
import { type Preview, usePreview } from './usePreview';

type Host = {
  request: PreviewRequest;
  /** The shown plan is the active workout by now. */
  onStarted: () => void;
  onOpenExercise: (exercise: Exercise) => void;
  /** After a program's rest day was passed, and for the sheet's ways out. */
  onClose: () => void;
};

/**
 * The mode decides whether visible exists: a page has no such prop and counts as shown for as long
 * as it is mounted.
 */
type Props = Host & ({ mode: 'page' } | { mode: 'sheet'; visible: boolean });

/** The plan of one workout, to be shaped before it starts. */
export const SessionPreview = (props: Props) => {
  const { request } = props;
  const { t } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const visible = props.mode === 'page' || props.visible;
  // While the sheet is hidden its plan query is switched off, yet the hook stays mounted, so the
  // choices made so far are kept.
  const preview = usePreview(request, visible);
  const { plan } = preview;
  const title = titleOf(request, plan, t);
  const place = useRef<View>(null);
  // The two values are joined into one key, for example "no 0", which becomes "resting 0" when the
  // person reports being unwell. A change of feel leaves the key, and with it the focus, alone, so
  // the person can go on using that control.
  useFocusAfter(`${preview.choices.unwell} ${preview.choices.regenerations}`, place, 'title');

  // The service must have the workout before onStarted runs, because the host relies on the plan
  // being active by then. The title is fixed here as it reads at this moment.
  const start = (shown: WorkoutPlan) => {
    workouts.start(shown, { title, source: request.source, music: workouts.musicOn() });
    props.onStarted();
  };
  // Without a plan this is undefined, so neither footer has a start button while loading, resting
  // or after a failure.
  const button = plan && (
    <Button
      icon="chevronForward"
      label={t('workouts.sheet.start', { minutes: planStats(plan).minutes })}
      onPress={() => start(plan)}
      testID="preview-start"
    />
  );
  const content = (
    <View ref={place} style={{ gap: spacing.md }}>
      <SheetHead above={request.caption} title={title} />
      <Body {...props} preview={preview} />
      <InfoNote>{t('workouts.sheet.note')}</InfoNote>
    </View>
  );

  return (
    <>
      {props.mode === 'page' ? (
        <Screen testID="session-preview" footer={button && <View style={GROW}>{button}</View>}>
          {content}
          <RepdbCredit />
        </Screen>
      ) : (
        <GymSheet
          visible={visible}
          onClose={props.onClose}
          label={title}
          closeLabel={t('workouts.sheet.close')}
          footer={button}
          testID="session-preview"
        >
          {content}
        </GymSheet>
      )}
      <SwapSheet
        exercise={preview.swapping}
        plannedIds={plan ? exerciseIdsOf(plan) : []}
        onPick={preview.swapFor}
        onClose={() => preview.setSwapAt(null)}
      />
    </>
  );
};

type BodyProps = Host & { preview: Preview };

/**
 * The resting case comes first because the query is off then and its status says nothing about a
 * plan. Both buttons leave that case: "light" asks for an easier plan, and "no" returns to the
 * normal one.
 */
const Body = (props: BodyProps) => {
  const { t } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const progress = useProgramProgress();
  const { source } = props.request;
  const { choices, choose, status } = props.preview;

  if (choices.unwell === 'resting') {
    return (
      <Card tone="warm">
        <AppText>{t('workouts.today.unwell')}</AppText>
        <Button
          kind="outline"
          label={t('workouts.today.lightAnyway')}
          onPress={() => choose({ unwell: 'light' })}
        />
        <Button
          kind="ghost"
          label={t('workouts.sheet.feelBetter')}
          onPress={() => choose({ unwell: 'no' })}
        />
      </Card>
    );
  }
  // The check on the source kind also narrows its type, which gives access to day and programId
  // below.
  if (status === 'rest' && source.kind === 'program') {
    // Passing the day moves the running program on, so the button appears only if the request
    // belongs to that program. Looking at a rest day of some other program shows the text alone.
    const pass = () => {
      workouts.passRestDay(source.day, source.programId);
      props.onClose();
    };
    return (
      <Card tone="soft" testID="preview-rest">
        <AppText>{t('workouts.home.programRest')}</AppText>
        {progress?.id === source.programId && (
          <Button kind="outline" label={t('workouts.home.nextDay')} onPress={pass} />
        )}
      </Card>
    );
  }
  return <PlanView {...props} />;
};

const PlanView = ({ request, preview, onOpenExercise }: BodyProps) => {
  const { t } = useWorkoutTexts();
  const weightKg = useLatestWeight()?.weightKg ?? null;
  const { choices, choose, plan, status } = preview;
  const isToday = request.source.kind === 'today';
  // Before a plan is there, zeros fill the figures so that the hidden block takes up its room. The
  // kcal value keeps its kind: a null weight stays null, while a weight of 70 gives 0, so the
  // placeholder matches what the plan will show.
  const stats = plan
    ? { ...planStats(plan), kcal: planKcal(plan, weightKg) }
    : { minutes: 0, moves: 0, kcal: weightKg && 0 };
  return (
    <>
      {/* Their place is kept for them, or the choices below would move under the finger. */}
      {(plan || status === 'loading') && (
        <View style={!plan && webStyle({ visibility: 'hidden' })}>
          <GymStats {...stats} kcalLabel="workouts.sheet.kcal" />
        </View>
      )}
      <View style={{ gap: spacing.sm }}>
        <SectionHead title="workouts.sheet.feel" hint="workouts.sheet.feelHint" />
        <Segmented
          label={t('workouts.sheet.feel')}
          segments={DAY_FEELS.map((value) => {
            // On one line the three would not fit a phone.
            const whole = t(`workouts.sheet.feels.${value}`);
            // The translation holds both parts in one string: "Good · as planned" becomes the
            // label "Good" and the note "as planned". Without the separator the whole text is the
            // label and note is undefined. Screen readers get the unsplit text.
            const [label = whole, note] = whole.split(' · ');
            return { value, label, note, accessibilityLabel: whole };
          })}
          selected={choices.feel}
          onSelect={(feel) => choose({ feel })}
          stretch
        />
        {isToday && choices.unwell === 'no' && (
          <TextLink
            role="button"
            text="workouts.sheet.unwell"
            look={{ style: { textDecorationLine: 'underline' } }}
            onPress={() => choose({ unwell: 'resting' })}
            testID="preview-unwell"
          />
        )}
      </View>
      {status === 'loading' && <WaitingLine text="workouts.today.loading" />}
      {status === 'failed' && (
        <Card tone="note">
          <AppText role="alert">{t('workouts.today.offline')}</AppText>
          <Button kind="outline" label={t('workouts.today.retry')} onPress={preview.retry} />
        </Card>
      )}
      <PlanMoves preview={preview} onOpenExercise={onOpenExercise} />
      {isToday && <CoachCard />}
    </>
  );
};

/**
 * For a program or a quick workout the request's title wins, then the plan's, then a general text.
 * A focus workout is named by its focus alone. Today's title depends on the plan's day type, so it
 * can change when a plan arrives.
 */
const titleOf = (
  { source, title }: PreviewRequest,
  plan: WorkoutPlan | undefined,
  t: Translator,
) => {
  switch (source.kind) {
    case 'program':
      return title ?? plan?.title ?? t('workouts.day.programDay', { day: source.day });
    case 'quick':
      return title ?? plan?.title ?? t('workouts.home.quick');
    case 'focus':
      return t(`workouts.focus.${source.focus}`);
    case 'today':
      return t(plan ? `workouts.today.dayTypes.${plan.dayType}` : 'workouts.today.title');
  }
};
