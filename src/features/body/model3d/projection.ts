// From the mesh to the stage. This runs for every frame of the turning figure.
import { normalised, type Vector } from './builder';
import type { AnchorName, BodyMesh } from './mesh';

export const SHADES = 24;
/** Kept free for the labels on each side of the figure. */
export const LABEL_GUTTER = 108;
/** The share of the stage's height that the figure may take. */
export const HEIGHT_FILL = 0.9;

/** In radians. A growing yaw turns the front to the viewer's right, a growing pitch shows the top. */
export type Pose = { yaw: number; pitch: number };

export type ModelView = Pose & { width: number; height: number };

export type Framing = { scale: number; cx: number; cy: number; centreY: number; distance: number };

export type ScreenPoint = { x: number; y: number };

/** Three points and one shade for each triangle that faces the viewer, the farthest first. */
export type ProjectedFrame = { points: ScreenPoint[]; shades: number[] };

export type ProjectedAnchor = ScreenPoint & { visible: boolean };

/** Points to a centimetre at which the figure fills the width between the labels. */
export const widthScale = (mesh: BodyMesh, width: number): number =>
  (width - 2 * LABEL_GUTTER) / (mesh.halfWidth * 2 * 1.08);

export const framing = (mesh: BodyMesh, { width, height }: ModelView): Framing => ({
  scale: Math.min((height * HEIGHT_FILL) / mesh.height, Math.max(0.1, widthScale(mesh, width))),
  cx: width / 2,
  cy: height / 2,
  centreY: mesh.height / 2,
  distance: mesh.height * 3.2,
});

export const projectMesh = (mesh: BodyMesh, view: ModelView): ProjectedFrame => {
  const { positions, triangles } = mesh;
  const frame = framing(mesh, view);
  const turn = turnOf(view);
  const turned: Vector[] = [];
  for (let at = 0; at < positions.length; at += 3) {
    turned.push(turn(positions[at]!, positions[at + 1]! - frame.centreY, positions[at + 2]!));
  }

  const faces: { at: number; depth: number; shade: number }[] = [];
  for (let at = 0; at < triangles.length; at += 3) {
    const a = turned[triangles[at]!]!;
    const b = turned[triangles[at + 1]!]!;
    const c = turned[triangles[at + 2]!]!;
    const shade = shadeOf(a, b, c);
    if (shade !== null) faces.push({ at, depth: a[2] + b[2] + c[2], shade });
  }
  faces.sort((one, other) => one.depth - other.depth);

  const screen = turned.map((point) => onStage(point, frame));
  const points: ScreenPoint[] = [];
  for (const { at } of faces) {
    points.push(screen[triangles[at]!]!, screen[triangles[at + 1]!]!, screen[triangles[at + 2]!]!);
  }
  return { points, shades: faces.map(({ shade }) => shade) };
};

export const projectAnchors = (
  mesh: BodyMesh,
  view: ModelView,
  names: readonly AnchorName[],
): ProjectedAnchor[] => {
  const frame = framing(mesh, view);
  const turn = turnOf(view);
  return names.map((name) => {
    const { at, normal } = mesh.anchors[name];
    const point = onStage(turn(at[0], at[1] - frame.centreY, at[2]), frame);
    return { ...point, visible: turn(...normal)[2] > 0.05 };
  });
};

/** From the viewer's upper left. */
const LIGHT = normalised([-0.62, 0.5, 0.6]);
const AMBIENT = 0.2;

const turnOf = ({ yaw, pitch }: Pose) => {
  const [cosYaw, sinYaw] = [Math.cos(yaw), Math.sin(yaw)];
  const [cosPitch, sinPitch] = [Math.cos(pitch), Math.sin(pitch)];
  return (x: number, y: number, z: number): Vector => {
    const forwards = z * cosYaw - x * sinYaw;
    return [
      x * cosYaw + z * sinYaw,
      y * cosPitch - forwards * sinPitch,
      y * sinPitch + forwards * cosPitch,
    ];
  };
};

const onStage = (point: Vector, { cx, cy, scale, distance }: Framing): ScreenPoint => {
  const size = (distance / (distance - point[2])) * scale;
  return { x: cx + point[0] * size, y: cy - point[1] * size };
};

/** Null for a triangle that faces away. */
const shadeOf = (a: Vector, b: Vector, c: Vector): number | null => {
  const ux = b[0] - a[0];
  const uy = b[1] - a[1];
  const uz = b[2] - a[2];
  const vx = c[0] - a[0];
  const vy = c[1] - a[1];
  const vz = c[2] - a[2];
  const nz = ux * vy - uy * vx;
  if (nz <= 0) return null;
  const nx = uy * vz - uz * vy;
  const ny = uz * vx - ux * vz;
  const lit =
    (nx * LIGHT[0] + ny * LIGHT[1] + nz * LIGHT[2]) / Math.sqrt(nx * nx + ny * ny + nz * nz);
  return Math.round((AMBIENT + (1 - AMBIENT) * Math.max(0, lit)) * (SHADES - 1));
};
