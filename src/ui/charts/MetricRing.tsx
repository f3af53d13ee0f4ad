import { type Geometry, type PathCommand, parseHex } from '@design/companion/core/display-list';
import { type ReactNode, useMemo } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { arcCommands, Canvas, type CanvasFrame, circleCommands, recordDrawing } from '../canvas';
import { usePalette } from '../theme';
import { useDrawIn } from './useDrawIn';

export type MetricRingProps = {
  color: string;
  /** Null when there is no goal or no measure: the whole ring is then tinted. */
  fraction: number | null;
  size: number;
  stroke?: number;
  children?: ReactNode;
  testID?: string;
};

const NO_GOAL_ALPHA = '59';

/** Takes no touches and is hidden from screen readers: what holds it carries name and value. */
export const MetricRing = ({
  color,
  fraction,
  size,
  stroke = 5,
  children,
  testID,
}: MetricRingProps) => {
  const { line } = usePalette();
  const drawIn = useDrawIn();
  const arc = useMemo(() => ringArc(fraction, size, stroke), [fraction, size, stroke]);
  const track = fraction === null ? color + NO_GOAL_ALPHA : line;

  const frame = useMemo(() => {
    const ring = (commands: readonly PathCommand[], ink: string, trim?: number) => {
      const geometry: Geometry = { kind: 'commands', commands };
      const paint = { style: 'stroke', color: parseHex(ink), width: stroke, trim } as const;
      return { picture: recordDrawing([{ op: 'draw', geometry, paint }], size, size) };
    };
    const under = ring(circleCommands(size / 2, size / 2, (size - stroke) / 2), track);
    return (grown: number): CanvasFrame =>
      arc && grown > 0 ? [under, ring(arc, color, grown)] : [under];
  }, [arc, track, color, size, stroke]);

  return (
    <View aria-hidden testID={testID} style={[RING, { width: size, height: size }]}>
      <Canvas width={size} height={size} frame={frame} progress={drawIn} />
      <View style={CENTRE}>{children}</View>
    </View>
  );
};

/** Clockwise from twelve o'clock; null when there is nothing to fill. */
const ringArc = (fraction: number | null, size: number, stroke: number): PathCommand[] | null => {
  const filled = Math.min(Math.max(fraction ?? 0, 0), 1);
  return filled > 0
    ? arcCommands(size / 2, size / 2, (size - stroke) / 2, -90, 360 * filled)
    : null;
};

const RING: ViewStyle = { pointerEvents: 'none' };

const CENTRE: ViewStyle = {
  ...(StyleSheet.absoluteFill as object),
  alignItems: 'center',
  justifyContent: 'center',
};
