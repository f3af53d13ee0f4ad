import { useMemo, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { Canvas, type CanvasFrame, recordDrawing } from '../canvas';
import { AppText } from '../controls';
import { useLayoutDirection } from '../hooks';
import { useFontScale, usePalette } from '../theme';
import { chartMetrics } from './metrics';
import { drawBackground, drawLine, drawPoints, drawScale, type PlotColors } from './plot-drawing';
import {
  type ChartBand,
  type ChartPoint,
  type GridLine,
  type PlotGeometry,
  plotGeometry,
} from './plot-geometry';
import { useDrawIn } from './useDrawIn';

export type LinePlotProps = {
  line: readonly ChartPoint[];
  /** Drawn as dots: the points of the line when absent. */
  dots?: readonly ChartPoint[];
  color: string;
  dotColor?: string;
  goal?: number | null;
  /** What is expected, drawn as a dotted line. */
  projection?: readonly ChartPoint[];
  band?: ChartBand | null;
  fromZero?: boolean;
  /** "locale" runs along the reading direction, "ltr" always to the right. */
  axis?: 'locale' | 'ltr';
  compact?: boolean;
  smooth?: boolean;
  /** Writes the highest and the lowest value beside their grid lines. */
  formatValue?: (value: number) => string;
  testID?: string;
};

const NOTHING: readonly ChartPoint[] = [];

/** Hidden from screen readers: the screen around it says in words what it shows. */
export const LinePlot = ({
  line,
  dots = line,
  color,
  dotColor = color,
  goal = null,
  projection = NOTHING,
  band = null,
  fromZero = false,
  axis = 'locale',
  compact = false,
  smooth = true,
  formatValue,
  testID,
}: LinePlotProps) => {
  const palette = usePalette();
  const drawIn = useDrawIn();
  const [width, setWidth] = useState(0);
  const mirrored = useLayoutDirection() === 'rtl' && axis === 'locale';
  // Large text takes its room from outside the plot, not from what stands below.
  const larger = LABEL_HEIGHT * Math.max(0, useFontScale() - 1);
  const moreText = formatValue ? larger : 0;
  const height = (compact ? chartMetrics.heightCompact : chartMetrics.height) + 2 * moreText;
  const inset = (formatValue ? chartMetrics.padLabelled : chartMetrics.pad) + moreText;

  const plot = useMemo(
    () =>
      plotGeometry({
        line,
        dots,
        goal,
        projection,
        band,
        fromZero,
        smooth,
        width,
        height,
        inset,
        mirrored,
      }),
    [line, dots, goal, projection, band, fromZero, smooth, width, height, inset, mirrored],
  );
  const frame = useMemo(
    () =>
      plot &&
      framesOf(plot, width, height, {
        line: color,
        dots: dotColor,
        grid: palette.line,
        goal: palette.lineStrong,
        ground: palette.surface,
      }),
    [plot, width, height, color, dotColor, palette],
  );

  return (
    <View
      {...(axis === 'ltr' && { dir: 'ltr' })}
      aria-hidden
      testID={testID}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={{ width: '100%', height }}
    >
      {plot && frame && (
        <>
          <Canvas width={width} height={height} frame={frame} progress={drawIn} />
          {formatValue &&
            plot.grid.map((gridLine) => (
              <ValueLabel
                key={gridLine.y}
                gridLine={gridLine}
                plotHeight={height}
                format={formatValue}
              />
            ))}
        </>
      )}
    </View>
  );
};

const framesOf = (plot: PlotGeometry, width: number, height: number, colors: PlotColors) => {
  const record = (ops: Parameters<typeof recordDrawing>[0]) => recordDrawing(ops, width, height);
  const scale = record(drawScale(plot, colors));
  const background = record(drawBackground(plot, colors));
  const points = record(drawPoints(plot, colors));
  return (grown: number): CanvasFrame => [
    { picture: scale },
    { picture: background, opacity: grown },
    { picture: record(drawLine(plot, colors, grown)) },
    { picture: points, opacity: grown },
  ];
};

type ValueLabelProps = {
  gridLine: GridLine;
  plotHeight: number;
  format: (value: number) => string;
};

const LABEL_GAP = 2;
const LABEL_HEIGHT = 18;

const ValueLabel = ({ gridLine: { y, value, label }, plotHeight, format }: ValueLabelProps) => {
  if (value === null) return null;
  // Held at the side of the line, so that large text grows away from it.
  const place = label === 'above' ? { bottom: plotHeight - y + LABEL_GAP } : { top: y + LABEL_GAP };
  return (
    <View style={[LABEL, place]}>
      <AppText variant="micro" tone="muted" numberOfLines={1}>
        {format(value)}
      </AppText>
    </View>
  );
};

const LABEL: ViewStyle = {
  position: 'absolute',
  start: 0,
  end: 0,
  minHeight: LABEL_HEIGHT,
  paddingHorizontal: chartMetrics.edge,
  flexDirection: 'row',
  pointerEvents: 'none',
};
