import type { Matrix3 } from './matrices';
import type { RigShape } from './shapes';

/**
 * A drawing as plain data, in paint order. Every "save" has its "restore", so that one list can be
 * put whole into another.
 */
export type DisplayList = readonly DrawOp[];

export type DrawOp =
  | { readonly op: 'save' }
  | { readonly op: 'restore' }
  | { readonly op: 'concat'; readonly matrix: Matrix3 }
  | { readonly op: 'clip'; readonly geometry: Geometry }
  | { readonly op: 'draw'; readonly geometry: Geometry; readonly paint: Paint };

export type Geometry =
  | {
      readonly kind: 'oval' | 'rect';
      readonly l: number;
      readonly t: number;
      readonly r: number;
      readonly b: number;
    }
  | { readonly kind: 'commands'; readonly commands: readonly PathCommand[] }
  | { readonly kind: 'shape'; readonly shape: RigShape };

export type PathCommand =
  | readonly ['M', x: number, y: number]
  | readonly ['L', x: number, y: number]
  | readonly ['Q', x1: number, y1: number, x: number, y: number]
  | readonly ['C', x1: number, y1: number, x2: number, y2: number, x: number, y: number]
  | readonly ['Z'];

/** Red, green, blue and alpha, each from 0 to 1. */
export type Color = readonly [red: number, green: number, blue: number, alpha: number];

export type Paint = FillPaint | StrokePaint;

export type FillPaint = {
  readonly style: 'fill';
  readonly color: Color;
  /** Takes the place of the colour, which is then opaque black. */
  readonly shader?: Shader;
  /** Softens the shape: the blur's standard deviation, in current units. Plain colours only. */
  readonly blur?: number;
  /** With `blur`, paints only the shadow that the shape's edge casts into it, moved by this much. */
  readonly inset?: readonly [x: number, y: number];
};

/** Strokes have round joins and, unless told otherwise, round caps. */
export type StrokePaint = {
  readonly style: 'stroke';
  readonly color: Color;
  readonly shader?: Shader;
  readonly width: number;
  readonly cap?: 'butt';
  /** Lengths drawn and left out in turn. */
  readonly dash?: readonly number[];
  /** How much of a "commands" outline is drawn, from its start: a share of its length. */
  readonly trim?: number;
  readonly blur?: number;
};

export type Shader =
  | {
      readonly kind: 'linear';
      readonly from: readonly [x: number, y: number];
      readonly to: readonly [x: number, y: number];
      readonly colors: readonly Color[];
      readonly positions: readonly number[];
    }
  | {
      /** Once around, clockwise from the right. */
      readonly kind: 'sweep';
      readonly center: readonly [x: number, y: number];
      readonly colors: readonly Color[];
      readonly positions: readonly number[];
    }
  | {
      readonly kind: 'radial';
      readonly center: readonly [x: number, y: number];
      readonly radius: number;
      readonly colors: readonly Color[];
      readonly positions: readonly number[];
    };
