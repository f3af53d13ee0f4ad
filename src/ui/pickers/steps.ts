import { wrap } from '@/platform/time';

/** The values that can be picked: every whole `step` from `min`, and `max`. */
export type Grid = { min: number; max: number; step: number };

/** Ruler pixels for one step, for its ticks and for dragging. */
export const PX_PER_STEP = 12;

const DRAG_ACCELERATION = 30;
const COLUMN_PX_PER_STEP = 22;

export const snapValue = (value: number, min: number, max: number, step: number): number => {
  if (!Number.isFinite(value)) return min;
  const snapped = min + Math.round((value - min) / step) * step;
  const decimals = String(step).split('.')[1]?.length ?? 0;
  return Number(clamp(snapped, min, max).toFixed(decimals));
};

/** From between two grid points, the first step leads to the neighbour in that direction. */
export const gridStep = (position: number, delta: number): number => {
  const nearest = Math.round(position);
  if (Math.abs(position - nearest) < 0.01) return nearest + delta;
  return (delta > 0 ? Math.floor(position) : Math.ceil(position)) + delta;
};

/** Steps for a drag of `dx` pixels on the ruler; the further the drag, the more each pixel counts. */
export const dragSteps = (dx: number): number => {
  const steps = -dx / PX_PER_STEP;
  return Math.round(steps + (Math.sign(steps) * steps ** 2) / DRAG_ACCELERATION) + 0;
};

/** Steps for the n-th repeat of a held button. */
export const holdSteps = (repeat: number): number => {
  if (repeat < 8) return 1;
  if (repeat < 20) return 2;
  return repeat < 35 ? 5 : 10;
};

/** The value after a press: one step more when the first would not change what is shown. */
export const pressedValue = (
  value: number,
  steps: number,
  grid: Grid,
  format: (value: number) => string,
): number => {
  const next = steppedValue(value, steps, grid);
  return format(next) === format(value)
    ? steppedValue(value, steps + Math.sign(steps), grid)
    : next;
};

/** The value after a drag. One that counts no step leaves a value between grid points alone. */
export const draggedValue = (start: number, dx: number, grid: Grid): number => {
  const steps = dragSteps(dx);
  return steps === 0 ? start : steppedValue(start, steps, grid);
};

/** A number of a time column after some steps up (positive) or down, going round at its end. */
export const columnValue = (value: number, steps: number, step: number, count: number): number => {
  if (steps === 0) return value;
  const from = steps > 0 ? Math.floor(value / step) : Math.ceil(value / step);
  return wrap((from + steps) * step, count);
};

/** Steps for a drag of `dy` pixels on a time column. */
export const columnDragSteps = (dy: number): number => Math.round(-dy / COLUMN_PX_PER_STEP) + 0;

export const clamp = (value: number, min: number, max: number): number =>
  Math.min(Math.max(value, min), max);

const steppedValue = (value: number, steps: number, { min, max, step }: Grid): number =>
  snapValue(min + gridStep((value - min) / step, steps) * step, min, max, step);
