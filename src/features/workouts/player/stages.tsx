/*
 * Draws the middle of the player for the current moment: a countdown ring in a rest, a ready phase
 * or timed work, and a counter where repetitions are done. The state comes in from outside and
 * presses go back as actions through send, so no time is kept here. The one thing held locally is
 * the number of repetitions, which is never sent. One stage is shown at a time, which lets their
 * main buttons share a test ID.
 */
import { useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import {
  AppText,
  Button,
  IconButton,
  MetricRing,
  SHARE,
  spacing,
  useAppSize,
  useFontScale,
  usePalette,
  useStepperRow,
} from '@/ui';
import { CENTRED, WRAPPING_ROW } from '../components/look';
import { minutesAndSeconds, useWorkoutTexts } from '../format';
import type { PlanItem } from '../plans/records';
import type { PlayerAction, PlayerState, PlayerStep } from './machine';

/**
 * Serves both the label and the action, so that the button adds what it says.
 */
export const EXTEND_S = 10;

/** A run that has not ended. */
export type Moment = {
  state: PlayerState;
  step: PlayerStep;
  item: PlanItem;
  send: (action: PlayerAction) => void;
};

export const Stage = ({ music, ...moment }: Moment & { music: boolean }) => {
  const { t, number } = useWorkoutTexts();
  const { state, item } = moment;
  // The phase is asked before the item, because in a rest or a ready phase the item is already the
  // one to come, and its seconds say nothing about the countdown that is running.
  if (state.phase === 'rest') return <Rest {...moment} />;
  if (state.phase === 'ready') return <Ready {...moment} music={music} />;
  // The key makes a new counter for each step. Without a rest, one set follows another with no
  // other stage between them, and the number from the last set would stay.
  if (item.seconds === null) return <Repetitions key={state.index} {...moment} />;
  return (
    <Ring
      state={state}
      count={number(state.remaining ?? 0)}
      words={t('workouts.player.ofSeconds', { seconds: item.seconds })}
    />
  );
};

const Rest = ({ state, send }: Moment) => {
  const { t, number } = useWorkoutTexts();
  return (
    <View style={{ gap: spacing.lg }}>
      <Ring
        state={state}
        count={number(minutesAndSeconds(state.remaining ?? 0))}
        words={t('workouts.player.restHint')}
      />
      <View style={WRAPPING_ROW}>
        <View style={SHARE}>
          <Button
            kind="outline"
            label={t('workouts.player.extend', { seconds: EXTEND_S })}
            onPress={() => send({ type: 'extend', seconds: EXTEND_S })}
            testID="player-extend"
          />
        </View>
        <View style={SHARE}>
          <Button
            label={t('workouts.player.skip')}
            onPress={() => send({ type: 'skip' })}
            testID="player-go"
          />
        </View>
      </View>
    </View>
  );
};

const Ready = ({ state, step, send, music }: Moment & { music: boolean }) => {
  const { t, number } = useWorkoutTexts();
  const first = music ? 'readyMusic' : 'readyFirst';
  // Side 2 is announced as a change of side. The first step takes the other pair of texts, also
  // when somebody has gone back to it.
  const later = step.side === 2 ? 'readySide' : 'readyNext';
  return (
    <View style={[WRAPPING_ROW, { justifyContent: 'center', gap: spacing.md }]}>
      <Ring state={state} count={number(state.remaining ?? 0)} words={t('workouts.player.ready')} />
      <View style={BESIDE_RING}>
        <AppText variant="callout" style={CENTRED}>
          {t(`workouts.player.${state.index === 0 ? first : later}`)}
        </AppText>
        <Button
          kind="secondary"
          size="small"
          label={t('workouts.player.startNow')}
          onPress={() => send({ type: 'skip' })}
          testID="player-go"
        />
      </View>
    </View>
  );
};

/** The number is the person's own note for this set; it is not stored. */
const Repetitions = ({ item, send }: Moment) => {
  const { t, number } = useWorkoutTexts();
  // Read only when the counter is mounted. An item without a number starts at 0, where the minus
  // button is disabled, as it is at 1.
  const [reps, setReps] = useState(item.reps ?? 0);
  const stepperRow = useStepperRow();
  return (
    <View style={{ gap: spacing.sm }}>
      <View style={[stepperRow, { justifyContent: 'center', gap: spacing.lg }]}>
        <IconButton
          icon="minus"
          kind="plain"
          accessibilityLabel={t('workouts.player.less')}
          disabled={reps <= 1}
          onPress={() => setReps(reps - 1)}
        />
        <View aria-live="polite" style={{ minWidth: 72 }} testID="player-count">
          <Count count={number(reps)} words={t('workouts.player.repsWord')} />
        </View>
        <IconButton
          icon="plus"
          kind="plain"
          accessibilityLabel={t('workouts.player.more')}
          onPress={() => setReps(reps + 1)}
        />
      </View>
      <Button
        icon="check"
        label={t('workouts.player.done')}
        onPress={() => send({ type: 'done' })}
        testID="player-go"
      />
    </View>
  );
};

/**
 * The count arrives as finished text, since a rest shows minutes and seconds and the other stages
 * a plain number.
 */
type CountProps = { count: string; words: string };

/**
 * The ring shows remaining over total, so an extended rest is measured against its new length.
 * With no countdown, or a total of zero, the fraction is null and nothing is divided.
 */
const Ring = ({ state, count, words }: CountProps & { state: PlayerState }) => {
  const { info, primary } = usePalette();
  const { phase, remaining, total } = state;
  const isLow = useAppSize().height < LOW_PHONE;
  // The ring grows with the person's font size, so that the text inside still fits, but within a
  // limit. At a font scale of 2 a ring of 148 stops at 222, and on a low screen one of 128 at
  // about 147.
  const grown = Math.min(useFontScale(), isLow ? 1.15 : 1.5);
  // A rest has a larger ring, which does not shrink on a low screen; there only the limit on its
  // growth is tighter.
  const { color, size, stroke } =
    phase === 'rest'
      ? { color: info, size: 188, stroke: 10 }
      : { color: primary, size: isLow ? 128 : 148, stroke: 9 };
  return (
    <View
      role="timer"
      aria-label={`${count} ${words}`}
      style={{ alignSelf: 'center' }}
      testID="player-count"
    >
      <MetricRing
        color={color}
        size={size * grown}
        stroke={stroke}
        fraction={remaining !== null && total ? remaining / total : null}
      >
        <View style={{ width: '74%' }}>
          <Count count={count} words={words} />
        </View>
      </MetricRing>
    </View>
  );
};

const Count = ({ count, words }: CountProps) => (
  <>
    <AppText variant="hero" style={CENTRED}>
      {count}
    </AppText>
    <AppText variant="caption" tone="muted" style={CENTRED}>
      {words}
    </AppText>
  </>
);

/**
 * Height in density-independent pixels, below which a screen counts as low.
 */
const LOW_PHONE = 700;

/**
 * Shares the row with the ring; the maximum width keeps the hint and its button from spreading on
 * a wide screen.
 */
const BESIDE_RING: ViewStyle = { ...SHARE, maxWidth: 200, alignItems: 'center', gap: spacing.sm };
