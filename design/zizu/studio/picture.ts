/** What a picture is: a small stage, and how it is looked at. */
import type { Object3D } from 'three';
import type { Shape } from '../figure/zizu';
import type { Pose, Vec3 } from '../poses';

export interface Actor extends Partial<Omit<Shape, 'cell'>> {
  pose: Pose;
  at?: Vec3;
  size?: number;
  /** leaves the rest away: `head` keeps the scarf */
  only?: 'head' | 'face';
}

/** Everything that stands on the stage at one moment. */
export interface Moment {
  zizu?: Actor | Actor[];
  things?: Object3D[];
}

export interface View {
  /** the point in the middle of the picture */
  target: Vec3;
  /** height of the picture at that point */
  span: number;
  /** how far the shadow on the ground reaches; 0 for things that float */
  ground: number;
}

export interface Loop {
  /** path under `assets/`, without its ending */
  file: string;
  ms: number;
  width: number;
  height: number;
  /** plays once and ends on the still; otherwise it repeats without a seam */
  once?: boolean;
  /** most bytes that the file may take */
  limit: number;
}

export interface Picture {
  /** path under `assets/`, without its ending */
  file: string;
  format?: 'png';
  width: number;
  height: number;
  view: View;
  /** the moment of the still picture, 0 to 1 */
  still?: number;
  loop?: Loop;
  /** many frames side by side in one picture; `width` and `height` are those of one frame */
  sheet?: { frames: number; columns: number };
  at(t: number): Moment;
}
