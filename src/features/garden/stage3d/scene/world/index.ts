import {
  type Camera,
  CircleGeometry,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  type Ray,
} from 'three';
import type { GardenKind } from '../../../vocabulary';
import { GARDEN_RADIUS, LEAF_SPOTS, type Spot } from './layout';
import { type Touched, touchedBy } from './touch';

export type { Touched } from './touch';

export type WorldState = {
  part: 'dawn' | 'day' | 'dusk' | 'night';
  stages: Record<GardenKind, number>;
  wilt: Record<GardenKind, number>;
  leaves: readonly { id: string; kind: GardenKind }[];
  gifts: readonly string[];
  reduced: boolean;
  selected: GardenKind | null;
};

export type Moment = {
  /** Already at its place for this picture. */
  camera: Camera;
  /** His shadow is painted there, and what would hide him turns clear. */
  zizu: Spot;
  /** Leaves out what is mere decoration. */
  isResting: boolean;
};

export type World = {
  /** All but Zizu, with the sky and the lights for him. It stays at the origin: the camera goes round. */
  root: Group;
  /** The first state is there at once, and so is every one with `reduced`. */
  show: (state: WorldState) => void;
  /** Before every picture, with the time since the last. Answers whether anything moved. */
  step: (seconds: number, moment: Moment) => boolean;
  /** A leaf keeps its spot for as long as it waits. */
  leafSpot: (id: string) => Spot | undefined;
  /** A leaf before a place before the lawn; null for the sky and the land far outside. */
  touched: (ray: Ray) => Touched | null;
};

export const createWorld = (): World => {
  const lawn = new CircleGeometry(GARDEN_RADIUS, 48).rotateX(-Math.PI / 2);
  const root = new Group().add(
    new Mesh(lawn, new MeshBasicMaterial({ color: '#9BD67C' })),
    new HemisphereLight('#ffffff', '#ffd9bd', 3),
  );
  let spots = new Map<string, Spot>();
  return {
    root,
    show: ({ leaves }) => {
      spots = new Map(leaves.map(({ id }, index) => [id, LEAF_SPOTS[index % LEAF_SPOTS.length]!]));
    },
    step: () => false,
    leafSpot: (id) => spots.get(id),
    touched: (ray) => touchedBy(ray, spots, () => 1),
  };
};
