/*
 * Draws the bars above and below the player's stage. The upper one tells the part, the place among
 * all occurrences and the progress; the lower one steps back, pauses and steps on, and shows the
 * elapsed time. Both only render the moment they are given: presses go out through callbacks or
 * `send`, and the result comes back as new props. `RoundControl` gives the round buttons of both
 * bars one look.
 */
import { View, type ViewStyle } from 'react-native';
import {
  AppText,
  Icon,
  IconButton,
  radii,
  sizes,
  spacing,
  Touchable,
  useLayoutDirection,
  usePalette,
} from '@/ui';
import { CENTRED, circle, GROW, MUSIC_PATH, PAUSE_PATH, PLAY_PATH, ROW } from '../components/look';
import { minutesAndSeconds, useWorkoutTexts } from '../format';
import type { Moment } from './stages';

/**
 * The two shapes mirror each other about x = 12: the tip at 8.5 here lies at 15.5 in the other.
 */
const TO_LEFT_PATH = 'M6 5v14M18 5.5v13L8.5 12z';
const TO_RIGHT_PATH = 'M18 5v14M6 5.5v13l9.5-6.5z';

type TopBarProps = Moment & { onClose: () => void; onSettings: () => void };

export const TopBar = ({ state, step, item, onClose, onSettings }: TopBarProps) => {
  const { t } = useWorkoutTexts();
  const { line, primary } = usePalette();
  // Occurrences list a move once for each time it comes up, so the same item can recur with
  // another round. That is why a segment's key needs both.
  const { occurrences, plan } = state;
  const isResting = state.phase === 'rest';
  const part = t(`workouts.day.sections.${item.role}`);
  // The round is named only in the main block, as only that is repeated, and only when there is
  // more than one.
  const partLine =
    item.role === 'main' && plan.rounds > 1
      ? t('workouts.player.partRound', { part, round: step.round, rounds: plan.rounds })
      : part;
  // Counts from 1 for the reader, while the progress bar counts what is finished. On the third of
  // eight, `step.occurrence` is 2: the text gets 3 of 8, the bar's value is 2, two segments are
  // full, the third is at half opacity and five keep the line colour.
  const place = { current: step.occurrence + 1, total: occurrences.length };
  return (
    <View style={TOP}>
      <View style={ROW}>
        <IconButton
          icon="close"
          kind="plain"
          accessibilityLabel={t('workouts.player.endEarly')}
          onPress={onClose}
          testID="player-close"
        />
        <View style={GROW}>
          <AppText variant="label" style={CENTRED}>
            {isResting ? t('workouts.player.restPart') : partLine}
          </AppText>
          <AppText variant="caption" tone="muted" style={CENTRED} testID="player-place">
            {t(isResting ? 'workouts.player.nextMove' : 'workouts.player.progress', place)}
          </AppText>
        </View>
        <RoundControl
          label={t('workouts.player.settings')}
          glyph={MUSIC_PATH}
          size={sizes.touch}
          onPress={onSettings}
          testID="player-open-settings"
        />
      </View>
      <View
        role="progressbar"
        aria-label={t('workouts.player.progressLabel')}
        aria-valuemin={0}
        aria-valuemax={occurrences.length}
        aria-valuenow={step.occurrence}
        style={{ flexDirection: 'row', gap: 3 }}
      >
        {occurrences.map((occurrence, at) => (
          <View
            key={`${occurrence.item} ${occurrence.round}`}
            style={[
              SEGMENT,
              { backgroundColor: at <= step.occurrence ? primary : line },
              at === step.occurrence && { opacity: 0.5 },
            ]}
          />
        ))}
      </View>
    </View>
  );
};

/**
 * The pause button sends the wanted state rather than a toggle, so two presses before the next
 * render ask for the same thing twice instead of cancelling out.
 */
export const Controls = ({ state: { paused, elapsed }, send }: Moment) => {
  const { t, number } = useWorkoutTexts();
  // A row runs from the right in such a layout, so the arrows trade places to keep pointing
  // outwards. The actions stay with their buttons: the first is still `previous`.
  const isRightToLeft = useLayoutDirection() === 'rtl';
  return (
    <View style={{ gap: 2, paddingVertical: spacing.xs }}>
      <View style={[ROW, { justifyContent: 'center', gap: spacing.lg }]}>
        <RoundControl
          label={t('workouts.player.previous')}
          glyph={isRightToLeft ? TO_RIGHT_PATH : TO_LEFT_PATH}
          onPress={() => send({ type: 'previous' })}
          testID="player-previous"
        />
        <RoundControl
          label={t(paused ? 'workouts.player.resume' : 'workouts.player.pause')}
          glyph={paused ? PLAY_PATH : PAUSE_PATH}
          size={BIG}
          onPress={() => send({ type: 'pause', paused: !paused })}
          testID="player-pause"
        />
        <RoundControl
          label={t('workouts.player.next')}
          glyph={isRightToLeft ? TO_LEFT_PATH : TO_RIGHT_PATH}
          onPress={() => send({ type: 'next' })}
          testID="player-next"
        />
      </View>
      <AppText variant="caption" tone="muted" style={CENTRED} testID="player-elapsed">
        {number(minutesAndSeconds(elapsed))}
      </AppText>
    </View>
  );
};

type RoundControlProps = {
  label: string;
  glyph: string;
  size?: number;
  onPress: () => void;
  testID: string;
};

/**
 * The label, press handler and test id pass through to the touchable untouched.
 */
const RoundControl = ({ glyph, size = 56, ...button }: RoundControlProps) => {
  const { bg, ink, line, surface } = usePalette();
  // The size also picks the look: exactly `BIG` gives a filled button with a larger icon, any
  // other size an outlined one.
  const isBig = size === BIG;
  return (
    <Touchable
      {...button}
      slop={2}
      style={(pressed) => [
        circle(size),
        isBig
          ? { backgroundColor: ink }
          : { borderWidth: 1, borderColor: line, backgroundColor: surface },
        pressed && { opacity: 0.8 },
      ]}
    >
      <Icon d={glyph} size={isBig ? 30 : 22} strokeWidth={2.2} color={isBig ? bg : ink} />
    </Touchable>
  );
};

/**
 * Shared by the pause button and the test in `RoundControl`; a separate number in either place
 * would lose the filled look.
 */
const BIG = 76;

const TOP: ViewStyle = { gap: spacing.sm, paddingHorizontal: spacing.md, paddingTop: spacing.sm };

/**
 * Equal flex gives the segments equal widths, however long or short their moves are.
 */
const SEGMENT: ViewStyle = { flex: 1, height: 5, borderRadius: radii.pill };
