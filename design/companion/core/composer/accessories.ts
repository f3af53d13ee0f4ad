/*
 * Draws the things an animal can wear. accessoryFit takes the measures from the rig at rest, and a
 * painter chosen by name draws with them in the rig's own units, so the caller must apply the
 * movement of the head or body first. Each painter lays down its outlines before its fills, which
 * keeps the rim behind the whole accessory.
 */
import type { Point } from '../display-list';
import { circle, line, path, rect, roundRect } from '../drawing/geometry';
import { type Box, boxHeight, boxWidth } from '../rigs/boxes';
import type { CompanionRig } from '../rigs/format';
import { rigMetrics } from '../rigs/metrics';
import type { PropPalette } from '../themes/props';
import { type AccessoryPainter, ring } from './painter';

/**
 * The type is derived from this list, and the painter table is keyed by the type, so a name added
 * here does not compile until it has a painter.
 */
export const ACCESSORIES = ['scarf', 'beanie', 'glasses', 'flower'] as const;

export type Accessory = (typeof ACCESSORIES)[number];

/** What an accessory knows of the animal that wears it. */
export type AccessoryFit = Readonly<{
  head: Box;
  headTop: Point;
  neck: Point;
  eyes: readonly (Point & { r: number })[];
  /** Where the scarf's end, the pom and the flower go. */
  side: 1 | -1;
}>;

export const accessoryFit = (rig: CompanionRig): AccessoryFit => {
  const { headBox: head, headTop, neck, side } = rigMetrics(rig);
  // Only parts of kind `eye` carry eye measures. The radius is that of a lens around the eye: rx
  // 10 and ry 12 give 17.4.
  const eyes = rig.parts
    .flatMap((part) => (part.kind === 'eye' ? [part.eye] : []))
    .map(({ cx, cy, rx, ry }) => ({ x: cx, y: cy, r: 1.45 * Math.max(rx, ry) }));
  return { head, headTop, neck, eyes, side };
};

type DrawAccessory = (p: AccessoryPainter, colors: PropPalette, fit: AccessoryFit) => void;

/** Accessories are designed for a head 304 wide, and grow with the head. */
const unitOf = (head: Box) => boxWidth(head) / 304;

const drawScarf: DrawAccessory = (p, colors, { head, neck: { x, y }, side }) => {
  const u = unitOf(head);
  const span = 0.6 * boxWidth(head);
  const thickness = 34 * u;
  // The control point lies 30 u below the ends, so the curve sags half of that and passes y + 11 u
  // in the middle.
  const band = path(['M', x - span / 2, y - 4 * u], ['Q', x, y + 26 * u, x + span / 2, y - 4 * u]);
  const endX = x + side * 0.22 * span;
  const end = roundRect(endX, y + 52 * u, 28 * u, 70 * u, 11 * u, -side * 8);
  p.outlineStroke(band, thickness);
  p.outline(end);
  p.fill(end, colors.scarf);
  // The stripes are wider than the hanging end, 60 u against 28 u, and the clip cuts them to its
  // tilted shape.
  p.clip(end, () => {
    for (const top of [34, 54])
      p.fill(
        rect(endX - 30 * u, y + top * u, endX + 30 * u, y + (top + 8) * u),
        colors.scarfStripe,
      );
  });
  // The band is painted after the end so that it covers the end's top edge.
  p.stroke(band, colors.scarf, thickness);
  for (const t of [0.2, 0.4, 0.6, 0.8]) {
    // This is the band's own curve written out, so it must change with the path above. At t = 0.5
    // it gives y + 11 u, the lowest point.
    const at = { x: x + span * (t - 0.5), y: y - 4 * u + 60 * u * t * (1 - t) };
    // The curve moves `span` across and 60 u (1 - 2t) down per unit of t. The line below turns
    // that direction by a right angle, so each stripe crosses the band squarely over 72 percent of
    // its thickness.
    const slope = Math.atan2(60 * u * (1 - 2 * t), span);
    const [dx, dy] = [-0.36 * thickness * Math.sin(slope), 0.36 * thickness * Math.cos(slope)];
    p.stroke(line(at.x - dx, at.y - dy, at.x + dx, at.y + dy), colors.scarfStripe, 7 * u);
  }
};

const drawBeanie: DrawAccessory = (p, colors, { head, headTop: { x }, side }) => {
  const u = unitOf(head);
  const height = boxHeight(head);
  const half = 0.45 * boxWidth(head);
  const brimY = head.y0 + 0.24 * height;
  const controlY = head.y0 - 0.3 * height;
  // A cubic curve whose two control points are level reaches three quarters of the way to them.
  // For a head 100 high with its top at 0, brimY is 24, controlY is -30 and topY is -16.5.
  const topY = brimY + 0.75 * (controlY - brimY);
  const crown = path(
    ['M', x - 0.94 * half, brimY],
    ['C', x - 0.9 * half, controlY, x + 0.9 * half, controlY, x + 0.94 * half, brimY],
    ['Z'],
  );
  const brim = roundRect(x, brimY, 2 * half, 0.12 * height, 0.06 * height);
  const [pomX, pomY] = [x + side * 6 * u, topY - 6 * u];
  const pom = circle(pomX, pomY, 22 * u);
  // All three outlines come first; otherwise the rim of one piece would be drawn across the fill
  // of another.
  for (const shape of [crown, brim, pom]) p.outline(shape);
  p.fill(crown, colors.beanie);
  p.clip(crown, () => {
    // The ribs fan out: their spacing is 0.26 of `half` at the brim and 0.08 at the top.
    for (let k = -3; k <= 3; k += 1) {
      const rib = path(
        ['M', x + 0.26 * k * half, brimY],
        ['Q', x + 0.2 * k * half, (brimY + topY) / 2, x + 0.08 * k * half, topY],
      );
      p.stroke(rib, colors.beanieRib, 4 * u, 0.6);
    }
  });
  p.fill(brim, colors.beanieRib);
  p.clip(brim, () => {
    // The ticks reach 0.08 of the head's height to each side, beyond the brim's half height of
    // 0.06, and the clip trims them.
    for (let k = -8; k <= 8; k += 1) {
      const at = x + 0.115 * k * half;
      p.stroke(line(at, brimY - 0.08 * height, at, brimY + 0.08 * height), colors.beanie, 6 * u);
    }
  });
  p.fill(pom, colors.pom);
  p.fill(circle(pomX - 7 * u, pomY - 7 * u, 7 * u), colors.shine, 0.8);
};

const FLOWER_ANGLE = (28 * Math.PI) / 180;

const drawFlower: DrawAccessory = (p, colors, { head, headTop, side }) => {
  const u = unitOf(head);
  // The head is treated as an ellipse and the flower placed 28 degrees from its top. The 0.92
  // draws it inward: on a head 304 wide it sits about 66 units to the side.
  const x = headTop.x + side * (boxWidth(head) / 2) * Math.sin(FLOWER_ANGLE) * 0.92;
  const y = head.y0 + (boxHeight(head) / 2) * (1 - Math.cos(FLOWER_ANGLE)) + 4 * u;
  const petals = ring(5, 14 * u).map((at) => circle(x + at.x, y + at.y, 13 * u));
  // Petals overlap, so outlining, filling and shading are separate passes. In a single loop the
  // outline of a later petal would cut across an earlier one.
  for (const petal of petals) p.outline(petal);
  for (const petal of petals) p.fill(petal, colors.petal);
  for (const petal of petals)
    p.clip(petal, () => p.fill(circle(x, y, 17 * u), colors.petalShade, 0.7));
  p.fill(circle(x, y, 9.5 * u), colors.flowerCentre);
  p.fill(circle(x - 3 * u, y - 3 * u, 3 * u), colors.shine, 0.8);
};

const drawGlasses: DrawAccessory = (p, colors, fit) => {
  const u = unitOf(fit.head);
  // The bridge runs from the right of the first eye to the left of the second, so the eyes must be
  // in order from left to right. toSorted leaves the fit's own list unchanged.
  const eyes = fit.eyes.toSorted((a, b) => a.x - b.x).slice(0, 2);
  const lenses = eyes.map(({ x, y, r }) => circle(x, y, r));
  const [a, b] = eyes;
  // With fewer than two eyes there is no bridge, and the frame is only the lenses that exist.
  const bridge =
    a &&
    b &&
    path(
      ['M', a.x + 0.9 * a.r, a.y - 0.3 * a.r],
      ['Q', (a.x + b.x) / 2, a.y - 0.75 * a.r, b.x - 0.9 * b.r, b.y - 0.3 * b.r],
    );
  const frame = bridge ? [...lenses, bridge] : lenses;
  for (const piece of frame) p.outlineStroke(piece, 6 * u);
  for (const lens of lenses) p.fill(lens, colors.lens, 0.18);
  for (const { x, y, r } of eyes)
    p.stroke(line(x - 0.5 * r, y - 0.15 * r, x - 0.15 * r, y - 0.5 * r), colors.shine, 4 * u, 0.75);
  for (const piece of frame) p.stroke(piece, colors.glasses, 6 * u);
};

export const ACCESSORY_PAINTERS: Readonly<Record<Accessory, DrawAccessory>> = {
  scarf: drawScarf,
  beanie: drawBeanie,
  glasses: drawGlasses,
  flower: drawFlower,
};
