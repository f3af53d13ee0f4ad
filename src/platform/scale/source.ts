/** "cancelled": the person closed the list of devices without picking one. */
export type ScalePreparation = 'ready' | 'denied' | 'off' | 'unsupported' | 'cancelled';

export type ScaleAdvert = { deviceId: string; serviceUuid: string; bytes: readonly number[] };

/** Bluetooth, as far as a bathroom scale needs it. */
export type ScaleBleSource = {
  readonly supported: boolean;
  /** Set where `prepare` lets the person pick a scale and no other one is heard. */
  readonly hearsPicked?: boolean;
  /** Must follow a tap: a browser shows its list of devices only then. */
  prepare: () => Promise<ScalePreparation>;
  /** Tells what the scale sends, again and again, until the answer is called. */
  scan: (onAdvert: (advert: ScaleAdvert) => void) => Promise<() => void>;
};

export const noScaleBleSource: ScaleBleSource = {
  supported: false,
  prepare: async () => 'unsupported',
  scan: async () => () => {},
};
