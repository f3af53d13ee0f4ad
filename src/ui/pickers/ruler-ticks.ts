import type { DisplayList, DrawOp } from '@design/companion/core/display-list';
import { parseHex } from '@design/companion/core/display-list';
import { type Grid, PX_PER_STEP } from './steps';

export type Tick = { kind: 'major' | 'mid' | 'minor'; x: number; value: number };

// Enough for a ruler 576 wide; only these are ever built, whatever the range.
const WINDOW = 24;

/** The marks around the shown value, which always stands in the middle. */
export const ticksAround = (
  value: number,
  { min, max, step }: Grid,
  majorEvery: number,
  width: number,
): Tick[] => {
  const current = Math.round((value - min) / step);
  const last = Math.round((max - min) / step);
  // Counted from zero, so that the long marks stand at round values wherever the ruler begins.
  const first = Math.round(min / step);
  const ticks: Tick[] = [];
  for (let offset = -WINDOW; offset <= WINDOW; offset += 1) {
    const index = current + offset;
    const x = width / 2 + PX_PER_STEP * offset;
    if (index < 0 || index > last || x < 0 || x > width) continue;
    ticks.push({ kind: kindOf(first + index, majorEvery), x, value: min + index * step });
  }
  return ticks;
};

const kindOf = (index: number, majorEvery: number): Tick['kind'] => {
  if (index % majorEvery === 0) return 'major';
  return majorEvery % 2 === 0 && index % (majorEvery / 2) === 0 ? 'mid' : 'minor';
};

export type RulerLook = { height: number; majorHeight: number; strong: string; faint: string };

export const tickMarks = (ticks: readonly Tick[], look: RulerLook): DisplayList => {
  const heights = { major: look.majorHeight, mid: 16, minor: 9 };
  return ticks.map(({ kind, x }): DrawOp => {
    const height = heights[kind];
    return {
      op: 'draw',
      geometry: {
        kind: 'shape',
        shape: { kind: 'roundRect', cx: x, cy: height / 2, w: 2, h: height, r: 1 },
      },
      paint: { style: 'fill', color: parseHex(kind === 'minor' ? look.faint : look.strong) },
    };
  });
};
