/*
 * Sets out what passes between the application and the page, and checks the page's half while
 * running. State and commands go in as typed messages; what comes back is unknown data, sent as an
 * object or as JSON text. The parser builds a fresh event from checked fields only, so extras are
 * dropped.
 */
import { parseJson } from '@/data/json';
import {
  type DayPart,
  GARDEN_KINDS,
  type GardenKind,
  type GiftId,
  type PerKind,
  type WiltLevel,
} from '../vocabulary';

/** The name under which the page takes the application's messages. */
export const GARDEN_RECEIVER = 'garden';

export type GardenSceneState = {
  readonly type: 'state';
  readonly part: DayPart;
  readonly stages: PerKind;
  readonly wilt: PerKind<WiltLevel>;
  readonly leaves: readonly { readonly id: string; readonly kind: GardenKind }[];
  readonly gifts: readonly GiftId[];
  readonly low: boolean;
  /** Nothing moves by itself. */
  readonly reduced: boolean;
  readonly selected: GardenKind | null;
};

export type GardenSceneMessage =
  | GardenSceneState
  | { readonly type: 'pause'; readonly paused: boolean }
  | { readonly type: 'visit'; readonly place: GardenKind }
  | { readonly type: 'pose'; readonly pose: 'drink' };

export type GardenSceneEvent =
  | { readonly type: 'ready' | 'zizu' | 'lawn' }
  | { readonly type: 'visit' | 'arrived'; readonly place: GardenKind }
  | { readonly type: 'leaf'; readonly id: string }
  | { readonly type: 'error'; readonly message: string };

/**
 * Checks the form, not the calendar: 2026-03-05|tea passes, 2026-3-05|water does not.
 */
const LEAF_ID = /^\d{4}-\d{2}-\d{2}\|[a-z]+$/;

/** What the page said, or null for anything that it has no business saying. */
export const parseSceneEvent = (data: unknown): GardenSceneEvent | null => {
  const value = typeof data === 'string' ? parseJson(data) : data;
  // The null check is needed because typeof null is 'object' too.
  if (typeof value !== 'object' || value === null) return null;
  const { type, place, id, message } = value as Readonly<Record<string, unknown>>;
  switch (type) {
    case 'ready':
    case 'zizu':
    case 'lawn':
      return { type };
    case 'visit':
    case 'arrived': {
      // Searching the list, not looking up a key, keeps inherited names such as 'constructor' from
      // passing.
      const kind = GARDEN_KINDS.find((known) => known === place);
      return kind ? { type, place: kind } : null;
    }
    case 'leaf':
      return typeof id === 'string' && LEAF_ID.test(id) ? { type, id } : null;
    case 'error':
      // An error still counts without a usable message; its text is then empty.
      return { type, message: typeof message === 'string' ? message : '' };
    default:
      return null;
  }
};
