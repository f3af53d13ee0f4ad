import {
  type DisplayList,
  type DrawOp,
  type Geometry,
  type Paint,
  type PathCommand,
  parseHex,
} from '@design/companion/core/display-list';
import { circleCommands } from '../canvas';
import { chartMetrics } from './metrics';
import type { PlotGeometry } from './plot-geometry';
import { withAlpha } from './withAlpha';

export type PlotColors = {
  line: string;
  dots: string;
  grid: string;
  goal: string;
  ground: string;
};

/** There from the first moment. */
export const drawScale = (plot: PlotGeometry, colors: PlotColors): DisplayList => {
  const across = (y: number, color: string, width: number, dash: readonly number[]): DrawOp =>
    draw(
      [
        ['M', plot.start, y],
        ['L', plot.end, y],
      ],
      { style: 'stroke', color: parseHex(color), width, dash, cap: 'butt' },
    );
  const lines = plot.grid.map(({ y }) =>
    across(y, colors.grid, chartMetrics.grid, chartMetrics.gridDash),
  );
  return plot.goalY === null
    ? lines
    : [...lines, across(plot.goalY, colors.goal, 1.5, chartMetrics.goalDash)];
};

/** Fades in behind the line: the band, the projection and the area. */
export const drawBackground = (plot: PlotGeometry, colors: PlotColors): DisplayList => [
  ...whenDrawn(plot.bandPath, {
    style: 'fill',
    color: parseHex(withAlpha(colors.line, chartMetrics.bandAlpha)),
  }),
  ...whenDrawn(plot.projectionPath, {
    style: 'stroke',
    color: parseHex(colors.line),
    width: chartMetrics.line,
    dash: chartMetrics.projectionDash,
  }),
  ...whenDrawn(plot.areaPath, {
    style: 'fill',
    color: [0, 0, 0, 1],
    shader: {
      kind: 'linear',
      from: [0, plot.top],
      to: [0, plot.bottom],
      colors: [parseHex(withAlpha(colors.line, 0.3)), parseHex(withAlpha(colors.line, 0.02))],
      positions: [0, 1],
    },
  }),
];

/** The line, grown from its first point to that share of its length. */
export const drawLine = (plot: PlotGeometry, colors: PlotColors, grown: number): DisplayList =>
  whenDrawn(plot.linePath, {
    style: 'stroke',
    color: parseHex(colors.line),
    width: chartMetrics.line,
    trim: grown,
  });

/** Fades in over the line: the dots, and the last point with its halo. */
export const drawPoints = (plot: PlotGeometry, colors: PlotColors): DisplayList => {
  // One path for all dots: a year of them costs as much as one.
  const dots = plot.dots.flatMap(({ x, y }) => circleCommands(x, y, chartMetrics.dot));
  const marker = (radius: number, color: string): DrawOp =>
    draw(circleCommands(plot.last!.x, plot.last!.y, radius), {
      style: 'fill',
      color: parseHex(color),
    });
  return [
    ...whenDrawn(dots, { style: 'fill', color: parseHex(colors.dots) }),
    ...(plot.last
      ? [
          marker(chartMetrics.markerHalo, withAlpha(colors.line, 0.18)),
          marker(chartMetrics.marker + 2, colors.ground),
          marker(chartMetrics.marker, colors.line),
        ]
      : []),
  ];
};

const whenDrawn = (commands: readonly PathCommand[], paint: Paint): DrawOp[] =>
  commands.length > 0 ? [draw(commands, paint)] : [];

const draw = (commands: readonly PathCommand[], paint: Paint): DrawOp => {
  const geometry: Geometry = { kind: 'commands', commands };
  return { op: 'draw', geometry, paint };
};
