import type { Pen } from '../drawing/pen';
import type { AnimalTheme } from '../themes/animals';

export const SHARE_FORMATS = ['portrait', 'square'] as const;

export type ShareFormat = (typeof SHARE_FORMATS)[number];

/** The finished image, in pixels. */
export const SHARE_SIZES = {
  portrait: { width: 1080, height: 1350 },
  square: { width: 1080, height: 1080 },
} as const satisfies Record<ShareFormat, unknown>;

/** A card is designed this many units wide. */
export const SHARE_UNITS = 1000;

/** `char` is the side of the companion's square, and `ground` the line that it stands on. */
export const SHARE_LAYOUTS = {
  portrait: {
    height: 1250,
    floorTop: 880,
    char: 780,
    ground: 948,
    window: { cx: 500, top: 150, w: 440, h: 470 },
    panel: { x: 56, y: 1030, w: 888, h: 168 },
    mark: { cx: 876, cy: 1114, r: 40 },
    streak: { x: 56, y: 56, h: 116 },
    badge: { cx: 846, cy: 150, size: 180 },
  },
  square: {
    height: 1000,
    floorTop: 676,
    char: 600,
    ground: 734,
    window: { cx: 500, top: 92, w: 360, h: 380 },
    panel: { x: 56, y: 812, w: 888, h: 140 },
    mark: { cx: 880, cy: 882, r: 34 },
    streak: { x: 48, y: 48, h: 100 },
    badge: { cx: 862, cy: 136, size: 156 },
  },
} satisfies Record<ShareFormat, unknown>;

/** A card while it is being drawn. */
export type Card = Readonly<{
  pen: Pen;
  layout: (typeof SHARE_LAYOUTS)[ShareFormat];
  theme: AnimalTheme;
  rtl: boolean;
  /** Where an x of the layout lies in the card's direction. */
  mirror: (x: number) => number;
}>;
