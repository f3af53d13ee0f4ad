import { View, type ViewStyle } from 'react-native';
import { usePalette } from '../theme';
import { barHeight } from './lengths';
import { chartMetrics } from './metrics';

export type BarColumnProps = {
  /** Height of the track. */
  plot: number;
  /** Height of the bar; null for none. */
  fill: number | null;
  color: string;
  width?: number;
  track?: boolean;
  /** An empty frame of that height in place of the bar: a record without a value to scale. */
  outlined?: { height: number; ground: string };
  testID?: string;
};

export const BarColumn = ({
  plot,
  fill,
  color,
  width = chartMetrics.barWeek,
  track = true,
  outlined,
  testID,
}: BarColumnProps) => {
  const { surfaceSunken } = usePalette();
  const borderRadius = Math.min(chartMetrics.barRadius, width / 2);
  const height = barHeight(fill, plot, width);
  return (
    <View
      testID={testID}
      style={[
        TRACK,
        // A low frame has tighter corners than the track, which would cut its line.
        outlined && { overflow: 'visible' },
        {
          height: plot,
          width,
          borderRadius,
          backgroundColor: track ? surfaceSunken : 'transparent',
        },
      ]}
    >
      {outlined ? (
        <View
          style={{
            height: outlined.height,
            borderRadius,
            borderWidth: 1.5,
            borderColor: color,
            backgroundColor: outlined.ground,
          }}
        />
      ) : (
        height > 0 && <View style={{ height, borderRadius, backgroundColor: color }} />
      )}
    </View>
  );
};

const TRACK: ViewStyle = { justifyContent: 'flex-end', overflow: 'hidden' };
