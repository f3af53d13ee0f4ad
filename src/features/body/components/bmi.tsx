import { bmiCategory } from '@native/gelto-core-rn';
import { View, type ViewStyle } from 'react-native';
import {
  AppText,
  type BandColors,
  bmiBandColors,
  LaneMark,
  radii,
  usePalette,
  useResolvedColorScheme,
} from '@/ui';
import type { BmiCategory } from '../params';
import { clamp, roundOne, weightForBmi } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { FigureText } from './texts';

export const BMI_SCALE = { min: 13, max: 35 };

/** `color` is null unless there are as many categories as the theme has colours for them. */
export type BmiBand = BmiCategory & { color: BandColors | null; fill: string; isCurrent: boolean };

/** The categories, which come in ascending order, with their colours and the one that holds `bmi`. */
export const useBmiBands = (categories: readonly BmiCategory[], bmi: number): BmiBand[] => {
  const colors = bmiBandColors[useResolvedColorScheme()];
  const { line, surfaceSunken } = usePalette();
  // As it is shown: 24.96 reads 25, and has the category of 25 on every screen.
  const current = bmiCategory(roundOne(bmi), categories);
  return categories.map((category, index) => {
    const color = categories.length === colors.length ? (colors[index] ?? null) : null;
    return {
      ...category,
      color,
      fill: color?.fill ?? (index % 2 === 0 ? surfaceSunken : line),
      isCurrent: current.ok && current.value === category.id,
    };
  });
};

type ChipProps = { color: BandColors | null; label: string; testID: string };

export const BmiCategoryChip = ({ color, label, testID }: ChipProps) => (
  <View testID={testID} style={color && [CHIP, { backgroundColor: color.soft }]}>
    {color && <LaneMark shape="dot" color={color.fill} />}
    <AppText variant="label" weight="semibold" style={color && { flexShrink: 1, color: color.ink }}>
      {label}
    </AppText>
  </View>
);

type BandTrackProps = {
  bands: readonly (BmiBand & { share: number })[];
  /** Where the first band begins, and the marker stands: from 0 to 1 along the track. */
  from?: number;
  marker: number | null;
  swatches?: boolean;
};

/** Bands side by side under a marker, each with its name. It runs as the layout around it does. */
export const BandTrack = ({ bands, from = 0, marker, swatches = false }: BandTrackProps) => {
  const { category } = useBodyTexts();
  const { ink, line } = usePalette();
  const lead: ViewStyle = { width: `${from * 100}%` };
  return (
    <View aria-hidden style={{ gap: 4 }}>
      <View style={{ height: 10 }}>
        {marker !== null && (
          <View
            testID="bmi-marker"
            style={[MARKER, { start: `${marker * 100}%`, borderTopColor: ink }]}
          />
        )}
      </View>
      <View style={[TRACK, { backgroundColor: line }]}>
        <View style={lead} />
        {bands.map(({ id, share, fill }) => (
          <View key={id} style={{ width: `${share * 100}%`, backgroundColor: fill }} />
        ))}
      </View>
      <View style={{ flexDirection: 'row' }}>
        <View style={lead} />
        {bands.map((band) => (
          <View
            key={band.id}
            style={{ width: `${band.share * 100}%`, alignItems: 'center', gap: 2 }}
          >
            {swatches && band.color && <LaneMark shape="dot" color={band.fill} />}
            <FigureText
              numberOfLines={2}
              tone={band.isCurrent ? 'default' : 'muted'}
              weight={band.isCurrent ? 'extrabold' : 'medium'}
              style={BAND_NAME}
            >
              {/* On one line, two words would run into the next name on a small phone. */}
              {category(band).replace(' ', '\n')}
            </FigureText>
          </View>
        ))}
      </View>
    </View>
  );
};

type BmiBarProps = { bmi: number; heightCm: number; categories: readonly BmiCategory[] };

/** A true scale, with the weight that gives each BMI. Like a ruler it runs to the right everywhere. */
export const BmiBar = ({ bmi, heightCm, categories }: BmiBarProps) => {
  const { t, decimal, weight } = useBodyTexts();
  const bands = useBmiBands(categories, bmi)
    .map((band) => ({
      ...band,
      share: place(band.maxExclusive ?? BMI_SCALE.max) - place(band.min),
    }))
    .filter(({ share }) => share > 0);
  return (
    <View
      role="img"
      aria-label={t('body.composition.bmiBar', { value: decimal(bmi) })}
      testID="composition-bmi-bar"
      style={{ gap: 4 }}
      {...{ dir: 'ltr' }}
    >
      <BandTrack bands={bands} from={place(bands[0]?.min ?? 0)} marker={place(bmi)} />
      <View style={{ flexDirection: 'row' }}>
        {TICKS.map((tick) => (
          <View key={tick} style={tickStyle(tick)}>
            <FigureText weight="bold">{decimal(tick)}</FigureText>
            <FigureText tone="muted" numberOfLines={2} style={{ textAlign: 'center' }}>
              {weight(weightForBmi(tick, heightCm)).replace(' ', '\n')}
            </FigureText>
          </View>
        ))}
      </View>
    </View>
  );
};

const TICKS = [15, 20, 25, 30, 35];

const place = (bmi: number): number =>
  (clamp(bmi, BMI_SCALE.min, BMI_SCALE.max) - BMI_SCALE.min) / (BMI_SCALE.max - BMI_SCALE.min);

/** Each takes no room in its row and stands centred on its place; the last ends with the bar. */
const tickStyle = (tick: number): ViewStyle => ({
  width: TICK_WIDTH,
  start: `${place(tick) * 100}%`,
  marginEnd: -TICK_WIDTH,
  alignItems: tick === BMI_SCALE.max ? 'flex-end' : 'center',
  transform: [{ translateX: tick === BMI_SCALE.max ? -TICK_WIDTH : -TICK_WIDTH / 2 }],
});

const TICK_WIDTH = 60;

const CHIP: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  alignSelf: 'flex-start',
  gap: 8,
  maxWidth: '100%',
  paddingHorizontal: 12,
  paddingVertical: 6,
  borderRadius: radii.pill,
};

const MARKER: ViewStyle = {
  position: 'absolute',
  marginStart: -7,
  borderTopWidth: 10,
  borderStartWidth: 7,
  borderEndWidth: 7,
  borderStartColor: 'transparent',
  borderEndColor: 'transparent',
};

const TRACK: ViewStyle = {
  flexDirection: 'row',
  height: 12,
  overflow: 'hidden',
  borderRadius: radii.pill,
};

// A long word may reach a little beyond its band before it is broken.
const BAND_NAME = { textAlign: 'center', marginHorizontal: -6, maxWidth: '120%' } as const;
