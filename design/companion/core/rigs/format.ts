import type { Point, RigFill, RigShape, RigStroke } from '../display-list';
import type { Species } from '../themes/animals';
import type { Scheme } from '../themes/colors';

export const RIG_FORMAT_VERSION = 2;

/**
 * One animal as plain data. Lengths are design units with y growing downward, angles are degrees
 * clockwise, and "left" is the viewer's left. Colours are named by the tokens of the palette.
 */
export type CompanionRig = Readonly<{
  formatVersion: number;
  id: string;
  species: Species;
  direction: string;
  name: string;
  designSize: number;
  /** The spot on the floor about which the whole figure leans and squashes. */
  ground: Point;
  palette: Readonly<Record<string, string>>;
  viewBox: ViewBox;
  rooms: Readonly<Record<Scheme, Readonly<{ background: string; rim: string | null }>>>;
  /** How far the rim stands out beyond the silhouette. */
  silhouetteWidth: number;
  shadow: Readonly<{ token: string; rx: number; ry: number }>;
  parts: readonly RigPart[];
  anchors: RigAnchors;
  fx: RigFx;
  personality: RigPersonality;
}>;

/** The square of the design space that a drawing shows. */
export type ViewBox = Readonly<{ x: number; y: number; size: number }>;

export type RigRole =
  | 'body'
  | 'head'
  | 'eye'
  | 'mouth'
  | 'arm'
  | 'leg'
  | 'ear'
  | 'cheek'
  | 'nose'
  | 'eyePatch'
  | 'tail'
  | 'shell'
  | 'beak'
  | 'muzzle'
  | 'detail'
  | 'accessory';

export type Side = 'left' | 'right';

export type RigPart = Readonly<
  {
    id: string;
    parent: string | null;
    role: RigRole;
    side: Side | 'center';
    /** The order of drawing, lowest first. */
    z: number;
    pivot: Point;
  } & (
    | { kind: 'shapes'; layers: readonly RigLayer[] }
    | { kind: 'eye'; eye: RigEye }
    | { kind: 'mouth'; mouth: RigMouth }
  )
>;

export type RigLayer = Readonly<{
  shape: RigShape;
  fill?: RigFill;
  stroke?: RigStroke;
  opacity?: number;
  /** The layer fades with the face's blush. */
  bind?: 'blush';
  /** The rim goes around it, and its part is measured by it. */
  silhouette?: boolean;
  /** Drawn only inside the latest layer that is not clipped itself. */
  clipToPrevious?: boolean;
}>;

export type RigEye = Readonly<{
  cx: number;
  cy: number;
  rx: number;
  ry: number;
  sclera: string;
  pupil: Readonly<{ dx: number; dy: number; rx: number; ry: number; token: string }>;
  /** Catch-lights. They follow the gaze, but not the pupil's own offset. */
  dots: readonly Readonly<{ dx: number; dy: number; r: number; token: string }>[];
  lid: string;
  /** The stroke of a shut or laughing eye. */
  arc: RigStroke;
  line?: RigStroke;
}>;

export type RigMouth = Readonly<{
  cx: number;
  cy: number;
  width: number;
  style: 'cat' | 'arc';
  line: RigStroke;
  inside: string;
  tongue: string;
}>;

export type RigAnchors = Readonly<{
  /** Where the letters of sleep begin to rise. */
  zzz: Point;
  sparkles: readonly Point[];
  /** Where each paw holds a prop. */
  hold: Readonly<Record<Side, Point>>;
  mouth: Point;
  headTop: Point;
  neck: Point;
}>;

export type RigFx = Readonly<{ zzz: RigStroke; zzzHalo: string; sparkle: string }>;

/** The animal's own way of moving. */
export type RigPersonality = Readonly<{
  /** The share by which the body grows with a breath. */
  breathDepth: number;
  bounceHeight: number;
  squash: number;
  /** Of the spring with which the ears trail the head, in radians a second. */
  springFrequency: number;
  springDamping: number;
  /** Degrees of ear for each unit by which that spring lags. */
  earFollow: number;
  armLift: number;
  napTilt: number;
  /** The lengths of all clips are divided by it. */
  tempo: number;
  waveAngle: number;
  walkStep: number;
  stretchReach: number;
  /** How deep the head sinks in sleep, from 0 to 1. */
  headTuck: number;
  tailWag: number;
}>;

/** The name under which a pose moves the part. */
export const channelOf = ({ role, side }: RigPart): string =>
  side === 'center' ? role : `${role}.${side}`;

/** The first part of a role, on that side if there is one. */
export const partFor = ({ parts }: CompanionRig, role: RigRole, side?: Side): RigPart | undefined =>
  parts.find((part) => part.role === role && part.side === side) ??
  parts.find((part) => part.role === role);
