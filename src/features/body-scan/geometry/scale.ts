// The scale of a photo: the outline from crown to sole is as long as the person is tall.
import { isValidHeightCm } from '@/features/body/records';
import type { Detection } from '@/platform/body-scan';
import { both, FOOT_NAMES, HEAD_NAMES, meanPoint, usable } from './landmarks';
import { bandOutside, columnWindow, hasMask, rowHolds, rowOfY } from './mask';
import type { FailureReason } from './readings';
import { cameraModel } from './rectifier';

/** The share of the photo's height that stays clear above the head; half of it below the soles. */
export const EDGE_MARGIN = 0.04;
export const MIN_SPAN_SHARE = 0.5;
export const GOOD_SPAN_SHARE = 0.6;

export type ViewScale = {
  crownY: number;
  soleY: number;
  cmPerPx: number;
  distanceCm: number;
  cameraHeightCm: number;
};

export const scaleFromHeight = (
  detection: Detection,
  heightCm: number,
  focalPx = cameraModel(detection.imageWidth, detection.imageHeight).focalPx,
): { ok: true; scale: ViewScale } | { ok: false; reason: FailureReason } => {
  const { imageWidth, imageHeight, maskRows } = detection;
  if (!isValidHeightCm(heightCm)) return fail('no_height');
  if (!(imageWidth > 0 && imageHeight > imageWidth)) return fail('not_upright');
  const shoulders = usable(detection, both('Shoulder'));
  const ankles = usable(detection, both('Ankle'));
  if (shoulders.length === 0) return fail('not_full_body');
  if (ankles.length === 0) return fail('feet_not_visible');
  const [shoulder, ankle] = [meanPoint(shoulders), meanPoint(ankles)];
  if (ankle.y <= shoulder.y) return fail('not_upright');
  if (!hasMask(detection)) return fail('no_silhouette');

  const head = usable(detection, HEAD_NAMES).map(({ x }) => x);
  const feet = [...ankles, ...usable(detection, FOOT_NAMES)].map(({ x }) => x);
  const headWindow = columnWindow(detection, head.length > 0 ? head : [shoulder.x]);
  const footWindow = columnWindow(detection, feet);
  const crown = lastPersonRow(detection, shoulder.y, -1, headWindow);
  const sole = lastPersonRow(detection, ankle.y, 1, footWindow);
  if (crown === null || sole === null) return fail('no_silhouette');

  const above = Math.ceil(EDGE_MARGIN * maskRows);
  const below = Math.ceil((EDGE_MARGIN / 2) * maskRows);
  const cut = cutOff(
    bandOutside(detection, crown - above, crown - 1, headWindow),
    ankle.y > 1 - EDGE_MARGIN || bandOutside(detection, sole + 1, sole + below, footWindow),
  );
  if (cut) return fail(cut);

  const [crownY, soleY] = [crown / maskRows, (sole + 1) / maskRows];
  if (soleY - crownY < MIN_SPAN_SHARE) return fail('too_far');
  const cmPerPx = heightCm / ((soleY - crownY) * imageHeight);
  const cameraHeightCm = (soleY - 0.5) * imageHeight * cmPerPx;
  return {
    ok: true,
    scale: { crownY, soleY, cmPerPx, distanceCm: focalPx * cmPerPx, cameraHeightCm },
  };
};

export const cutOff = (isHeadCut: boolean, areFeetCut: boolean) => {
  if (isHeadCut) return areFeetCut ? 'too_close' : 'head_not_visible';
  return areFeetCut ? 'feet_not_visible' : null;
};

const fail = (reason: FailureReason) => ({ ok: false, reason }) as const;

const lastPersonRow = (detection: Detection, fromY: number, step: number, window: number[]) => {
  let row = rowOfY(detection, fromY);
  if (!rowHolds(detection, row, window, 'person')) return null;
  while (rowHolds(detection, row + step, window, 'person')) row += step;
  return row;
};
