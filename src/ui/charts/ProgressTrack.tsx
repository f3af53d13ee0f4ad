import { View, type ViewProps, type ViewStyle } from 'react-native';
import { radii, usePalette } from '../theme';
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

export const filledPercent = (fraction: number, minPercent = 0): number =>
  Math.max(minPercent, Math.round(Math.min(Math.max(fraction, 0), 1) * 100));

const TRACK: ViewStyle = { borderRadius: radii.pill, overflow: 'hidden' };
