/** The room is designed in a square of this many units. */
export const ROOM_SIZE = 512;

export type RoomBox = Readonly<{ x: number; y: number; w: number; h: number }>;

/** A thing in the room that stands for a care action. */
export type RoomProp = Readonly<{ id: string; action: string; hit: RoomBox; labelKey: string }>;

/** `unlocked` tells whether it shows when nothing else is said; what does not has `bounds`. */
export type RoomDecor = Readonly<{ id: string; unlocked: boolean; bounds?: RoomBox }>;

/** `unlocked` is for decor, `glow` for the pill tin. */
export type RoomItemState = Readonly<{ id: string; unlocked?: boolean; glow?: boolean }>;

const box = (x: number, y: number, w: number, h: number): RoomBox => ({ x, y, w, h });

const prop = (id: string, action: string, hit: RoomBox): RoomProp => ({
  id,
  action,
  hit,
  labelKey: `room.prop.${id}`,
});

export const ROOM_PROPS: readonly RoomProp[] = [
  prop('bed', 'sleep', box(8, 362, 156, 94)),
  prop('scale', 'weight', box(48, 458, 116, 50)),
  prop('journal', 'checkin', box(356, 138, 62, 80)),
  prop('pill_tin', 'dose', box(420, 156, 72, 62)),
  prop('water_glass', 'water', box(342, 262, 58, 74)),
  prop('bowl', 'food', box(336, 444, 96, 60)),
];

export const ROOM_PROP_IDS = ROOM_PROPS.map(({ id }) => id);

export const ROOM_DECOR: readonly RoomDecor[] = [
  { id: 'rug', unlocked: true },
  { id: 'curtains', unlocked: true },
  { id: 'poster', unlocked: true },
  { id: 'plant', unlocked: true },
  { id: 'lamp', unlocked: true },
  { id: 'garland', unlocked: false, bounds: box(236, 4, 272, 66) },
  { id: 'frame', unlocked: false, bounds: box(296, 84, 48, 58) },
  { id: 'mobile', unlocked: false, bounds: box(4, 244, 160, 112) },
  { id: 'cushion', unlocked: false, bounds: box(352, 392, 82, 50) },
];

export const UNLOCKABLE_DECOR_IDS = ROOM_DECOR.filter(({ bounds }) => bounds).map(({ id }) => id);

/** The square into which the companion is drawn; `ground` is where the rigs' feet then stand. */
export const companionSpot = {
  x: 136,
  y: 214,
  size: 240,
  scale: 240 / 512,
  ground: { x: 256, y: 214 + (514 * 240) / 544 },
  hit: box(176, 248, 160, 206),
} as const;
