import {
  GARDEN_KINDS,
  type GardenKind,
  type GardenLeaf,
  type GardenPoint,
  PLACES,
} from '../vocabulary';

/** The flat garden is so many screens wide. */
export const WORLD_SCREENS = 2;

/** Where Zizu walks and leaves lie. */
export const WALK = { minX: 0.05, maxX: 0.95, minY: 0.62, maxY: 0.9 } as const;

export type GardenTouch =
  | { kind: 'leaf'; leaf: GardenLeaf; spot: GardenPoint }
  | { kind: 'place'; place: GardenKind }
  | { kind: 'lawn'; spot: GardenPoint };

export const clampToWalk = ({ x, y }: GardenPoint): GardenPoint => ({
  x: clamp(x, WALK.minX, WALK.maxX),
  y: clamp(y, WALK.minY, WALK.maxY),
});

/** Made from the leaf alone, so that it lies at the same spot at every visit and while others are picked. */
export const leafSpot = ({ id, kind }: GardenLeaf): GardenPoint => {
  const hash = [...id].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 9973, 0);
  return clampToWalk({
    x: 0.36 + ((hash % 29) / 29) * 0.28,
    y: 0.66 + ((Math.floor(hash / 8) % 13) / 13) * 0.2 + (GARDEN_KINDS.indexOf(kind) % 2) * 0.02,
  });
};

/**
 * `aspect` is the world's width divided by its height: distances are in heights of the stage. The tree
 * is hit all the way up to `crownRise`, the middle of its crown.
 */
export const touchAt = (
  point: GardenPoint,
  waiting: readonly GardenLeaf[],
  aspect: number,
  crownRise = 0,
): GardenTouch => {
  const distanceTo = ({ x, y }: GardenPoint) => Math.hypot((x - point.x) * aspect, y - point.y);
  const [nearest] = waiting
    .map((leaf) => ({ leaf, spot: leafSpot(leaf) }))
    .sort((a, b) => distanceTo(a.spot) - distanceTo(b.spot));
  if (nearest && distanceTo(nearest.spot) < LEAF_REACH) return { kind: 'leaf', ...nearest };

  const toPlant = (kind: GardenKind) => {
    const { x, y } = PLACES[kind].at;
    const highest = kind === 'workout' ? Math.max(PLANT_RISE, crownRise) : PLANT_RISE;
    return distanceTo({ x, y: clamp(point.y, y - highest, y - PLANT_RISE) });
  };
  // The reaches of neighbours overlap, so the nearest is taken and not the first.
  const [place] = GARDEN_KINDS.toSorted((a, b) => toPlant(a) - toPlant(b));
  if (place && toPlant(place) < PLACE_REACH && point.y < WALK.minY + 0.02) {
    return { kind: 'place', place };
  }
  return { kind: 'lawn', spot: clampToWalk(point) };
};

/** Zizu is smaller at the back of the lawn. */
export const depthScale = (y: number): number =>
  0.62 + 0.38 * clamp((y - WALK.minY) / (WALK.maxY - WALK.minY), 0, 1);

/** The nearer thing covers the farther. */
export const layerAt = (y: number): number => Math.round(y * 1000);

/** How far the world is moved to the left: Zizu stays in the middle until the garden ends. */
export const cameraOffset = (x: number, world: number, width: number): number =>
  clamp(x * world - width / 2, 0, world - width);

/** Whether a place's foot is on the screen while Zizu stands at `x`. */
export const isInSight = (kind: GardenKind, x: number): boolean => {
  const fromLeft = PLACES[kind].at.x * WORLD_SCREENS - cameraOffset(x, WORLD_SCREENS, 1);
  return fromLeft >= 0 && fromLeft <= 1;
};

const LEAF_REACH = 0.07;
const PLACE_REACH = 0.13;
const PLANT_RISE = 0.08;

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));
