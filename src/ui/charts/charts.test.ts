import type { PathCommand } from '@design/companion/core/display-list';
import { describe, expect, it } from 'vitest';
import { barHeight, filledPercent } from './lengths';
import { type ChartPoint, type PlotInput, plotGeometry } from './plot-geometry';
import { traceLine } from './trace-line';
import { withAlpha } from './withAlpha';

const series = (...values: number[]): ChartPoint[] =>
  values.map((y, index) => ({ x: index / Math.max(1, values.length - 1), y }));

const plot = (given: Partial<PlotInput> & { line: ChartPoint[] }) =>
  plotGeometry({
    dots: given.line,
    goal: null,
    projection: [],
    band: null,
    fromZero: false,
    smooth: true,
    width: 324,
    height: 184,
    inset: 12,
    mirrored: false,
    ...given,
  });

const place = (points: readonly { x: number; y: number }[] = []) =>
  points.map(({ x, y }) => [x, Math.round(y * 10) / 10]);

describe('the geometry of a plot', () => {
  it('fits the goal beside the values and runs along the reading direction', () => {
    const line = series(80, 70, 60);
    const found = plot({ line, goal: 90 });
    expect(place(found?.line)).toEqual([
      [12, 65.3],
      [162, 118.7],
      [312, 172],
    ]);
    expect(found?.goalY).toBe(12);
    expect(plot({ line, goal: 90, mirrored: true })?.line.map(({ x }) => x)).toEqual([
      312, 162, 12,
    ]);
  });

  it('lies in the middle when all values are the same', () => {
    const found = plot({ line: series(5, 5, 5) });
    expect(place(found?.line)).toEqual([
      [12, 92],
      [162, 92],
      [312, 92],
    ]);
    expect(found?.grid).toEqual([{ y: 92, value: 5, label: 'above' }]);
  });

  it('begins its axis at zero when asked and holds points at its edges', () => {
    const found = plot({
      line: [
        { x: -1, y: 60 },
        { x: 3, y: 80 },
      ],
      fromZero: true,
    });
    expect(found?.grid.map(({ value }) => value)).toEqual([80, null, 0]);
    expect(found?.line.map(({ x }) => x)).toEqual([12, 312]);
  });

  it('draws no line, projection or band of a single point', () => {
    const found = plot({
      line: series(5),
      projection: series(6),
      band: { upper: series(7, 8), lower: series(4) },
    });
    expect([found?.linePath, found?.areaPath, found?.projectionPath, found?.bandPath]).toEqual([
      [],
      [],
      [],
      [],
    ]);
    expect(found?.last).toEqual(found?.dots[0]);
  });

  it('is nothing without values or room', () => {
    expect(plot({ line: [] })).toBeNull();
    expect(plot({ line: series(1, 2), width: 0 })).toBeNull();
  });
});

const trace = (values: readonly number[], smooth = true): PathCommand[] => {
  const path: PathCommand[] = [];
  traceLine(
    path,
    values.map((y, index) => ({ x: index * 30, y })),
    smooth,
  );
  return path;
};

describe('a smoothed line', () => {
  it.each([[[0, 10, 10, 0]], [[80, 79, 60, 59.9, 59.9, 70, 20, 90]], [[0, 0, 100, 100.1, 0]]])(
    'never leaves the range of two neighbours: %j',
    (values) => {
      trace(values).forEach((command, index) => {
        if (command[0] !== 'C') return;
        const [, , y1, , y2, , y] = command;
        const range = [values[index - 1]!, y];
        for (const control of [y1, y2]) {
          expect(control).toBeGreaterThanOrEqual(Math.min(...range) - 1e-9);
          expect(control).toBeLessThanOrEqual(Math.max(...range) + 1e-9);
        }
      });
    },
  );

  it('is straight between two points and where two share a place', () => {
    expect(trace([1, 2]).map(([letter]) => letter)).toEqual(['M', 'L']);
    const path: PathCommand[] = [];
    traceLine(
      path,
      [
        { x: 0, y: 0 },
        { x: 5, y: 5 },
        { x: 5, y: 9 },
      ],
      true,
    );
    expect(path.map(([letter]) => letter)).toEqual(['M', 'L', 'L']);
    expect(trace([])).toEqual([]);
  });
});

it.each([
  ['#1F7C53', 0.3, '#1F7C534D'],
  ['#1F7C5380', 0.02, '#1F7C5305'],
  ['#1F7C53', -1, '#1F7C5300'],
  ['#1F7C53', 2, '#1F7C53FF'],
])('gives %s the opacity %d', (color, alpha, expected) => {
  expect(withAlpha(color, alpha)).toBe(expected);
});

it('keeps small beginnings visible and everything within its track', () => {
  expect([2, 0, null, 300].map((fill) => barHeight(fill, 104, 18))).toEqual([8, 0, 0, 104]);
  expect(barHeight(2, 104, 6)).toBe(6);
  expect([filledPercent(0.004, 3), filledPercent(1.7), filledPercent(0.626)]).toEqual([3, 100, 63]);
});
