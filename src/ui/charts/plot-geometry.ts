import type { PathCommand, Point } from '@design/companion/core/display-list';
import { chartMetrics } from './metrics';
import { traceLine } from './trace-line';

export type ChartPoint = {
  /** From 0 to 1 along the horizontal axis. */
  x: number;
  y: number;
  /** Tells the dots of one plot apart. */
  key?: string;
};

/** The edges of a range of likely values, each in increasing x. */
export type ChartBand = { upper: readonly ChartPoint[]; lower: readonly ChartPoint[] };

export type PlotInput = {
  line: readonly ChartPoint[];
  dots: readonly ChartPoint[];
  goal: number | null;
  projection: readonly ChartPoint[];
  band: ChartBand | null;
  fromZero: boolean;
  smooth: boolean;
  width: number;
  height: number;
  inset: number;
  mirrored: boolean;
};

export type GridLine = { y: number; value: number | null; label: 'above' | 'below' };

export type PlotGeometry = {
  start: number;
  end: number;
  top: number;
  bottom: number;
  grid: readonly GridLine[];
  goalY: number | null;
  line: readonly Point[];
  linePath: readonly PathCommand[];
  areaPath: readonly PathCommand[];
  projectionPath: readonly PathCommand[];
  bandPath: readonly PathCommand[];
  dots: readonly Point[];
  last: Point | null;
};

/** Null while there is nothing to draw or nowhere to draw it. */
export const plotGeometry = (input: PlotInput): PlotGeometry | null => {
  const values = valuesOf(input);
  if (values.length === 0 || !(input.width > 0)) return null;

  const top = input.inset;
  const bottom = input.height - input.inset;
  const middle = (top + bottom) / 2;
  const high = largest(values);
  const low = input.fromZero ? 0 : smallest(values);
  const isFlat = high === low;

  const start = chartMetrics.edge;
  const span = Math.max(0, input.width - 2 * start);
  const yOf = (value: number) =>
    isFlat ? middle : bottom - ((value - low) / (high - low)) * (bottom - top);
  const place = ({ x, y }: ChartPoint): Point => {
    const along = Math.min(Math.max(x, 0), 1);
    return { x: start + (input.mirrored ? 1 - along : along) * span, y: yOf(y) };
  };

  const line = input.line.map(place);
  const linePath = traced(line, input.smooth);
  const last = line.at(-1) ?? null;
  return {
    start,
    end: start + span,
    top,
    bottom,
    grid: isFlat
      ? [{ y: middle, value: high, label: 'above' }]
      : [
          { y: top, value: high, label: 'above' },
          { y: middle, value: null, label: 'above' },
          { y: bottom, value: low, label: 'below' },
        ],
    goalY: input.goal === null ? null : yOf(input.goal),
    line,
    linePath: line.length > 1 ? linePath : [],
    areaPath:
      line.length > 1
        ? [...linePath, ['L', last!.x, bottom], ['L', line[0]!.x, bottom], ['Z']]
        : [],
    projectionPath: input.projection.length > 1 ? traced(input.projection.map(place), false) : [],
    bandPath: bandPath(input.band, place),
    dots: input.dots.map(place),
    last,
  };
};

const valuesOf = ({ line, dots, goal, projection, band }: PlotInput): number[] => [
  ...[line, dots, projection, band?.upper ?? [], band?.lower ?? []].flatMap((points) =>
    points.map((point) => point.y),
  ),
  ...(goal === null ? [] : [goal]),
];

const largest = (values: readonly number[]): number =>
  values.reduce((found, value) => Math.max(found, value));

const smallest = (values: readonly number[]): number =>
  values.reduce((found, value) => Math.min(found, value));

const traced = (points: readonly Point[], smooth: boolean): PathCommand[] => {
  const path: PathCommand[] = [];
  traceLine(path, points, smooth);
  return path;
};

const bandPath = (
  band: ChartBand | null,
  place: (point: ChartPoint) => Point,
): readonly PathCommand[] => {
  if (!band || band.upper.length < 2 || band.lower.length < 2) return [];
  return [...traced([...band.upper.map(place), ...band.lower.map(place).reverse()], false), ['Z']];
};
