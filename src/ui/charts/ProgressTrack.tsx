import { View, type ViewProps, type ViewStyle } from 'react-native';
import { radii, usePalette } from '../theme';
import { filledPercent } from './lengths';
import { chartMetrics } from './metrics';

export type ProgressTrackProps = ViewProps & {
  /** From 0 to 1. */
  fraction: number;
  color?: string;
  compact?: boolean;
  /** The least that is filled, so that a small beginning can be seen. */
  minPercent?: number;
};

export const ProgressTrack = ({
  fraction,
  color,
  compact = false,
  minPercent = 0,
  style,
  ...rest
}: ProgressTrackProps) => {
  const { primary, surfaceSunken } = usePalette();
  const height = compact ? chartMetrics.trackCompact : chartMetrics.track;
  return (
    <View {...rest} style={[TRACK, { height, backgroundColor: surfaceSunken }, style]}>
      <View
        style={{
          width: `${filledPercent(fraction, minPercent)}%`,
          height,
          borderRadius: radii.pill,
          backgroundColor: color ?? primary,
        }}
      />
    </View>
  );
};

const TRACK: ViewStyle = { borderRadius: radii.pill, overflow: 'hidden' };
