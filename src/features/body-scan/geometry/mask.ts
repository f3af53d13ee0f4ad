// Reading the person's outline, cell by cell.
import { clamp } from '@/features/body/records';
import type { Detection } from '@/platform/body-scan';
import { leastBy, median } from './measures';

/** A cell of a straightened mask that the photo did not show. */
export const OUTSIDE = '2';
/** How far beside a column the person is looked for, as a share of all columns. */
export const CENTRE_SEARCH_SHARE = 0.05;

export type Cell = 'outside' | 'background' | 'person';

/** Columns, both inclusive. */
export type CellRun = { first: number; last: number };

/** `y`, `x0` and `x1` are fractions of the image; `spread` is that of the three rows read. */
export type RowWidth = { px: number; y: number; x0: number; x1: number; spread: number };

/** "edge": the body reaches the border of the picture there. Null: nothing was found. */
export type Found<Value> = Value | 'edge' | null;

export type SilhouetteRun = { y: number; h: number; x0: number; x1: number };

export const hasMask = ({ maskColumns, maskRows, mask }: Detection): boolean =>
  maskColumns > 0 && maskRows > 0 && mask.length === maskColumns * maskRows;

export const cellWidthPx = ({ imageWidth, maskColumns }: Detection) => imageWidth / maskColumns;

export const rowOfY = ({ maskRows }: Detection, y: number): number =>
  clamp(Math.floor(y * maskRows), 0, maskRows - 1);

export const columnOfX = ({ maskColumns }: Detection, x: number): number =>
  clamp(Math.floor(x * maskColumns), 0, maskColumns - 1);

export const cellAt = (
  { maskColumns, maskRows, mask }: Detection,
  row: number,
  column: number,
): Cell => {
  if (!(row >= 0 && row < maskRows && column >= 0 && column < maskColumns)) return 'outside';
  const cell = mask[row * maskColumns + column];
  if (cell === OUTSIDE) return 'outside';
  return cell === '1' ? 'person' : 'background';
};

export const runAt = (detection: Detection, row: number, column: number): Found<CellRun> => {
  const isPerson = (at: number) => cellAt(detection, row, at) === 'person';
  const seed = between(0, searchColumns(detection))
    .flatMap((apart) => [column - apart, column + apart])
    .find(isPerson);
  if (seed === undefined) return null;
  let [first, last] = [seed, seed];
  while (isPerson(first - 1)) first -= 1;
  while (isPerson(last + 1)) last += 1;
  const isCut = [first - 1, last + 1].some((at) => cellAt(detection, row, at) === 'outside');
  return isCut ? 'edge' : { first, last };
};

/** The runs of a row and of the rows above and below it. */
export const runsAround = (detection: Detection, row: number, column: number): Found<CellRun>[] =>
  between(row - 1, row + 1).map((at) => runAt(detection, at, column));

export const isFound = <Value>(found: Found<Value>): found is Value =>
  found !== null && found !== 'edge';

/** One width from the runs around a row; a single run is too little. */
export const widthOfRuns = (
  detection: Detection,
  row: number,
  runs: CellRun[],
): RowWidth | null => {
  if (runs.length < 2) return null;
  const cellsOf = ({ first, last }: CellRun) => last - first + 1;
  const lengths = runs.map(cellsOf);
  const middle = median(lengths);
  const chosen = leastBy(runs, (run) => Math.abs(cellsOf(run) - middle));
  return {
    px: middle * cellWidthPx(detection),
    y: (row + 0.5) / detection.maskRows,
    x0: chosen.first / detection.maskColumns,
    x1: (chosen.last + 1) / detection.maskColumns,
    spread: (Math.max(...lengths) - Math.min(...lengths)) / middle,
  };
};

export const widthAt = (detection: Detection, y: number, x: number): Found<RowWidth> => {
  if (!hasMask(detection)) return null;
  const row = rowOfY(detection, y);
  const runs = runsAround(detection, row, columnOfX(detection, x));
  return runs.includes('edge') ? 'edge' : widthOfRuns(detection, row, runs.filter(isFound));
};

export const silhouetteRuns = (detection: Detection): SilhouetteRun[] => {
  if (!hasMask(detection)) return [];
  const { maskColumns: columns, maskRows: rows } = detection;
  return between(0, rows - 1).flatMap((row) =>
    runsIn(detection, row).map(({ first, last }) => ({
      y: row / rows,
      h: 1 / rows,
      x0: first / columns,
      x1: (last + 1) / columns,
    })),
  );
};

/** All of a row, from the left. */
export const runsIn = ({ maskColumns: columns, mask }: Detection, row: number): CellRun[] =>
  [...mask.slice(row * columns, (row + 1) * columns).matchAll(/1+/g)].map(({ index, 0: run }) => ({
    first: index,
    last: index + run.length - 1,
  }));

/** The columns from a little left of these places to a little right of them. */
export const columnWindow = (detection: Detection, xs: readonly number[]): number[] => {
  const beside = searchColumns(detection);
  return between(
    Math.max(0, columnOfX(detection, Math.min(...xs)) - beside),
    Math.min(detection.maskColumns - 1, columnOfX(detection, Math.max(...xs)) + beside),
  );
};

export const rowHolds = (detection: Detection, row: number, window: number[], cell: Cell) =>
  window.some((column) => cellAt(detection, row, column) === cell);

export const bandOutside = (detection: Detection, rowA: number, rowB: number, window: number[]) =>
  between(rowA, rowB).some((row) => rowHolds(detection, row, window, 'outside'));

/** The whole numbers from the smaller to the larger, both inclusive. */
export const between = (a: number, b: number): number[] =>
  Array.from({ length: Math.abs(b - a) + 1 }, (_, step) => Math.min(a, b) + step);

const searchColumns = ({ maskColumns }: Detection) =>
  Math.max(1, Math.round(maskColumns * CENTRE_SEARCH_SHARE));
