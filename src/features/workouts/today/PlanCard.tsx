/*
 * Draws the card for a workout that is due, and the card shown in its place before any settings
 * exist; both share one face of caption, title, line and art. The plan card fetches no plan
 * itself: the plan, its options and the request for another one come in as props. From them it
 * derives its texts, then hands the same source and options to the preview, to the request for
 * another plan and to the session starter, so that all three are about the plan on the card.
 */
import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { ZizuSceneArt } from '@/features/companion';
import {
  AppText,
  Button,
  Card,
  DottedLine,
  IconButton,
  radii,
  SHARE,
  Touchable,
  useAppSize,
} from '@/ui';
import { GROW, ROW, useGymTint, WRAPPING_ROW } from '../components/look';
import { AlertLine, SpokenHint, WaitingLine } from '../components/texts';
import { equipmentLine, useWorkoutTexts } from '../format';
import { planStats } from '../plans/figures';
import { type useAnotherPlan, useSessionStarter } from '../plans/queries';
import type { WorkoutPlan } from '../plans/records';
import {
  type AnotherPlan,
  anotherThan,
  type PlanOptions,
  type PreviewRequest,
  TODAY,
} from '../plans/request';
import type { CurrentProgram } from '../programs/queries';
import type { WorkoutSettings } from '../training/settings';
import { dayKeyOf, trainingDayOf } from '../training/week';

type PlanCardProps = {
  settings: WorkoutSettings;
  program: CurrentProgram | null;
  options: PlanOptions;
  plan: WorkoutPlan | undefined;
  now: Date;
  isOffline: boolean;
  another: ReturnType<typeof useAnotherPlan<AnotherPlan>>;
  onPreview: (request: PreviewRequest) => void;
  onOpenPlayer: () => void;
};

export const PlanCard = (props: PlanCardProps) => {
  const { settings, program, options, plan, now, isOffline, another } = props;
  const { t, list } = useWorkoutTexts();
  const starter = useSessionStarter(props.onOpenPlayer);
  const hintId = useId();

  const source = program?.source ?? TODAY;
  const weekday = t(`calendar.weekdays.${dayKeyOf(trainingDayOf(now))}`);
  // A program whose detail is absent falls back to the weekday caption, since the number of days
  // in the program is then unknown.
  const caption = program?.detail
    ? t('workouts.home.programDay', { day: program.progress.day, days: program.detail.days })
    : t('workouts.hub.todayCaption', { weekday });
  // Null without a program. With one, the day's own title wins, then the program's, then a
  // numbered day, so a program is named even while its detail is absent.
  const programTitle =
    program &&
    (program.day?.title ??
      program.detail?.title ??
      t('workouts.day.programDay', { day: program.progress.day }));
  // The day type is known from the plan alone, so without a program the title stays general until
  // a plan is there.
  const title =
    programTitle ?? t(plan ? `workouts.today.dayTypes.${plan.dayType}` : 'workouts.today.title');
  // The days of a program are planned without equipment, whatever the person has.
  const equipment = program ? t('workouts.hub.noEquipment') : equipmentLine(settings, t);
  // One alert line serves two failures. With a plan on the card it reports that another plan could
  // not be had; without one, that the session could not be started.
  const hasFailed = plan ? another.isError : starter.failed === 'today';
  const waiting = t(isOffline ? 'workouts.today.offline' : 'workouts.today.loading');
  // What the alert below says is not said here too.
  const withoutPlan = hasFailed ? equipment : waiting;
  // With a plan, its figures and the equipment. Without one, the loading or offline text, or just
  // the equipment once the alert has taken over the explaining.
  const meta = plan ? t('workouts.hub.todayMeta', { ...planStats(plan), equipment }) : withoutPlan;

  // Regenerations and exclude travel along, so that the preview asks for the variant shown here
  // and not for the day's first plan.
  const preview = () =>
    props.onPreview({
      source,
      title: programTitle,
      caption: program ? (program.detail?.title ?? caption) : t('workouts.sheet.todayCaption'),
      regenerations: options.regenerations,
      exclude: options.exclude,
    });

  return (
    <Card tint="green">
      <Touchable
        label={list(title, meta)}
        describedBy={hintId}
        onPress={preview}
        style={(pressed) => pressed && { opacity: 0.85 }}
        testID="today-preview"
      >
        <Face caption={caption} title={title} line={meta} />
        <SpokenHint id={hintId} text="workouts.hub.previewHint" />
      </Touchable>
      <View style={ROW}>
        <IconButton
          icon="sync"
          kind="plain"
          accessibilityLabel={t('workouts.hub.another')}
          disabled={!plan || another.pending !== null}
          onPress={() => plan && another.ask(source, options, anotherThan(plan, options))}
          testID="today-another"
        />
        <View style={GROW}>
          <Button
            icon="chevronForward"
            label={t('workouts.hub.start')}
            busy={starter.busy === 'today'}
            onPress={() => {
              // The request for another plan is dropped first, then the session starts from the
              // options of this render. Start takes options and not the plan, so the button also
              // works while no plan is loaded. The key 'today' must match the one that busy and
              // failed are compared with above.
              another.forget();
              starter.start('today', source, programTitle, options);
            }}
            testID="today-start"
          />
        </View>
      </View>
      {another.pending && <WaitingLine text="workouts.today.loading" />}
      {hasFailed && <AlertLine text="workouts.today.offline" />}
    </Card>
  );
};

export const SetupCard = ({ onPress }: { onPress: () => void }) => {
  const { t, list } = useWorkoutTexts();
  const { ground, line } = useGymTint();
  const [title, body] = [t('workouts.hub.setupTitle'), t('workouts.hub.setupBody')];
  return (
    <Touchable
      label={list(title, body)}
      onPress={onPress}
      style={(pressed) => [
        SETUP,
        { backgroundColor: ground, borderColor: line },
        pressed && { opacity: 0.85 },
      ]}
      testID="today-set-up"
    >
      <Face caption={t('workouts.hub.setupCaption')} title={title} line={body} />
    </Touchable>
  );
};

/**
 * The hooks inside the markup run on every render, as hooks must; putting either behind a
 * condition would break their order.
 */
const Face = ({ caption, title, line }: Record<'caption' | 'title' | 'line', string>) => (
  <View style={[WRAPPING_ROW, { justifyContent: 'flex-end' }]}>
    <View style={[SHARE, { gap: 2 }]}>
      <AppText variant="caption" bold style={{ color: useGymTint().ink }}>
        {caption}
      </AppText>
      <AppText variant="title">{title}</AppText>
      <DottedLine tone="muted">{line}</DottedLine>
    </View>
    <ZizuSceneArt scene="gym" size={useAppSize().width < NARROW ? 92 : 112} />
  </View>
);

/**
 * Windows below 375 wide get the art at 92, from 375 up at 112. The constant stands below its use,
 * which works because Face reads it at render time, after the module has loaded.
 */
const NARROW = 375;

const SETUP: ViewStyle = { padding: 20, borderWidth: 1, borderRadius: radii.lg };
