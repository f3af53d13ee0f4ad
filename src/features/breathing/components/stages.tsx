/*
 * Renders the controls for setting up, running and finishing a breathing exercise. Setup is driven
 * by its caller, which owns the minutes, whereas Run subscribes to the exercise's view and renders
 * anew with each change. The buttons of a run call the exercise directly, and the resulting state
 * comes back through that view.
 */
import { memo } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useStore } from 'zustand';
import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { useStepperRow } from '@/ui';
import type { Exercise } from '../exercise';
import { MAX_MINUTES, MIN_MINUTES, plannedCycles } from '../timer';
import { GroundButton, GroundIconButton, GroundText, RhythmSteps } from './ground';

// What stands below the ring in each stage.

type SetupProps = { minutes: number; onMinutes: (minutes: number) => void; onStart: () => void };

/**
 * The limits are kept by disabling the buttons: at the minimum the minus is off, at the maximum
 * the plus. The handlers themselves do not clamp, so onMinutes gets a value one step away. The new
 * value is announced politely to screen readers.
 */
export const Setup = ({ minutes, onMinutes, onStart }: SetupProps) => {
  const { t } = useTranslator();
  const stepperRow = useStepperRow();
  return (
    <>
      <RhythmSteps />
      <View style={[stepperRow, { gap: 16 }]}>
        <GroundIconButton
          icon="minus"
          label={t('breathing.duration.shorter')}
          disabled={minutes <= MIN_MINUTES}
          onPress={() => onMinutes(minutes - 1)}
        />
        <View style={{ flexShrink: 1, minWidth: 120 }}>
          <GroundText variant="caption" muted>
            {t('breathing.duration.label')}
          </GroundText>
          <GroundText variant="heading" aria-live="polite">
            {t('breathing.duration.value', { minutes })}
          </GroundText>
        </View>
        <GroundIconButton
          icon="plus"
          label={t('breathing.duration.longer')}
          disabled={minutes >= MAX_MINUTES}
          onPress={() => onMinutes(minutes + 1)}
        />
      </View>
      <View style={BUTTONS}>
        <GroundButton solid label={t('breathing.start')} onPress={onStart} testID="breath-start" />
      </View>
      <GroundText variant="caption" muted>
        {t('breathing.disclaimer')}
      </GroundText>
    </>
  );
};

type RunProps = { exercise: Exercise; minutes: number };

export const Run = ({ exercise, minutes }: RunProps) => {
  const view = useStore(exercise.view);
  const { t } = useTranslator();
  const digits = useDigits();
  const { phase, phaseSecondsLeft: seconds, remainingSeconds, completedCycles } = view;
  // Any stage other than running is shown as paused, so this belongs on screen only during a run.
  const isRunning = view.stage === 'running';
  // Worked out from the minutes, so these must be the ones the run was started with, or the total
  // will not match it.
  const total = plannedCycles(minutes);
  // Counts the breath under way, not those completed: with none done it shows 1. The cap matters
  // at the very end, where 13 completed of 13 would otherwise read as 14.
  const current = Math.min(total, completedCycles + 1);
  // Minutes and padded seconds, so 177 becomes 2:57 and 182 becomes 3:02. It is built with Latin
  // digits and turned into the person's own digits where it is shown.
  const time = `${Math.floor(remainingSeconds / 60)}:${String(remainingSeconds % 60).padStart(2, '0')}`;
  return (
    <>
      <View>
        <GroundText variant="title" testID="breath-cue">
          {t(isRunning ? `breathing.cue.${phase}` : 'breathing.paused')}
        </GroundText>
        {/* It keeps its room in a pause, so that the buttons stay under the finger. */}
        <GroundText variant="hero" aria-hidden style={!isRunning && { opacity: 0 }}>
          {t('breathing.phaseCountdown', { seconds })}
        </GroundText>
      </View>
      <RhythmSteps current={isRunning ? phase : undefined} />
      <RunButtons exercise={exercise} isRunning={isRunning} />
      <View testID="breath-progress">
        <GroundText variant="label">{t('breathing.round', { current, total })}</GroundText>
        <GroundText variant="caption" muted>
          {t('breathing.remaining', { time: shapeDigits(time, digits) })}
        </GroundText>
      </View>
    </>
  );
};

/**
 * Nothing is saved from here; the button only tells the caller to leave.
 */
export const Finished = ({ onLeave }: { onLeave: () => void }) => {
  const { t } = useTranslator();
  return (
    <>
      <GroundText muted>{t('breathing.finished.body')}</GroundText>
      <View style={BUTTONS}>
        <GroundButton
          solid
          label={t('breathing.finished.home')}
          onPress={onLeave}
          testID="breath-home"
        />
      </View>
    </>
  );
};

/**
 * Kept apart and memoised, so that the countdown does not render the buttons again; only a switch
 * between running and paused does. The exercise's functions are handed over bare, so they must
 * work without being called on the exercise object.
 */
const RunButtons = memo(({ exercise, isRunning }: { exercise: Exercise; isRunning: boolean }) => {
  const { t } = useTranslator();
  return (
    <View style={BUTTONS}>
      <GroundButton
        label={t(isRunning ? 'breathing.pause' : 'breathing.resume')}
        onPress={isRunning ? exercise.pause : exercise.resume}
        testID="breath-pause"
      />
      <GroundButton
        solid
        label={t('breathing.done')}
        onPress={exercise.finish}
        testID="breath-done"
      />
    </View>
  );
});

/**
 * Full width, so that the growing buttons have a row to fill; they wrap below one another when it
 * is too narrow.
 */
const BUTTONS: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: 12, width: '100%' };
