// What the seven animals share: one skeleton, one order of parts, and the words to draw them with.
import type { Point, RigShape } from '../../display-list';
import type { Pair } from '../../drawing/commands';
import type { Species } from '../../themes/animals';
import {
  type CompanionRig,
  RIG_FORMAT_VERSION,
  type RigLayer,
  type RigMouth,
  type RigPart,
  type RigPersonality,
  type RigRole,
} from '../format';
import { mirrorPart, mirrorPoint } from '../mirror';

/**
 * What one animal supplies; softRound fills in the rest.
 */
type Animal = {
  species: Species;
  /**
   * Must hold line as six hex digits, because softRound appends two alpha digits to it for the
   * shadow. The tokens that softRound names but does not define are needed too: roomLight,
   * roomDark, rimDark and zzz.
   */
  palette: Record<string, string>;
  shadowRx?: number;
  /**
   * Takes single parts and the arrays that pair, eyes and cheeks return side by side; softRound
   * flattens that one level.
   */
  parts: readonly (RigPart | readonly RigPart[])[];
  anchors: {
    zzz: Pair;
    sparkles: readonly Pair[];
    /**
     * Only the left one is given. The right is its reflection, so x 150 puts the other at 362.
     */
    leftHold: Pair;
    mouthY: number;
    headTopY: number;
    neckY: number;
  };
  personality: RigPersonality;
};

/**
 * Assembles the full rig from what differs between animals. The fixed colours are spread after the
 * animal's palette, so they replace entries of the same name.
 */
export const softRound = ({
  species,
  palette,
  shadowRx = 150,
  parts,
  anchors,
  personality,
}: Animal): CompanionRig => ({
  formatVersion: RIG_FORMAT_VERSION,
  id: `${species}.a-soft-round`,
  species,
  direction: 'a-soft-round',
  name: 'A · Soft Round',
  designSize: 512,
  ground: point(GROUND),
  palette: {
    ...palette,
    sclera: '#FFFFFF',
    tongue: '#FF8FA3',
    shadow: `${palette.line}24`,
    zzzHalo: '#FFFFFF',
    sparkle: '#FFC24B',
  },
  viewBox: { x: -16, y: -40, size: 544 },
  rooms: {
    light: { background: 'roomLight', rim: 'line' },
    dark: { background: 'roomDark', rim: 'rimDark' },
  },
  silhouetteWidth: 10,
  shadow: { token: 'shadow', rx: shadowRx, ry: 16 },
  parts: parts.flat(),
  anchors: {
    zzz: point(anchors.zzz),
    sparkles: anchors.sparkles.map(point),
    hold: { left: point(anchors.leftHold), right: mirrorPoint(point(anchors.leftHold), MIDDLE) },
    mouth: { x: MIDDLE, y: anchors.mouthY },
    headTop: { x: MIDDLE, y: anchors.headTopY },
    neck: { x: MIDDLE, y: anchors.neckY },
  },
  fx: { zzz: { token: 'zzz', width: 7 }, zzzHalo: 'zzzHalo', sparkle: 'sparkle' },
  personality,
});

/**
 * An absent or zero rotation leaves the key out altogether, as validateRig takes an undefined
 * value for a fault.
 */
export const ellipse = (
  cx: number,
  cy: number,
  rx: number,
  ry: number,
  rotate?: number,
): RigShape => ({ kind: 'ellipse', cx, cy, rx, ry, ...(rotate && { rotate }) });

export const rounded = (
  cx: number,
  cy: number,
  w: number,
  h: number,
  r: number,
  rotate?: number,
): RigShape => ({ kind: 'roundRect', cx, cy, w, h, r, ...(rotate && { rotate }) });

/** Curves only: the box of an arc is far too large, and poses are fitted by these boxes. */
export const curve = (...pieces: string[]): RigShape => ({ kind: 'path', d: pieces.join(' ') });

/**
 * The look of a layer apart from its shape and fill, which the helpers below take as arguments of
 * their own.
 */
type Manner = Omit<RigLayer, 'shape' | 'fill'>;

/**
 * The manner comes last and may add a stroke, as LINED does, so one layer is both filled and
 * outlined.
 */
export const filled = (token: string, shape: RigShape, manner?: Manner): RigLayer => ({
  shape,
  fill: { kind: 'solid', token },
  ...manner,
});

/**
 * The manner is spread after the stroke, so a manner with a stroke of its own, such as LINED,
 * would replace the token and width given here.
 */
export const stroked = (
  token: string,
  width: number,
  shape: RigShape,
  manner?: Manner,
): RigLayer => ({ shape, stroke: { token, width }, ...manner });

export const OUTER: Manner = { silhouette: true };
/** With a line of its own, which also shows where it lies over another part. */
export const LINED: Manner = { stroke: { token: 'line', width: 6 }, silhouette: true };
/**
 * Clips to the latest unclipped layer, so it belongs after that layer in the part's list; several
 * in a row share the same one.
 */
export const INSIDE: Manner = { clipToPrevious: true };

/** A single part in the middle. */
export const single = (name: PartName, pivot: Pair, ...layers: RigLayer[]): RigPart => ({
  ...placeOf(name, 'center', pivot),
  kind: 'shapes',
  layers,
});

/** A left part, as it is drawn here, and its right twin. */
export const pair = (name: PartName, pivot: Pair, ...layers: RigLayer[]): RigPart[] =>
  withTwin(name, { ...placeOf(name, 'left', pivot), kind: 'shapes', layers });

/**
 * The body pivots on the ground point itself, so turning or squashing it keeps the feet of the
 * figure on the floor.
 */
export const body = (...layers: RigLayer[]) => single('body', GROUND, ...layers);

/**
 * A fixed pivot for all heads, 144 above that of the body, which gives these rigs the same
 * torsoHeight.
 */
export const head = (...layers: RigLayer[]) => single('head', [MIDDLE, 330], ...layers);

/**
 * The radii are those of the white. The ring is taken from both to get the pupil, so it must be
 * smaller than either: rx 20 and ring 4 leave a pupil of 16 and catch-lights of 4.8 and 2.56.
 */
type Eyes = {
  rx: number;
  ry: number;
  /** How much of the eye's white shows around the pupil. */
  ring: number;
  lid: string;
  /**
   * A palette token, not a shape; the stroke's width is set in eyes.
   */
  arc: string;
};

// The large catch-light lies low enough to show under a half-shut lid, or the eye would look dull.
export const eyes = ([cx, cy]: Pair, { rx, ry, ring, lid, arc }: Eyes): RigPart[] =>
  withTwin('eye', {
    ...placeOf('eye', 'left', [cx, cy]),
    kind: 'eye',
    eye: {
      cx,
      cy,
      rx,
      ry,
      sclera: 'sclera',
      pupil: { dx: 1, dy: 2, rx: rx - ring, ry: ry - ring, token: 'pupil' },
      dots: [
        { dx: -7, dy: -1, r: (rx - ring) * 0.3, token: 'sclera' },
        { dx: 10, dy: 13, r: (rx - ring) * 0.16, token: 'sclera' },
      ],
      lid,
      arc: { token: arc, width: 7 },
    },
  });

/**
 * The pivot and the drawn line usually share a height; cy is passed only when the mouth should be
 * drawn above or below the point it turns about.
 */
export const mouth = (
  pivotY: number,
  style: RigMouth['style'],
  width: number,
  cy = pivotY,
): RigPart => ({
  ...placeOf('mouth', 'center', [MIDDLE, pivotY]),
  kind: 'mouth',
  mouth: {
    cx: MIDDLE,
    cy,
    width,
    style,
    line: { token: 'line', width: 5 },
    inside: 'mouthInside',
    tongue: 'tongue',
  },
});

/**
 * The blush binding sits on the layer, and mirrorLayer copies it, so both cheeks fade together.
 * The tilt of 8 degrees becomes -8 on the right.
 */
export const cheeks = ([x, y]: Pair, opacity: number) =>
  pair('cheek', [x, y], filled('blush', ellipse(x, y, 24, 15, 8), { opacity, bind: 'blush' }));

/** A small nose with a shine. */
export const buttonNose = (y: number, w: number, h: number) =>
  single(
    'nose',
    [MIDDLE, y],
    filled('nose', rounded(MIDDLE, y, w, h, h / 2)),
    filled('sclera', ellipse(MIDDLE - w / 7, y - h / 5, w / 6, h / 8), { opacity: 0.6 }),
  );

/** Feet with their soles turned to the viewer: one large pad and three toes, clear of the paws. */
export const paddedFeet = (token: string) =>
  pair(
    'leg',
    [196, 432],
    filled(token, ellipse(202, 456, 42, 30, -8), OUTER),
    filled('pad', ellipse(204, 468, 16, 10.5, -8)),
    filled('pad', ellipse(182, 456, 6, 6.5, -25)),
    filled('pad', ellipse(201, 446, 6.5, 6.5, -8)),
    filled('pad', ellipse(221, 450, 6, 6.5, 15)),
  );

/**
 * The axis of every reflection here and the x of all centred parts. The helpers above may use it
 * because they are called only after this module has loaded.
 */
const MIDDLE = 256;
const GROUND: Pair = [MIDDLE, 474];

/**
 * Parent, role and drawing order for each name. A pair takes z and z + 1, which is why ear is
 * followed by a gap and leg at 11 by arm at 13. Names that share a z, such as tail and shell or
 * mouth and beak, cannot meet in one rig, and a paired patch takes the 22 of whiskers; validateRig
 * reports such clashes. The parent named here must be among the rig's parts, so a scute needs a
 * shell.
 */
const PLACES = {
  sprout: ['head', 'accessory', 0],
  tuft: ['head', 'accessory', 0],
  leaf: ['head', 'accessory', 0],
  ear: ['head', 'ear', 2],
  tail: ['body', 'tail', 5],
  shell: ['body', 'shell', 5],
  scute: ['shell', 'detail', 6],
  body: [null, 'body', 10],
  leg: ['body', 'leg', 11],
  arm: ['body', 'arm', 13],
  head: ['body', 'head', 20],
  patch: ['head', 'eyePatch', 21],
  spot: ['head', 'detail', 21],
  muzzle: ['head', 'muzzle', 21],
  whiskers: ['head', 'detail', 22],
  eye: ['head', 'eye', 23],
  nose: ['head', 'nose', 25],
  mouth: ['head', 'mouth', 26],
  beak: ['head', 'beak', 26],
  cheek: ['head', 'cheek', 27],
} as const satisfies Record<string, readonly [parent: string | null, role: RigRole, z: number]>;

/**
 * The as const satisfies above keeps the keys literal, so a misspelt name fails to compile instead
 * of finding no place.
 */
type PartName = keyof typeof PLACES;

const point = ([x, y]: Pair): Point => ({ x, y });

/**
 * Centred parts use the bare name as id, which is what PLACES gives as parent. A paired part is
 * called ear.left, so it cannot serve as a parent under its bare name.
 */
const placeOf = (name: PartName, side: 'left' | 'center', pivot: Pair) => {
  const [parent, role, z] = PLACES[name];
  return {
    id: side === 'left' ? `${name}.left` : name,
    parent,
    role,
    side,
    z,
    pivot: point(pivot),
  };
};

/**
 * The twin is drawn directly after the left part: an eye at 23 gets eye.right at 24. Parent and
 * role are carried over, which is what the check for counterparts looks for.
 */
const withTwin = (name: PartName, left: RigPart) => [
  left,
  mirrorPart(left, MIDDLE, `${name}.right`, left.z + 1),
];
