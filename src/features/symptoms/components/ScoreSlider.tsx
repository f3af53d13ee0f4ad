/*
 * Lets a person rate one symptom by a tap, a drag or single steps, and take the rating away again.
 * The value lives with the caller: `ScoreSlider` puts it into words beside the button that clears
 * it, and `Track` turns positions into scores and reports them through `onChange`. A press first
 * records where and at which value it began. Moves are measured from that record, and a click that
 * follows is dropped if the press became a drag. Null means unrated throughout and is not the same
 * as the lowest score, which fills the first bar.
 */
import { useRef } from 'react';
import { type PointerEvent, View, type ViewStyle } from 'react-native';
import { type DigitStyle, shapeDigits, useTranslator } from '@/i18n';
import { readDeviceKind } from '@/platform/device-kind';
import {
  Adjustable,
  AppText,
  draggable,
  elementOf,
  LinkButton,
  MIN_TOUCH,
  radii,
  Touchable,
  targetOf,
  useDrag,
  useLayoutDirection,
  usePalette,
  webStyle,
  withAlpha,
} from '@/ui';
import type { SymptomIconName } from '../glyphs';
import { SCORE_MAX, SCORE_MIN, stepAtFraction, stepScore } from '../scores';
import { SymptomIcon } from './SymptomIcon';

export type ScoreSliderProps = {
  label: string;
  /** Null until it is rated. */
  value: number | null;
  /**
   * Comes repeatedly during a drag, and with null when a cancelled touch goes back to an unrated
   * value.
   */
  onChange: (value: number | null) => void;
  /** In place of a change to null, which also follows a touch that was meant to scroll. */
  onClear?: () => void;
  digits: DigitStyle;
  /** The symptom that is rated. */
  icon?: SymptomIconName;
  /** What the two ends mean. */
  minLabel?: string;
  maxLabel?: string;
  disabled?: boolean;
  testID?: string;
};

/** A score from 0 to 10, tapped or drawn. */
export const ScoreSlider = ({
  label,
  value,
  onChange,
  onClear = () => onChange(null),
  digits,
  icon,
  minLabel,
  maxLabel,
  disabled = false,
  testID = 'score',
}: ScoreSliderProps) => {
  const { t } = useTranslator();
  const text =
    value === null ? t('symptoms.checkin.notSet') : t('symptoms.checkin.value', { value });
  const slider = useRef<View>(null);
  const clear = () => {
    // The button goes with the value: keys and screen readers go on at the track.
    const element = elementOf(slider);
    // Focus moves while the button is still there, hence before `onClear`; the page keeps its
    // scroll position.
    element?.querySelector<HTMLElement>('[role=slider]')?.focus({ preventScroll: true });
    onClear();
  };
  // A screen reader that cannot turn the track finds them; a finger passes through to the track.
  const unseenButton = (steps: 1 | -1) => {
    const next = stepScore(value, steps);
    return (
      <Touchable
        label={t(`common.picker.${steps > 0 ? 'increase' : 'decrease'}`, { label })}
        tabIndex={-1}
        disabled={disabled || next === value}
        onPress={() => onChange(next)}
        style={[UNSEEN, steps > 0 ? { end: 0 } : { start: 0 }]}
      />
    );
  };
  // On Android the reading order is decrease, track, increase, which is why one button stands
  // before the track and one after it.
  const isAndroid = readDeviceKind() === 'android';
  return (
    <View ref={slider} testID={testID} style={{ gap: 4 }}>
      <View style={HEAD}>
        {icon && <SymptomIcon name={icon} />}
        <View style={WORDS}>
          <AppText bold>{label}</AppText>
          <AppText
            variant="caption"
            bold={value !== null}
            tone={value === null ? 'muted' : 'accent'}
            testID={`${testID}-value`}
          >
            {text}
          </AppText>
        </View>
        {value !== null && !disabled && (
          <LinkButton
            label={t('symptoms.checkin.clear')}
            accessibilityLabel={t('symptoms.checkin.clearNamed', { name: label })}
            onPress={clear}
          />
        )}
      </View>
      <View>
        {isAndroid && unseenButton(-1)}
        <Track
          label={label}
          text={text}
          value={value}
          onChange={onChange}
          disabled={disabled}
          testID={`${testID}-track`}
        />
        {isAndroid && unseenButton(1)}
      </View>
      <View aria-hidden style={ENDS}>
        {[SCORE_MIN, SCORE_MAX].map((end) => (
          <AppText key={end} variant="caption" tone="muted">
            {shapeDigits(String(end), digits)}
          </AppText>
        ))}
      </View>
      {(minLabel || maxLabel) && (
        <View style={ENDS}>
          <AppText variant="caption" tone="muted" style={NEAR_END}>
            {minLabel}
          </AppText>
          <AppText variant="caption" tone="muted" style={FAR_END}>
            {maxLabel}
          </AppText>
        </View>
      )}
    </View>
  );
};

type TrackProps = Required<Pick<ScoreSliderProps, 'label' | 'value' | 'onChange' | 'disabled'>> & {
  text: string;
  testID: string;
};

const Track = ({ label, text, value, onChange, disabled, testID }: TrackProps) => {
  const { lineStrong, primary } = usePalette();
  const isRightToLeft = useLayoutDirection() === 'rtl';
  // What the present press began with: its x, the score before it, and whether it has become a
  // drag. A ref, because changing it needs no new picture and the handlers of later renders must
  // find the same record.
  const touch = useRef({ x: 0, value, isDrawn: false });

  // On a track that reaches from 100 to 400, an x of 250 gives the fraction 0.5. `stepAtFraction`
  // makes a score of it and is told the layout direction. A track without width gives null, which
  // the callers take as no change, instead of a division by zero.
  const stepAt = (track: Element, x: number): number | null => {
    const { left, width } = track.getBoundingClientRect();
    return width > 0 ? stepAtFraction((x - left) / width, isRightToLeft) : null;
  };
  const track = useRef<Element>(null);
  // A drag makes many moves within one step, and just a score that differs from the present one
  // goes to the caller.
  const change = (next: number | null) => {
    if (next !== value) onChange(next);
  };
  const drag = useDrag({
    disabled,
    // `onPointerDown` below has already recorded the press, so nothing is left to do here.
    onStart: () => {},
    onMove: (dx, dy, isCancelled) => {
      const { current: start } = touch;
      // The finger scrolls the screen after all: what it touched on its way is as it was.
      if (isCancelled) return change(start.value);
      // Once set, this holds for the rest of the press, so a drag that bends or turns back is
      // still followed. A move of 12 across and 6 down counts, as 12 is more than 8 and more than
      // 9; 12 across and 10 down does not, as 12 is less than 15.
      start.isDrawn ||= Math.abs(dx) > DRAW_FROM && Math.abs(dx) > 1.5 * Math.abs(dy);
      if (!start.isDrawn || !track.current) return;
      const step = stepAt(track.current, start.x + dx);
      if (step !== null) change(step);
    },
  });

  return (
    <Adjustable
      label={label}
      text={text}
      now={value ?? SCORE_MIN}
      min={SCORE_MIN}
      max={SCORE_MAX}
      disabled={disabled}
      onAdjust={(steps) => change(stepScore(value, steps))}
      testID={testID}
      style={[TRACK, draggable('pan-y'), disabled && { opacity: 0.5 }]}
      {...drag}
      onPointerDown={(event: PointerEvent) => {
        // The track and the starting point must be in place before the drag handler runs, because
        // `onMove` reads both. This prop comes after the spread of `drag` and replaces the hook's
        // own handler, so it has to call that one itself.
        track.current = targetOf(event);
        touch.current = { x: event.nativeEvent.clientX, value, isDrawn: false };
        drag.onPointerDown(event);
      }}
      {...{
        onClick: (event: { currentTarget: Element; clientX: number }) => {
          // A browser can send a click at the end of a drag too; the score is then already set by
          // the moves.
          if (disabled || touch.current.isDrawn) return;
          const step = stepAt(event.currentTarget, event.clientX);
          // Goes past the comparison in `change`, so a tap on the present score is reported as
          // well.
          if (step !== null) onChange(step);
        },
      }}
    >
      {STEPS.map((step) => (
        <View key={step} style={CELL}>
          <View
            style={{
              width: '100%',
              maxWidth: 12,
              height: 8 + (22 * step) / SCORE_MAX,
              borderRadius: radii.xs,
              backgroundColor:
                value !== null && step <= value ? primary : withAlpha(lineStrong, 0x4d / 0xff),
            }}
          />
        </View>
      ))}
    </Adjustable>
  );
};

/** Less than this is a tap of an unsteady hand. */
const DRAW_FROM = 8;

/**
 * One bar for each score with both ends included: 0 to 10 makes 11 bars, which rise from a height
 * of 8 through 19 at score 5 to 30.
 */
const STEPS = Array.from({ length: SCORE_MAX - SCORE_MIN + 1 }, (_, index) => SCORE_MIN + index);

const HEAD: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 };

const WORDS: ViewStyle = { flex: 1, minWidth: 0 };

/**
 * Each button covers one half of the track, counted from the start or the end, so the halves
 * change sides with the layout direction.
 */
const UNSEEN: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  width: '50%',
  pointerEvents: 'none',
};

const TRACK: ViewStyle = { flexDirection: 'row', height: MIN_TOUCH, borderRadius: radii.xs };

/**
 * The bars take no pointer events themselves, so a press lands on the track around them.
 */
const CELL: ViewStyle = {
  flex: 1,
  alignItems: 'center',
  justifyContent: 'flex-end',
  paddingHorizontal: 2,
  pointerEvents: 'none',
};

// Rather wider than half than with a broken word.
const NEAR_END = webStyle({ maxWidth: '48%', minWidth: 'min-content' });

const FAR_END = webStyle({ ...NEAR_END, textAlign: 'end' });

const ENDS: ViewStyle = { flexDirection: 'row', justifyContent: 'space-between', gap: 8 };
