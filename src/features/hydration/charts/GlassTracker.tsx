import { View, type ViewStyle } from 'react-native';
import { usePalette } from '@/ui';
import type { DayGlasses } from '../amounts';
import { WATER_COLOR } from './drinks';
import { glassFills } from './geometry';

type GlassTrackerProps = { glasses: DayGlasses; label: string };

/** A square for each glass. */
export const GlassTracker = ({ glasses, label }: GlassTrackerProps) => {
  const { surfaceSunken } = usePalette();
  const fills = glassFills(glasses);
  // Rows of equal length: eight glasses stand four and four.
  const inARow = Math.ceil(fills.length / Math.max(1, Math.ceil(fills.length / MOST_IN_A_ROW)));
  return (
    <View
      role="img"
      aria-label={label}
      style={[ROWS, { width: inARow * (SIDE + GAP) }]}
      testID="water-glasses"
    >
      {fills.map((percent, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a square is nothing but its place
        <View key={place} style={[SQUARE, { backgroundColor: surfaceSunken }]}>
          <View style={{ height: `${percent}%`, backgroundColor: WATER_COLOR }} />
        </View>
      ))}
    </View>
  );
};

const SIDE = 30;
const GAP = 8;
const MOST_IN_A_ROW = 6;

const ROWS: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  gap: GAP,
};

const SQUARE: ViewStyle = {
  justifyContent: 'flex-end',
  overflow: 'hidden',
  width: SIDE,
  height: SIDE,
  borderRadius: 9,
};
