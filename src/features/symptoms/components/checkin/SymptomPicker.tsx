/*
 * Lets a person pick symptoms on cards and rate the picked ones with sliders. Choices and scores
 * come from the caller, and changes go back to it by id; the picker itself keeps just its width,
 * from which the number of columns follows. `TileGrid` draws the cards and calls `sliders` for
 * each line, so a slider stands near its card. The slider of the symptom in `asked` carries the
 * ref through which it is focused and shown.
 */
import { useId, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useFeedback } from '@/features/feedback';
import { type DigitStyle, useTranslator } from '@/i18n';
import {
  AppText,
  elementOf,
  radii,
  Touchable,
  useAppSize,
  useFocusAfter,
  useFontScale,
  usePalette,
  useReducedMotion,
  useShowOpened,
} from '@/ui';
import { ScoreSlider } from '../ScoreSlider';
import { SymptomIcon } from '../SymptomIcon';
import { CheckBadge, TILE_GAP, TileGrid, tileLook } from '../TileGrid';
import type { SymptomChoice } from './form';

type SymptomPickerProps = {
  choices: readonly SymptomChoice[];
  /** The one whose slider comes into sight. */
  asked: string | null;
  label: string;
  digits: DigitStyle;
  onToggle: (id: string) => void;
  onRate: (id: string, score: number | null) => void;
  onClear: (id: string) => void;
};

/** Cards in lines; the slider of a picked one stands under its line. */
export const SymptomPicker = ({
  choices,
  asked,
  label,
  digits,
  onToggle,
  onRate,
  onClear,
}: SymptomPickerProps) => {
  const { surfaceSunken } = usePalette();
  // Estimated until it is measured, so that the cards do not jump after the first picture.
  const [width, setWidth] = useState(useAppSize().width - MARGINS);
  // Stays empty while the symptom in `asked` is not picked, since it has no slider then.
  const place = useRef<View>(null);
  useFocusAfter(asked, place, 'control');
  useShowOpened(asked, place);
  const sliders = (line: readonly SymptomChoice[]) => {
    const picked = line.filter((choice) => choice.picked);
    // Without a picked card the line gets no panel, where an empty one would still show its
    // padding.
    if (picked.length === 0) return null;
    return (
      <View style={[PANEL, { backgroundColor: surfaceSunken }]}>
        {picked.map(({ id, label, icon, value, disabled }) => (
          <View key={id} ref={id === asked ? place : null}>
            <ScoreSlider
              {...{ label, icon, value, disabled, digits }}
              onChange={(score) => onRate(id, score)}
              onClear={() => onClear(id)}
              testID={`score-${id}`}
            />
          </View>
        ))}
      </View>
    );
  };
  return (
    <View
      role="group"
      aria-label={label}
      onLayout={({ nativeEvent: { layout } }) =>
        layout.width > 0 && setWidth(Math.round(layout.width))
      }
      style={{ gap: TILE_GAP }}
    >
      <TileGrid
        items={choices}
        columns={columnsFor(width, useFontScale())}
        renderTile={(choice) => <SymptomCard {...choice} onToggle={onToggle} />}
        renderBelow={sliders}
      />
    </View>
  );
};

/**
 * At a normal font scale an app width of 375 leaves 375 - 74 = 301 and gives three columns, while
 * 370 leaves 296 and gives two.
 */
const columnsFor = (width: number, fontScale: number) => (fontScale > 1.3 || width < 300 ? 2 : 3);

type SymptomCardProps = SymptomChoice & Pick<SymptomPickerProps, 'onToggle'>;

const SymptomCard = ({ id, icon, label, value, picked, disabled, onToggle }: SymptomCardProps) => {
  const { t } = useTranslator();
  const palette = usePalette();
  const play = useFeedback();
  const isStill = useReducedMotion();
  const picture = useRef<View>(null);
  const hintId = useId();
  // A picked card can still be pressed when it is disabled, so that the pick can be undone.
  const isOff = disabled && !picked;
  // The card itself shows a badge once it is rated; the score is told in the hidden text that
  // describes the checkbox.
  const rating = value === null ? '' : t('symptoms.checkin.value', { value });
  const press = () => {
    play('tap');
    // `picked` is still the state before the press, so the picture bounces when a card is picked
    // and not when it is let go.
    if (!isStill && !picked) elementOf(picture)?.animate(BOUNCE, SHRINK_MS + SPRING_MS);
    onToggle(id);
  };
  return (
    <Touchable
      role="checkbox"
      label={label}
      describedBy={hintId}
      checked={picked}
      disabled={isOff}
      onPress={press}
      testID={`symptom-${id}`}
      style={[tileLook(picked, palette), isOff && { opacity: 0.5 }]}
    >
      <View ref={picture}>
        <SymptomIcon name={icon} size={52} />
      </View>
      <AppText
        variant="caption"
        weight={picked ? 'bold' : 'medium'}
        numberOfLines={3}
        style={{ textAlign: 'center' }}
      >
        {label}
      </AppText>
      {value !== null && <CheckBadge />}
      <span id={hintId} hidden>
        {[rating, t('symptoms.checkin.pickHint')].filter(Boolean).join(t('common.listSeparator'))}
      </span>
    </Touchable>
  );
};

/** What the screen and the card take at both sides of the picker. */
const MARGINS = 74;

const SHRINK_MS = 90;
const SPRING_MS = 900;
/**
 * Sampled every 900 / 24 = 37.5 ms, which makes 25 frames with both ends.
 */
const SPRING_STEPS = 24;

/** Down to 0.86, then back as a spring with damping 9 and stiffness 220. */
const BOUNCE: Keyframe[] = Array.from({ length: SPRING_STEPS + 1 }, (_, step) => {
  const ms = (step / SPRING_STEPS) * SPRING_MS;
  // With a mass of 1 and time in ms, the decay is 9 / 2 = 4.5 a second and the turn √(220 - 4.5²)
  // ≈ 14.13 a second. The factor 0.318 is 4.5 / 14.13, which lets the spring start without speed.
  const turn = 0.01413 * ms;
  // The share of the shrink that is left: 1 at first, which gives 1 - 0.14 = 0.86, and below 0.02
  // after 900 ms. Where it turns negative the picture grows a little past its size. The first
  // frame stands at 90 / 990 ≈ 0.09, and the browser fills the time before it from the picture's
  // own size.
  const rest = Math.exp(-0.0045 * ms) * (Math.cos(turn) + 0.318 * Math.sin(turn));
  return {
    offset: (SHRINK_MS + ms) / (SHRINK_MS + SPRING_MS),
    transform: `scale(${1 - 0.14 * rest})`,
  };
});

const PANEL: ViewStyle = { gap: 16, padding: 14, borderRadius: radii.md };
