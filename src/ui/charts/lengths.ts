/** Any positive value shows at least a stub, and no bar rises above its track. */
export const barHeight = (fill: number | null, plot: number, width: number): number =>
  fill !== null && fill > 0 ? Math.min(plot, Math.max(Math.min(width, 8), fill)) : 0;

export const filledPercent = (fraction: number, minPercent = 0): number =>
  Math.max(minPercent, Math.round(Math.min(Math.max(fraction, 0), 1) * 100));
