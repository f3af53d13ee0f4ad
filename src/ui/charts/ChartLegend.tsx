import { View, type ViewStyle } from 'react-native';
import { AppText } from '../controls';
import { LaneMark } from './LaneMark';
import { withAlpha } from './withAlpha';

export type LegendSwatch = 'dot' | 'diamond' | 'bar' | 'band' | 'line' | 'dotted' | 'dashed';

export type LegendItem = { key: string; label: string; swatch: LegendSwatch; color: string };

/** For the eye alone: to the ear, "Dose taken" would be something that happened. */
export const ChartLegend = ({
  items,
  testID,
}: {
  items: readonly LegendItem[];
  testID?: string;
}) => (
  <View aria-hidden testID={testID} style={LEGEND}>
    {items.map(({ key, label, swatch, color }) => (
      <View key={key} style={ITEM}>
        <View aria-hidden style={SWATCH}>
          {SWATCHES[swatch]?.(color)}
        </View>
        <AppText variant="caption" tone="muted" style={LABEL}>
          {label}
        </AppText>
      </View>
    ))}
  </View>
);

const box = (width: number, height: number, borderRadius: number, backgroundColor: string) => (
  <View style={{ width, height, borderRadius, backgroundColor }} />
);

const rule = (borderStyle: 'dotted' | 'dashed', borderTopColor: string) => (
  <View style={{ width: 18, borderTopWidth: 2.5, borderStyle, borderTopColor }} />
);

const SWATCHES: Readonly<Record<LegendSwatch, (color: string) => React.ReactNode>> = {
  dot: (color) => <LaneMark shape="dot" color={color} size={8} />,
  diamond: (color) => <LaneMark shape="diamond" color={color} size={8} />,
  bar: (color) => box(8, 14, 3, color),
  band: (color) => box(18, 12, 3, withAlpha(color, 0.3)),
  line: (color) => box(18, 3, 1.5, color),
  dotted: (color) => rule('dotted', color),
  dashed: (color) => rule('dashed', color),
};

const LEGEND: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 4 };

const ITEM: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' };

const SWATCH: ViewStyle = {
  width: 18,
  height: 14,
  alignItems: 'center',
  justifyContent: 'center',
};

const LABEL: ViewStyle = { flexShrink: 1 };
