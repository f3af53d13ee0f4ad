import {
  type DisplayList,
  multiply,
  type Point,
  rotated,
  scaled,
  translated,
} from '../display-list';
import { moveCommands } from '../drawing/commands';
import { drawn, path, star, traced } from '../drawing/geometry';
import { Pen } from '../drawing/pen';
import { BLACK, type Scheme } from '../themes/colors';
import { BADGE_ICONS, type BadgeIcon, drawIcon, type IconPainter, type IconRole } from './icons';
import {
  BADGE_BOX,
  BADGE_SHAPES,
  type BadgeShape,
  type BadgeShapeSpec,
  SHAPE_SPECS,
} from './shapes';
import { BADGE_TONES, type BadgeColors, type BadgeTone, badgeColors } from './tones';

/** The three words from which a badge is drawn. */
export type BadgeArtSpec = Readonly<{ shape: BadgeShape; icon: BadgeIcon; tone: BadgeTone }>;

/** The same words as a catalog gives them, not yet checked. */
export type BadgeWords = Readonly<Record<keyof BadgeArtSpec, string>>;

export type BadgeRequest = BadgeWords & Readonly<{ earned: boolean; size: number; room: Scheme }>;

export function assertBadgeArt<Art extends BadgeWords>(
  art: Art,
): asserts art is Art & BadgeArtSpec {
  const known: Record<keyof BadgeWords, readonly string[]> = {
    shape: BADGE_SHAPES,
    icon: BADGE_ICONS,
    tone: BADGE_TONES,
  };
  for (const kind of ['shape', 'icon', 'tone'] as const) {
    if (!known[kind].includes(art[kind])) throw new Error(`Unknown badge ${kind} "${art[kind]}"`);
  }
}

/** A badge in a square of `size` pixels; one not yet earned is a pale ghost with a sprout. */
export const composeBadge = (request: BadgeRequest): DisplayList => {
  assertBadgeArt(request);
  const { earned, room } = request;
  const scale = request.size / BADGE_BOX;
  const pen = new Pen(scale);
  const colors = badgeColors(request.tone, room);
  const spec = SHAPE_SPECS[request.shape];
  const { icon } = spec;

  pen.push(scaled(scale, scale));
  if (earned) drawEarnedPlate(pen, spec, colors, room);
  else drawGhostPlate(pen, spec, colors);
  pen.push(multiply(translated(icon.x, icon.y), scaled(icon.scale, icon.scale)));
  drawIcon(earned ? iconPainter(pen, colors) : ghostPainter(pen, colors, icon.scale), request.icon);
  pen.pop();
  if (!earned) drawBud(pen, spec.bud, colors);
  pen.pop();
  return pen.ops;
};

const TWINKLE_WAIST = 0.18;

const drawEarnedPlate = (pen: Pen, spec: BadgeShapeSpec, colors: BadgeColors, room: Scheme) => {
  const shadow = traced(moveCommands(spec.outer, 0, 2.6));
  if (room === 'light') pen.fill(shadow, colors.line, 0.16);
  else pen.fill(shadow, BLACK, 0.4);
  drawRim(pen, spec, { fill: colors.rim, line: colors.line, width: 4.6, stem: [9.2, 4.6] });
  pen.clip(traced(spec.outer));
  pen.stroke(drawn('M14 40 Q18 20 36 12'), colors.hi, 3.6, 0.55);
  pen.pop();
  pen.fill(traced(spec.face), colors.face);
  pen.stroke(traced(spec.face), colors.line, 1.6, 0.28);
  for (const { x, y, r } of spec.twinkles) pen.fill(star(x, y, r, TWINKLE_WAIST), colors.hi, 0.95);
};

const drawGhostPlate = (pen: Pen, spec: BadgeShapeSpec, colors: BadgeColors) => {
  const { ghostRim, ghostFace, ghostLine } = colors;
  drawRim(pen, spec, { fill: ghostRim, line: ghostLine, width: 2.8, stem: [6, 3.2] });
  pen.fill(traced(spec.face), ghostFace);
  pen.stroke(traced(spec.face), ghostLine, 1.4, 0.45);
  for (const { x, y, r } of spec.twinkles) pen.stroke(star(x, y, r, TWINKLE_WAIST), ghostLine, 1.4);
};

type Rim = { fill: string; line: string; width: number; stem: [outer: number, inner: number] };

const drawRim = (pen: Pen, { outer, stem }: BadgeShapeSpec, rim: Rim) => {
  if (stem) pen.stroke(traced(stem), rim.line, rim.stem[0]);
  pen.fill(traced(outer), rim.fill);
  pen.stroke(traced(outer), rim.line, rim.width);
  if (stem) pen.stroke(traced(stem), rim.fill, rim.stem[1]);
};

const iconPainter = (pen: Pen, colors: BadgeColors): IconPainter => {
  const ink: Record<IconRole, string> = { main: colors.icon, accent: colors.accent };
  return {
    shape: (geometry, role) => {
      pen.fill(geometry, ink[role]);
      pen.stroke(geometry, ink[role], 2);
    },
    line: (geometry, width, role) => pen.stroke(geometry, ink[role], width),
    hi: (geometry, width) =>
      width === undefined
        ? pen.fill(geometry, colors.hi, 0.92)
        : pen.stroke(geometry, colors.hi, width, 0.92),
    turn: turnOn(pen),
  };
};

/** Widths are divided by the icon's scale, so that ghosts have the same line on every shape. */
const ghostPainter = (pen: Pen, colors: BadgeColors, scale: number): IconPainter => ({
  shape: (geometry) => {
    pen.fill(geometry, colors.ghostFace);
    pen.stroke(geometry, colors.ghostLine, 2.7 / scale);
  },
  line: (geometry, width) => pen.stroke(geometry, colors.ghostLine, Math.min(width, 3.51) / scale),
  hi: () => {},
  turn: turnOn(pen),
});

const turnOn =
  (pen: Pen): IconPainter['turn'] =>
  (degrees, draw) => {
    pen.push(rotated(degrees));
    draw();
    pen.pop();
  };

const drawBud = (pen: Pen, { x, y }: Point, { ghostFace, bud }: BadgeColors) => {
  const leaves = [
    path(
      ['M', x, y],
      ['C', x - 3, y - 9, x - 12, y - 10, x - 13, y - 5],
      ['C', x - 11, y + 1, x - 3, y + 1, x, y],
      ['Z'],
    ),
    path(
      ['M', x, y - 3],
      ['C', x + 2, y - 12, x + 11, y - 15, x + 13, y - 10],
      ['C', x + 12, y - 3, x + 4, y - 1, x, y - 3],
      ['Z'],
    ),
  ];
  const stalk = path(['M', x, y + 7], ['Q', x + 0.5, y + 2, x, y - 3]);
  for (const leaf of leaves) pen.stroke(leaf, ghostFace, 5);
  pen.stroke(stalk, ghostFace, 6);
  pen.stroke(stalk, bud, 2.6);
  for (const leaf of leaves) {
    pen.fill(leaf, bud);
    pen.stroke(leaf, bud, 1.2);
  }
};
