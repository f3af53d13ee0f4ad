// Where the labels stand on the stage. They stay there; only their lines follow the figure.
import { clamp, type ScanSite } from '../records';
import type { AnchorName, BodyMesh } from './mesh';
import {
  HEIGHT_FILL,
  LABEL_GUTTER,
  type ModelView,
  type ProjectedAnchor,
  projectAnchors,
  type ScreenPoint,
  widthScale,
} from './projection';

export const CHIP_W = LABEL_GUTTER - 8;
export const CHIP_H = 38;
/** From the stage's sides. */
export const INSET = 4;
/** The most that the composition takes: any wider, and it would cover the figure on a small phone. */
export const COMPOSITION_W = CHIP_W + 14;

/** A label's side and top, and where its line begins. */
export type LabelSlot = { name: AnchorName; isLeft: boolean; top: number; lineFrom: ScreenPoint };

export type Leader = { from: ScreenPoint; to: ProjectedAnchor };

export type Size = { width: number; height: number };

export const stageHeight = (mesh: BodyMesh, width: number, greatest: number): number =>
  Math.round(clamp((mesh.height * widthScale(mesh, width)) / HEIGHT_FILL, 320, greatest));

export const labelSlots = (
  mesh: BodyMesh,
  stage: Size,
  sites: readonly ScanSite[],
  composition: Size | null,
): LabelSlot[] => {
  const slot = (name: AnchorName, isLeft: boolean, top: number, size = CHIP_SIZE): LabelSlot => {
    const reach = INSET + size.width;
    const lineFrom = { x: isLeft ? reach : stage.width - reach, y: top + size.height / 2 };
    return { name, isLeft, top, lineFrom };
  };
  const column = (order: readonly ScanSite[], isLeft: boolean, least: number) => {
    const names = order.filter((site) => sites.includes(site));
    const wanted = projectAnchors(mesh, { ...stage, yaw: 0, pitch: 0 }, names).map(
      ({ y }) => y - CHIP_H / 2,
    );
    const tops = spreadSlots(wanted, least, stage.height - CHIP_H - GAP);
    return names.map((name, index) => slot(name, isLeft, tops[index] ?? least));
  };
  const left = column(LEFT_SITES, true, GAP);
  if (composition === null) return [...left, ...column(RIGHT_SITES, false, GAP)];
  return [
    ...left,
    ...column(RIGHT_SITES, false, GAP + composition.height + 8),
    slot('composition', false, GAP, composition),
  ];
};

/** Moves the tops of a column apart. A column too full for its room grows upwards. */
export const spreadSlots = (tops: readonly number[], least: number, greatest: number): number[] => {
  const pitch = CHIP_H + GAP;
  const spread: number[] = [];
  for (const top of tops) {
    spread.push(Math.max(clamp(top, least, greatest), (spread.at(-1) ?? -Infinity) + pitch));
  }
  return spread.map((top, index) => Math.min(top, greatest - (spread.length - 1 - index) * pitch));
};

export const leadersOf = (mesh: BodyMesh, view: ModelView, slots: readonly LabelSlot[]): Leader[] =>
  slots.flatMap(({ name, lineFrom }) =>
    projectAnchors(mesh, view, [name]).map((to) => ({ from: lineFrom, to })),
  );

const GAP = 6;
const CHIP_SIZE: Size = { width: CHIP_W, height: CHIP_H };

// The figure faces the viewer, so its right side is on the viewer's left.
const LEFT_SITES = ['neck', 'chest', 'armRight', 'waist', 'hip', 'thighRight'] as const;
const RIGHT_SITES = ['armLeft', 'thighLeft'] as const;
