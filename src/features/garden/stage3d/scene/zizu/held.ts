import type { Pose } from '@design/zizu';

export type Grip = Omit<NonNullable<Pose['carries']>[number], 'thing'> & { size: number };

/** What he may hold, and how. Larger than in his pictures, since he is seen from afar. */
export const GRIPS = {
  glass: { by: 'paws', at: [0, 0.03, 0.06], size: 1.3 },
  bowl: { by: 'paws', at: [0, 0.05, 0.07], size: 1.2 },
  book: { by: 'left', at: [-0.16, 0.05, 0.1], turn: [-0.75, 0, 0], size: 1.15 },
  pencil: { by: 'right', at: [0.07, 0.02, 0.09], turn: [0.3, 0, 0.9], size: 1.15 },
  heart: { by: 'paws', at: [0, 0.02, 0.08], size: 1.25 },
} satisfies Record<string, Grip>;

export type Held = keyof typeof GRIPS;

export const HELD = Object.keys(GRIPS) as readonly Held[];

/** Packed shapes of a thing: its solid part, and its part that lets light through. */
export type PackedThing = { solid: string; sheer?: string };
