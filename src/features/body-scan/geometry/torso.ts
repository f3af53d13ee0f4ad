// Widths of the trunk. Heights are in torso units, `u`: 0 at the shoulders and 1 at the hips, so
// that a level found from the front can be read again from the side.
import type { Detection } from '@/platform/body-scan';
import type { Point } from './landmarks';
import { between, cellWidthPx, type Found, isFound, type RowWidth, rowOfY, widthAt } from './mask';
import { clampShare } from './measures';

export type TorsoFrame = { detection: Detection; cmPerPx: number; shoulder: Point; hip: Point };

export type TorsoWidth = { width: RowWidth; u: number };

export const yOfU = ({ shoulder, hip }: TorsoFrame, u: number): number =>
  shoulder.y + u * (hip.y - shoulder.y);

export const uOfY = ({ shoulder, hip }: TorsoFrame, y: number): number =>
  (y - shoulder.y) / (hip.y - shoulder.y);

/** The axis of the trunk. */
export const xOfU = ({ shoulder, hip }: TorsoFrame, u: number): number =>
  shoulder.x + clampShare(u) * (hip.x - shoulder.x);

export const readAt = (frame: TorsoFrame, u: number): Found<TorsoWidth> => {
  const width = widthAt(frame.detection, yOfU(frame, u), xOfU(frame, u));
  return isFound(width) ? { width, u } : width;
};

/** Each row from the upper level to the lower one. */
export const readBetween = (frame: TorsoFrame, uA: number, uB: number): Found<TorsoWidth>[] => {
  const { detection } = frame;
  return between(rowOfY(detection, yOfU(frame, uA)), rowOfY(detection, yOfU(frame, uB))).map(
    (row) => readAt(frame, uOfY(frame, (row + 0.5) / detection.maskRows)),
  );
};

/** The narrowest or widest row. Within half a cell the steadier row wins, and then the upper. */
export const extremeBetween = (
  frame: TorsoFrame,
  uA: number,
  uB: number,
  mode: 'min' | 'max',
  keep: (width: RowWidth) => boolean = () => true,
): Found<TorsoWidth> => {
  const halfCell = cellWidthPx(frame.detection) / 2;
  const beats = (row: RowWidth, best: RowWidth) => {
    const gain = mode === 'min' ? best.px - row.px : row.px - best.px;
    return gain > halfCell || (gain >= -halfCell && row.spread < best.spread);
  };
  let best: TorsoWidth | null = null;
  for (const row of readBetween(frame, uA, uB)) {
    if (row === 'edge') return row;
    if (row && keep(row.width) && (!best || beats(row.width, best.width))) best = row;
  }
  return best;
};
