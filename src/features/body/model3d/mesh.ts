// A standing figure from the numbers of a scan, in centimetres: x points to its own left, y up from
// its soles, z forwards. A level is a fraction of the height, from the crown down.
import { type BodyShape, recordOf, type ScanCircumferences, type ScanSite } from '../records';
import {
  type Builder,
  between,
  type CrossSection,
  createBuilder,
  moved,
  normalised,
  type Vector,
} from './builder';
import { given, sectionOf, smooth } from './sections';

export type BodyMeshInput = {
  heightCm: number | null;
  circumferencesCm: ScanCircumferences;
  shape: BodyShape | null;
};

/** Where a label points to, and which way the skin faces there. */
export type MeshAnchor = { at: Vector; normal: Vector };

export type AnchorName = ScanSite | 'composition';

export type BodyMesh = {
  /** Three numbers for each vertex, and three vertices for each triangle. */
  positions: number[];
  triangles: number[];
  anchors: Record<AnchorName, MeshAnchor>;
  height: number;
  halfWidth: number;
};

export const DEFAULT_LEVELS = {
  neck: 0.155,
  shoulder: 0.19,
  chest: 0.27,
  waist: 0.39,
  hip: 0.49,
  knee: 0.72,
  ankle: 0.955,
};

/** Never fails: what was not measured takes ordinary proportions. */
export const buildBodyMesh = (input: BodyMeshInput): BodyMesh => {
  const figure = figureOf(input);
  const builder = createBuilder();
  const anchors = {
    ...addTorso(builder, figure),
    armLeft: addArm(builder, figure, 1, input.circumferencesCm.armLeft),
    armRight: addArm(builder, figure, -1, input.circumferencesCm.armRight),
    thighLeft: addLeg(builder, figure, 1, input.circumferencesCm.thighLeft),
    thighRight: addLeg(builder, figure, -1, input.circumferencesCm.thighRight),
  };
  const { positions, triangles } = builder;
  const halfWidth = Math.max(...positions.filter((_, index) => index % 3 === 0).map(Math.abs));
  return { positions, triangles, anchors, height: figure.h, halfWidth };
};

const DEFAULT_HEIGHT_CM = 170;
const DEFAULT_ASPECT = { neck: 1.05, chest: 1.4, waist: 1.35, hip: 1.4, thigh: 1 };
/** As a share of the height. */
const DEFAULT_GIRTH = { neck: 0.22, chest: 0.55, waist: 0.47, hip: 0.57, arm: 0.17, thigh: 0.32 };
const ARM_ANGLE = (12 * Math.PI) / 180;
const FOREARM_ANGLE = 1.4 * ARM_ANGLE;
/** On the front of the figure's right side. */
const TORSO_ANCHOR_ANGLE = (150 * Math.PI) / 180;
const SMOOTHING_STEPS = 4;

type Figure = ReturnType<typeof figureOf>;

/** 1 for the figure's left, -1 for its right. */
type Side = 1 | -1;

const figureOf = ({ heightCm, circumferencesCm, shape }: BodyMeshInput) => {
  const h = given(heightCm) ?? DEFAULT_HEIGHT_CM;
  const levels = shape?.levels ?? DEFAULT_LEVELS;
  const { hip, ankle, knee: seenKnee } = levels;
  // A knee seen anywhere else would fold the legs.
  const isKneeUsable = seenKnee !== null && seenKnee > hip && seenKnee < ankle;
  const knee = isKneeUsable ? seenKnee : hip + (ankle - hip) * 0.48;
  const torso = recordOf(['neck', 'chest', 'waist', 'hip'], (site) =>
    sectionOf(
      circumferencesCm[site],
      shape?.widthsCm[site],
      shape?.depthsCm[site],
      DEFAULT_ASPECT[site],
      DEFAULT_GIRTH[site] * h,
    ),
  );
  const shoulders = given(shape?.widthsCm.shoulders) ?? Math.max(2.24 * torso.chest.a, 0.245 * h);
  return {
    h,
    y: (level: number) => h * (1 - level),
    levels: {
      ...levels,
      knee,
      crotch: hip + (knee - hip) * 0.18,
      neckTop: Math.max(0.11, levels.neck - 0.025),
    },
    torso,
    halfShoulders: shoulders / 2,
    thighDepth: shape?.depthsCm.thigh,
  };
};

/** With the head, which covers the open top of the neck. */
const addTorso = (builder: Builder, { h, y, levels, torso, halfShoulders }: Figure) => {
  const { neck, chest, waist, hip } = torso;
  const armpit = levels.shoulder + (levels.chest - levels.shoulder) * 0.3;
  const neckBase = levels.shoulder - 0.035;
  const at = (level: number, a: number, b: number) => ({ y: y(level), a, b });
  const outline = [
    at(levels.crotch, 0.88 * hip.a, 0.9 * hip.b),
    at(levels.hip, hip.a, hip.b),
    at(levels.waist, waist.a, waist.b),
    at(levels.chest, chest.a, chest.b),
    at(armpit, Math.max(chest.a, 0.82 * halfShoulders), 0.97 * chest.b),
    at(levels.shoulder, 0.86 * halfShoulders, 0.8 * chest.b),
    at(levels.shoulder - 0.022, Math.max(2.1 * neck.a, 0.55 * halfShoulders), 1.3 * neck.b),
    at(neckBase, 1.08 * neck.a, 1.08 * neck.b),
    at(levels.neckTop, neck.a, neck.b),
  ];
  const rings = smooth(outline, SMOOTHING_STEPS).map((one) => builder.ring([0, one.y, 0], one));
  builder.skin(builder.vertex([0, y(levels.crotch) - 1, 0]), rings);

  const chin = y(levels.neckTop) - 1;
  const halfHead = (h - chin) / 2;
  const headRadii: Vector = [Math.max(1.45 * neck.a, 0.044 * h), halfHead, 0.058 * h];
  builder.ellipsoid([0, chin + halfHead, 0.15 * neck.b], headRadii, 12);

  const composition: MeshAnchor = {
    at: [0, y((levels.chest + levels.waist) / 2), (chest.b + waist.b) / 2],
    normal: [0, 0, 1],
  };
  return {
    neck: torsoAnchor(y((neckBase + levels.neckTop) / 2), neck),
    chest: torsoAnchor(y(levels.chest), chest),
    waist: torsoAnchor(y(levels.waist), waist),
    hip: torsoAnchor(y(levels.hip), hip),
    composition,
  };
};

const torsoAnchor = (y: number, { a, b }: CrossSection): MeshAnchor => {
  const [cos, sin] = [Math.cos(TORSO_ANCHOR_ANGLE), Math.sin(TORSO_ANCHOR_ANGLE)];
  return { at: [a * cos, y, b * sin], normal: normalised([b * cos, 0, a * sin]) };
};

const addArm = (builder: Builder, figure: Figure, side: Side, girth: number | null): MeshAnchor => {
  const { h, y, levels, halfShoulders } = figure;
  const r = (given(girth) ?? DEFAULT_GIRTH.arm * h) / (2 * Math.PI);
  const [sin, cos] = [Math.sin(ARM_ANGLE), Math.cos(ARM_ANGLE)];
  const down: Vector = [side * sin, -cos, 0];
  const forearm = normalised([side * Math.sin(FOREARM_ANGLE), -Math.cos(FOREARM_ANGLE), 0.05]);
  const shoulder: Vector = [side * (halfShoulders - 0.9 * r), y(levels.shoulder) - 0.2 * r, 0];
  const elbow = moved(shoulder, down, 0.172 * h);
  const wrist = moved(elbow, forearm, 0.152 * h);

  const ring = (centre: Vector, k: number) =>
    builder.tubeRing(centre, [-side * sin, cos, 0], { a: k * r, b: 0.95 * k * r });
  const rings = [
    ring(wrist, 0.52),
    ring(between(elbow, wrist, 0.35), 0.8),
    ring(elbow, 0.76),
    ring(between(shoulder, elbow, 0.55), 0.98),
    ring(between(shoulder, elbow, 0.2), 1),
    ring(shoulder, 0.95),
  ];
  builder.skin(builder.vertex(moved(wrist, forearm, 0.2 * r)), rings);
  builder.ellipsoid(moved(wrist, forearm, 0.045 * h), [0.55 * r, 0.05 * h, 0.35 * r], 8);
  builder.ellipsoid(moved(shoulder, down, 0.35 * r), [1.18 * r, 1.25 * r, 1.05 * r], 8);

  const normal = normalised([side * cos, side * sin, 1]);
  return { at: moved(between(shoulder, elbow, 0.45), normal, r), normal };
};

const addLeg = (builder: Builder, figure: Figure, side: Side, girth: number | null): MeshAnchor => {
  const { h, y, levels, torso, thighDepth } = figure;
  const { a, b } = sectionOf(
    girth,
    null,
    thighDepth,
    DEFAULT_ASPECT.thigh,
    DEFAULT_GIRTH.thigh * h,
  );
  const outwards = side * torso.hip.a;
  const hip: Vector = [0.47 * outwards, y(levels.crotch) + 0.04 * h, 0];
  const knee: Vector = [0.43 * outwards, y(levels.knee), 0];
  const ankle: Vector = [0.4 * outwards, y(levels.ankle) + 0.01 * h, 0];
  const thigh = between(knee, hip, 0.55);

  const ring = (centre: Vector, k: number) =>
    builder.tubeRing(centre, moved(hip, ankle, -1), { a: k * a, b: k * b });
  const rings = [
    ring(ankle, 0.33),
    ring(between(ankle, knee, 0.3), 0.46),
    ring(between(ankle, knee, 0.62), 0.62),
    ring(between(ankle, knee, 0.88), 0.55),
    ring(knee, 0.6),
    ring(between(knee, hip, 0.3), 0.8),
    ring(thigh, 1),
    ring(between(knee, hip, 0.8), 1.06),
    ring(hip, 1.04),
  ];
  builder.skin(builder.vertex(moved(ankle, [0, -1, 0], 1)), rings);
  builder.ellipsoid([ankle[0], 0.028 * h, 0.03 * h], [0.42 * a, 0.028 * h, 0.075 * h], 8);

  const normal = normalised([side, 0, 1]);
  return { at: [thigh[0] + normal[0] * a, thigh[1], normal[2] * b], normal };
};
