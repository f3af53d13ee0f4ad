export type Point = { readonly x: number; readonly y: number };

/** The outline of one layer of a rig, in design units; `rotate` turns it about its own centre. */
export type RigShape =
  | {
      readonly kind: 'ellipse';
      readonly cx: number;
      readonly cy: number;
      readonly rx: number;
      readonly ry: number;
      readonly rotate?: number;
    }
  | {
      readonly kind: 'roundRect';
      readonly cx: number;
      readonly cy: number;
      readonly w: number;
      readonly h: number;
      readonly r: number;
      readonly rotate?: number;
    }
  | { readonly kind: 'path'; readonly d: string };

export type RigStop = { readonly token: string; readonly offset: number };

/** Colours are named by palette tokens, never given. */
export type RigFill =
  | { readonly kind: 'solid'; readonly token: string }
  | {
      readonly kind: 'linear';
      readonly from: Point;
      readonly to: Point;
      readonly stops: readonly RigStop[];
    }
  | {
      readonly kind: 'radial';
      readonly center: Point;
      readonly radius: number;
      readonly stops: readonly RigStop[];
    };

export type RigStroke = { readonly token: string; readonly width: number };
