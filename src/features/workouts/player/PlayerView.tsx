/*
 * Draws one moment of a running workout between two fixed bars. `PlayerView` hands the same moment
 * to each part, and the phase decides what shows: the picture and marks of a move are left out
 * during a rest, when the next move is listed instead. Presses leave through the bars and the
 * stage, so nothing here advances the workout. Two helpers serve those who do not use touch or
 * sight: one speaks each step, the other rescues keyboard focus.
 */
import { type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { ScrollView, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  Card,
  Chip,
  elementOf,
  SectionLabel,
  Spoken,
  spacing,
  useAppSize,
  useFontScale,
  usePalette,
} from '@/ui';
import { Later } from '@/ui/navigation';
import { ExerciseRow } from '../components/ExerciseRow';
import { CENTRED, WRAPPING_ROW } from '../components/look';
import { FlipPoses } from '../components/pictures';
import { ExerciseText } from '../components/texts';
import { equipmentLabel } from '../exercises/vocabulary';
import { useOneSet, useWorkoutTexts } from '../format';
import { Controls, TopBar } from './bars';
import { type Moment, Stage } from './stages';

type Props = Moment & { music: boolean; onClose: () => void; onSettings: () => void };

/** The bars stay; between them picture and count fit a low phone, and what comes next scrolls. */
export const PlayerView = ({ music, onClose, onSettings, ...moment }: Props) => {
  const { state } = moment;
  const insets = useSafeAreaInsets();
  const place = useRef<View>(null);
  // Index and phase together change at every step, also when only one of them does.
  useFocusInStage(place, `${state.index} ${state.phase}`);
  const isResting = state.phase === 'rest';
  // In large text the instruction would push the count out of sight, so it follows it.
  const isLarge = useFontScale() > 1.15;
  const { exercise } = moment.item;
  // Built once and placed in one of two spots below. The description stands in when an exercise
  // has no instructions.
  const instruction = (
    <ExerciseText of={exercise} variant="caption" tone="muted" style={CENTRED}>
      {exercise.instructions[0] ?? exercise.description}
    </ExerciseText>
  );
  return (
    <View
      ref={place}
      style={{
        flex: 1,
        paddingTop: insets.top,
        paddingBottom: insets.bottom,
        backgroundColor: usePalette().bg,
      }}
      testID="player"
    >
      <TopBar {...moment} onClose={onClose} onSettings={onSettings} />
      <ScrollView contentContainerStyle={BODY}>
        {!isResting && <Move {...moment}>{!isLarge && instruction}</Move>}
        <View style={STAGE}>
          <Stage {...moment} music={music} />
        </View>
        {!isResting && isLarge && instruction}
        <Later>
          <UpNext {...moment} />
        </Later>
      </ScrollView>
      <Controls {...moment} />
      <SpokenPhase {...moment} />
    </View>
  );
};

/**
 * The exercise id is the key of the pictures, so another move starts them afresh, while a further
 * set of the same move leaves them running.
 */
const Move = ({ children, ...moment }: Moment & { children: ReactNode }) => {
  const { exercise } = moment.item;
  const { width, height } = useAppSize();
  // The picture takes 24% of the height, less as text grows, and never more than the width within
  // the margins. At a height of 844 that is 203, and at a font scale of 1.5 it is 135, which
  // leaves the larger text its room.
  const size = Math.round(Math.min(width - 2 * spacing.md, (0.24 * height) / useFontScale()));
  const marks = useMarks(moment);
  return (
    <View style={{ gap: 6 }}>
      <Card tone="soft" style={{ padding: 8 }}>
        <FlipPoses key={exercise.id} exercise={exercise} size={size} />
      </Card>
      <ExerciseText of={exercise} variant="heading" accessibilityRole="header" style={CENTRED}>
        {exercise.title}
      </ExerciseText>
      {children}
      <View style={[WRAPPING_ROW, { justifyContent: 'center' }]} testID="player-marks">
        {marks.map((mark) => (
          <Chip key={mark} label={mark} tone="primary" />
        ))}
      </View>
    </View>
  );
};

const UpNext = ({ state, step, item }: Moment) => {
  const { t, language, list } = useWorkoutTexts();
  const oneSet = useOneSet();
  // This is the next occurrence, not the next set of the same move. After the last one the index
  // becomes -1, which finds no item, and the section disappears.
  const following = state.plan.items[state.occurrences[step.occurrence + 1]?.item ?? -1];
  // During a rest the moment's item is already the one that the rest leads to.
  const next = state.phase === 'rest' ? item : following;
  if (!next) return null;
  return (
    <View style={{ gap: 4 }}>
      <SectionLabel>{t('workouts.player.nextLabel')}</SectionLabel>
      <ExerciseRow
        exercise={next.exercise}
        meta={list(oneSet(next), equipmentLabel(next.exercise, language))}
        trailing="none"
      />
    </View>
  );
};

/** Tells a screen reader each new step; the seconds in between would drown it. */
const SpokenPhase = (moment: Moment) => {
  const { state, item } = moment;
  const { t, list } = useWorkoutTexts();
  // The hook gives a function, which is called at once for the amount of one set.
  const amount = useOneSet()(item);
  const marks = useMarks(moment);
  const texts = {
    ready: list(t('workouts.player.ready'), item.exercise.title, ...marks),
    work: list(item.exercise.title, amount),
    rest: t('workouts.player.resting'),
    done: '',
  };
  // The text depends on phase, item and marks but not on the running seconds, so it stays the same
  // until the step changes.
  return <Spoken text={texts[state.phase]} testID="player-spoken" />;
};

/** Which side and which set, where there is more than one. */
const useMarks = ({ step: { side, set }, item: { sides, sets } }: Moment): string[] => {
  const { t } = useWorkoutTexts();
  // Chosen even for a move with one side, but used only where there are two.
  const sideName = t(side === 1 ? 'workouts.player.firstSide' : 'workouts.player.secondSide');
  return [
    ...(sides === 2 ? [sideName] : []),
    ...(sets > 1 ? [t('workouts.player.setOf', { set, sets })] : []),
  ];
};

/** The pressed button goes with its stage. Keys go on at the next one's, or else at the pause. */
const useFocusInStage = (place: RefObject<View | null>, stage: string) => {
  // Starts with the current stage, so opening the player never moves the focus.
  const shown = useRef(stage);
  useEffect(() => {
    const element = elementOf(place);
    const page = element?.ownerDocument;
    // When the focused button is removed, the browser falls back to the body. Focus that still
    // rests on a control, such as the pause button, is left alone.
    const isLost = shown.current !== stage && page?.activeElement === page?.body;
    // Must come before the early return, or a later run would compare with an old stage.
    shown.current = stage;
    if (!isLost) return;
    // `querySelector` takes the first match in document order, not in the order of the selectors.
    // The stage stands before the controls, so its button wins over the pause. Without an element
    // the optional calls do nothing.
    element
      ?.querySelector<HTMLElement>('[data-testid=player-go], [data-testid=player-pause]')
      ?.focus({ preventScroll: true });
  }, [place, stage]);
};

/**
 * Growing lets short content fill the screen, while longer content still scrolls.
 */
const BODY: ViewStyle = {
  flexGrow: 1,
  gap: spacing.sm,
  paddingHorizontal: spacing.md,
  paddingVertical: spacing.sm,
};

/**
 * Takes the height that the other parts leave over and centres the count in it.
 */
const STAGE: ViewStyle = { flexGrow: 1, justifyContent: 'center' };
