import type { Shape } from '@design/zizu';

export const SHAPE: Shape = { round: 0.4, cell: 0.04 };

/** The figure is built 1.75 tall; the garden is made for one that is 1. */
export const SCALE = 0.58;
