/** How one part of a figure is moved, turned (degrees) and stretched about its pivot. */
export type PartTransform = {
  readonly dx: number;
  readonly dy: number;
  readonly rot: number;
  readonly sx: number;
  readonly sy: number;
};

export type FaceState = {
  /** From 0, shut, to 1, open. */
  readonly eyeOpen: number;
  readonly eyeMood: 'open' | 'closed' | 'happy';
  readonly mouth: 'smile' | 'open' | 'yawn';
  readonly mouthOpen: number;
  readonly blush: number;
  /** Where the pupils look, each from -1 to 1. */
  readonly lookX: number;
  readonly lookY: number;
};

export const PROP_KINDS = ['cup', 'bowl', 'pill', 'confetti'] as const;

export type PropKind = (typeof PROP_KINDS)[number];

export type PropPlacement = {
  readonly kind: PropKind;
  readonly anchor: 'hold.left' | 'hold.right' | 'mouth' | 'headTop' | 'neck' | 'stage';
  readonly dx: number;
  readonly dy: number;
  readonly rot: number;
  readonly scale: number;
  readonly alpha: number;
  readonly glint: number;
};

export type PuffState = { readonly scale: number; readonly alpha: number };

export type PoseExtras = {
  readonly props: readonly PropPlacement[];
  readonly puff: PuffState | null;
  /** Channels whose parts are drawn in front of everything else. */
  readonly front: readonly string[];
};

export const IDENTITY: PartTransform = { dx: 0, dy: 0, rot: 0, sx: 1, sy: 1 };

export const CALM_FACE: FaceState = {
  eyeOpen: 1,
  eyeMood: 'open',
  mouth: 'smile',
  mouthOpen: 0,
  blush: 0.55,
  lookX: 0,
  lookY: 0,
};

export const NO_EXTRAS: PoseExtras = { props: [], puff: null, front: [] };

export const transform = (partial: Partial<PartTransform>): PartTransform => ({
  ...IDENTITY,
  ...partial,
});
