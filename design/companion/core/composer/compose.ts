/*
 * Turns a rig and a pose into a flat list of drawing operations. composeCompanion maps the rig's
 * view onto a square of pixels, then draws the shadow, the animal with its accessory, the letters,
 * props, sparkles and smoke, so that later things cover earlier ones. The helpers share a Scene,
 * whose builder collects the operations in that order. composePropPreview uses the same prop
 * painters for a single thing and needs no pose.
 */
import {
  Builder,
  type DisplayList,
  type Matrix3,
  multiply,
  type Point,
  type PropKind,
  rotated,
  scaled,
  translated,
} from '../display-list';
import { ovalAt, path, rect, star } from '../drawing/geometry';
import type { CompanionPose } from '../motion/pose';
import { type CompanionRig, channelOf, partFor, type RigPart } from '../rigs/format';
import { rigMetrics } from '../rigs/metrics';
import type { Scheme } from '../themes/colors';
import { PROP_PALETTE } from '../themes/props';
import { ACCESSORY_PAINTERS, type Accessory, accessoryFit } from './accessories';
import { accessoryPainter, type PainterSettings } from './painter';
import { contour, drawPart, under } from './parts';
import {
  anchorPoint,
  type Figure,
  figureOf,
  parentOf,
  placedLetters,
  puffCircle,
} from './placement';
import { drawProp, drawPuff } from './props';

export type CompanionOptions = Readonly<{
  /** The side of the square, in pixels. */
  size: number;
  room: Scheme;
  /** Fills the square with the colour of the room first. */
  background: boolean;
  accessory?: Accessory | null;
}>;

export type PropPreviewOptions = Readonly<{
  size: number;
  room: Scheme;
  zoom?: number;
  glint?: number;
}>;

export const composeCompanion = (
  rig: CompanionRig,
  pose: CompanionPose,
  { size, room, background, accessory }: CompanionOptions,
): DisplayList => {
  const { viewBox, ground, shadow } = rig;
  // Pixels per rig unit: a size of 512 and a view 1024 wide give 0.5.
  const scale = size / viewBox.size;
  const b = new Builder(rig, scale);
  const scene: Scene = { b, room, figure: figureOf(rig, pose) };
  b.save();
  // The background is measured in pixels, so it must be drawn before the transform to rig units is
  // added.
  if (background) b.draw(rect(0, 0, size, size), b.solid(rig.rooms[room].background));
  // The corner of the view is first moved to the origin and then scaled. In the other order the
  // offset would be in pixels.
  b.concat(multiply(scaled(scale, scale), translated(-viewBox.x, -viewBox.y)));
  b.draw(
    ovalAt(ground.x, ground.y, shadow.rx * pose.shadow, shadow.ry * pose.shadow),
    b.solid(shadow.token),
  );
  // Only the animal is drawn under the root's matrix. The shadow above stays on the ground when
  // the root lifts, and just changes size with the pose.
  under(b, scene.figure.root, () => drawAnimal(scene, accessory));
  drawLetters(scene);
  drawProps(scene);
  drawSparkles(scene);
  drawSmoke(scene);
  b.restore();
  return b.ops;
};

/** One prop, or the puff, alone in the middle of a filled square. */
export const composePropPreview = (
  rig: CompanionRig,
  kind: PropKind | 'puff',
  { size, room, zoom = 1, glint = 0 }: PropPreviewOptions,
): DisplayList => {
  const scale = (size / rig.viewBox.size) * zoom;
  // The builder gets scale 1 here, so the painters must be told the real pixels per unit, as
  // `painter` does.
  const b = new Builder(rig, 1);
  const colors = PROP_PALETTE[room];
  const painter = (rimShare: number, pxPerUnit = scale) =>
    painterFor(b, rig, room, rimShare, { pxPerUnit });
  b.save();
  b.draw(rect(0, 0, size, size), b.solid(rig.rooms[room].background));
  // Puts the origin in the middle of the square, where the prop is drawn around 0, 0.
  b.concat(multiply(translated(size / 2, size / 2), scaled(scale, scale)));
  if (kind === 'puff') {
    drawPuff(painter(RIM_SHARE.puff), colors, 0.28 * rig.viewBox.size);
  } else if (kind === 'confetti') {
    // Six pieces lie 60 degrees apart on a circle of radius 34, each turned 50 degrees more than
    // the one before. Piece 1 sits at about (17, 29.4).
    for (let index = 0; index < 6; index += 1) {
      const angle = (2 * Math.PI * index) / 6;
      const at = { x: 34 * Math.cos(angle), y: 34 * Math.sin(angle) };
      under(b, turnedAt(at, 50 * index), () => drawProp(painter(0), kind, colors, 0, index));
    }
  } else {
    const { propScale } = rigMetrics(rig);
    b.concat(scaled(propScale, propScale));
    // The pixels per unit must include propScale, because the matrix has just been scaled by it.
    drawProp(painter(RIM_SHARE.prop, scale * propScale), kind, colors, glint, 0);
  }
  b.restore();
  return b.ops;
};

type Scene = Readonly<{ b: Builder; figure: Figure; room: Scheme }>;

/** How wide the rim of other things is, beside the animal's own. */
const RIM_SHARE = { worn: 0.7, prop: 0.6, puff: 0.8 };

const painterFor = (
  b: Builder,
  rig: CompanionRig,
  room: Scheme,
  rimShare: number,
  settings: Partial<PainterSettings> = {},
) => {
  const { rim } = rig.rooms[room];
  // A room without a rim and a rim missing from the palette both give null. The settings are
  // spread last, so a caller can replace any value above them.
  return accessoryPainter(b.ops, {
    rim: rim === null ? null : (rig.palette[rim] ?? null),
    halfWidth: rimShare * rig.silhouetteWidth,
    pxPerUnit: b.scale,
    ...settings,
  });
};

/**
 * The rotation applies first, so a thing turns about its own centre and is then moved into place.
 */
const turnedAt = ({ x, y }: Point, degrees: number): Matrix3 =>
  multiply(translated(x, y), rotated(degrees));

const drawAnimal = ({ b, figure, room }: Scene, accessory: Accessory | null | undefined) => {
  const { rig, pose } = figure;
  // A part counts as in front when its own channel or that of an ancestor is named, so whatever
  // hangs on a raised arm comes forward with it. The recursion stops at a part without a parent.
  const isInFront = (part: RigPart | undefined): boolean =>
    part !== undefined && (pose.front.includes(channelOf(part)) || isInFront(parentOf(rig, part)));
  // toSorted copies the list, so the rig keeps its order, and parts with equal z stay in that
  // order.
  const parts = rig.parts.toSorted((first, second) => first.z - second.z);
  const front = pose.front.length > 0 ? parts.filter(isInFront) : [];
  const back = parts.filter((part) => !front.includes(part));
  // A scarf lies over the body and under the head; anything else lies over the head.
  const headAt = accessory === 'scarf' ? back.findIndex(({ role }) => role === 'head') : -1;
  // Without a scarf, or with no head among the back parts, the accessory goes after the whole back
  // group. The front parts still come later, so raised paws cover the glasses.
  const wornAt = headAt < 0 ? back.length : headAt;
  const paintWorn = accessory && ACCESSORY_PAINTERS[accessory];

  // The contour of the whole animal goes down before any part, so the parts hide its inner lines.
  // The front parts get a second contour further down, which sets them off against what lies
  // behind.
  contour(b, figure, parts, rig.rooms[room].rim);
  for (const part of back.slice(0, wornAt)) drawPart(b, figure, part);
  if (paintWorn) {
    // The matrix of the wearer carries the accessory along with the pose, since the fit itself was
    // measured at rest.
    const wearer = partFor(rig, accessory === 'scarf' ? 'body' : 'head');
    under(b, figure.matricesOf(wearer).rigid, () =>
      paintWorn(painterFor(b, rig, room, RIM_SHARE.worn), PROP_PALETTE[room], accessoryFit(rig)),
    );
  }
  for (const part of back.slice(wornAt)) drawPart(b, figure, part);
  contour(b, figure, front, rig.rooms[room].rim);
  for (const part of front) drawPart(b, figure, part);
};

const drawLetters = ({ b, figure }: Scene) => {
  const { zzz, zzzHalo } = figure.rig.fx;
  for (const { mark, ...at } of placedLetters(figure)) {
    const half = 18 * mark.size;
    const letter = path(
      ['M', -half, -half],
      ['L', half, -half],
      ['L', -half, half],
      ['L', half, half],
    );
    // Small letters get thinner strokes, but less than in proportion: size 0.5 keeps 80 percent of
    // the width.
    const width = zzz.width * (0.6 + 0.4 * mark.size);
    under(b, turnedAt(at, mark.rot), () => {
      // The halo is 2.2 times as wide and drawn first, so it shows as an edge around the letter.
      b.draw(letter, b.stroke({ token: zzzHalo, width: 2.2 * width }, mark.alpha));
      b.draw(letter, b.stroke(zzz, mark.alpha, width));
    });
  }
};

/** A prop takes only its place from the animal: it neither turns nor squashes with the paw. */
const drawProps = ({ b, figure, room }: Scene) => {
  const counts: Partial<Record<PropKind, number>> = {};
  for (const { kind, anchor, dx, dy, rot, scale, alpha, glint } of figure.pose.props) {
    // The index is counted before hidden props are skipped. A piece therefore keeps its number
    // while others of its kind fade out; otherwise the index passed to drawProp would change in
    // the middle of a clip.
    const index = counts[kind] ?? 0;
    counts[kind] = index + 1;
    if (alpha <= 0 || scale <= 0) continue;
    const { x, y } = anchorPoint(figure, anchor);
    const painter = painterFor(b, figure.rig, room, RIM_SHARE.prop, {
      alpha,
      pxPerUnit: b.scale * scale,
    });
    // Read from the inside out, the prop is scaled, turned and then moved, so dx and dy are plain
    // rig units that neither its scale nor its turn affects.
    under(b, multiply(turnedAt({ x: x + dx, y: y + dy }, rot), scaled(scale, scale)), () =>
      drawProp(painter, kind, PROP_PALETTE[room], glint, index),
    );
  }
};

const drawSparkles = ({ b, figure: { rig, pose } }: Scene) => {
  for (const { anchor, scale, rot, alpha } of pose.sparkles) {
    const at = rig.anchors.sparkles[anchor];
    // A pose can name a sparkle anchor that this rig does not have, and that sparkle is left out.
    if (!at) continue;
    under(b, turnedAt(at, rot), () =>
      b.draw(star(0, 0, 22 * scale), b.solid(rig.fx.sparkle, alpha)),
    );
  }
};

const drawSmoke = ({ b, figure: { rig, pose }, room }: Scene) => {
  const circle = puffCircle(rig, pose);
  if (!circle || !pose.puff) return;
  // With the rim's fourth power, a cloud at alpha 0.5 has a rim at only about 0.06.
  const { alpha } = pose.puff;
  // The rim fades first, or it would show through the thinning cloud.
  const painter = painterFor(b, rig, room, RIM_SHARE.puff, { alpha, outlineAlpha: alpha ** 4 });
  under(b, translated(circle.x, circle.y), () => drawPuff(painter, PROP_PALETTE[room], circle.r));
};
