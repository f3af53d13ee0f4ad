// The words and tables of the garden. The 3D page takes them too, so this file imports nothing.

/** The order of the leaves of one day, of the hit test and of ties in the care list. */
export const GARDEN_KINDS = [
  'water',
  'food',
  'dose',
  'checkin',
  'sleep',
  'workout',
  'weight',
] as const;

export type GardenKind = (typeof GARDEN_KINDS)[number];

export type PerKind<Value = number> = Readonly<Record<GardenKind, Value>>;

export const perKind = <Value>(read: (kind: GardenKind) => Value): PerKind<Value> =>
  Object.fromEntries(GARDEN_KINDS.map((kind) => [kind, read(kind)])) as PerKind<Value>;

/** On so many logged days a place reaches its stages 1 to 5. Stage 0 is a mound with a sprout. */
export const STAGE_DAYS = [1, 3, 7, 14, 30] as const;
export const MAX_STAGE = STAGE_DAYS.length;

/** Upright, drooping, wilted. */
export type WiltLevel = 0 | 1 | 2;

export type DayPart = 'dawn' | 'day' | 'dusk' | 'night';

/** `id` is the date and the kind: "2026-03-05|water". */
export type GardenLeaf = { id: string; kind: GardenKind; localDate: string };

/** In the order in which they open, with the gathered leaves that open them. */
export const GIFTS = [
  { id: 'bench', leaves: 5 },
  { id: 'lantern', leaves: 12 },
  { id: 'birdhouse', leaves: 25 },
  { id: 'butterflies', leaves: 40 },
  { id: 'swing', leaves: 60 },
  { id: 'fountain', leaves: 90 },
] as const;

export type GiftId = (typeof GIFTS)[number]['id'];

/** In shares of the flat garden, from its top left corner. No language mirrors it. */
export type GardenPoint = { x: number; y: number };

/** From left to right. `at` is the foot of the plant, `stand` is where Zizu tends it. */
export const PLACES: PerKind<{ at: GardenPoint; stand: GardenPoint }> = {
  weight: { at: { x: 0.07, y: 0.58 }, stand: { x: 0.1, y: 0.68 } },
  workout: { at: { x: 0.2, y: 0.55 }, stand: { x: 0.24, y: 0.68 } },
  sleep: { at: { x: 0.37, y: 0.54 }, stand: { x: 0.37, y: 0.66 } },
  checkin: { at: { x: 0.52, y: 0.58 }, stand: { x: 0.52, y: 0.68 } },
  dose: { at: { x: 0.65, y: 0.55 }, stand: { x: 0.65, y: 0.67 } },
  food: { at: { x: 0.79, y: 0.58 }, stand: { x: 0.79, y: 0.69 } },
  water: { at: { x: 0.92, y: 0.6 }, stand: { x: 0.88, y: 0.72 } },
};

/** The kinds as their places stand along the garden. */
export const PLACE_ORDER = Object.keys(PLACES) as readonly GardenKind[];

/** What Zizu does when he has reached a place. */
export const PLACE_POSES = {
  water: 'water',
  food: 'food',
  checkin: 'journal',
  sleep: 'calm',
  workout: 'cheer',
  dose: 'good',
  weight: 'great',
} as const satisfies PerKind<string>;

/** How long he keeps such a pose, a wave or a cheer. */
export const ACTION_MS = 2600;

export const LEAF_COLORS: PerKind<string> = {
  water: '#4FA8E0',
  food: '#F2A24B',
  dose: '#E8704A',
  checkin: '#EE7FA8',
  sleep: '#8E7BD6',
  workout: '#3FA36B',
  weight: '#9AA7A0',
};

export type DayColors = {
  /** From the top down to the horizon. */
  sky: readonly [string, string, string];
  /** At night, the moon. */
  sun: string;
  farHills: string;
  nearHills: string;
  /** Laid over the finished picture. */
  tint: string;
};

export const DAY_COLORS: Readonly<Record<DayPart, DayColors>> = {
  dawn: {
    sky: ['#F9C9A8', '#FBE3C4', '#DDF0E3'],
    sun: '#FFE2A8',
    farHills: '#B9D7B0',
    nearHills: '#9CC792',
    tint: 'rgba(255, 190, 140, 0.10)',
  },
  day: {
    sky: ['#8FD0F2', '#C7E9F6', '#E6F6EA'],
    sun: '#FFF3B8',
    farHills: '#B5DDB0',
    nearHills: '#93CB8A',
    tint: 'rgba(255, 255, 255, 0)',
  },
  dusk: {
    sky: ['#F29D7E', '#F8C79A', '#F3E2C2'],
    sun: '#FFC58A',
    farHills: '#B8C9A0',
    nearHills: '#97B685',
    tint: 'rgba(240, 130, 90, 0.12)',
  },
  night: {
    sky: ['#232F5C', '#3B4C82', '#6C7FB0'],
    sun: '#F4F1DE',
    farHills: '#6F958C',
    nearHills: '#5A8478',
    tint: 'rgba(20, 30, 70, 0.16)',
  },
};
