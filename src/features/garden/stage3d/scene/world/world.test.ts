/*
 * Checks the garden through its public functions and its baked geometry, without drawing it. Some
 * tests bake the model of each place at every stage; the others build a whole world, step it until
 * nothing changes, and then compare its meshes or send rays into it. Settling first matters,
 * because a thing that is still arriving or turning clear has another shape, size or reach for
 * touches.
 */
import { Mesh, PerspectiveCamera, Ray, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { GARDEN_KINDS, GIFTS, PLACE_ORDER, perKind } from '../../../vocabulary';
import { createWorld, type World, type WorldState } from '.';
import { bake } from './clay/form';
import { LEAF_HEIGHT, PLACE_PLOTS, START } from './layout';
import { placeModel } from './places';

const STAGES = [0, 1, 2, 3, 4, 5];

const LEAVES = ['2026-03-04', '2026-03-05'].flatMap((date) =>
  GARDEN_KINDS.map((kind) => ({ id: `${date}|${kind}`, kind })),
);

/**
 * The fullest garden, from which the other states are spread with a few fields changed.
 */
const FULL: WorldState = {
  part: 'day',
  stages: perKind(() => 5),
  wilt: perKind(() => 0),
  leaves: LEAVES,
  gifts: GIFTS.map(({ id }) => id),
  reduced: false,
  selected: null,
};

const cameraAt = (turn: number, away = 11) => {
  const camera = new PerspectiveCamera(42, 0.7, 0.5, 200);
  // The second angle is measured from straight up, so 1.15 puts the eye about 24 degrees above the
  // horizontal, near a height of 4.5 at the default distance.
  camera.position.setFromSphericalCoords(away, 1.15, turn);
  camera.lookAt(0, 0.6, 0);
  return camera;
};

const rayTo = ({ position }: PerspectiveCamera, x: number, y: number, z: number) =>
  new Ray(position, new Vector3(x, y, z).sub(position).normalize());

/** How many pictures, at 20 a second, until a resting garden stands still. */
const settle = (world: World, camera = cameraAt(0)): number => {
  let pictures = 0;
  // The limit of 200 pictures, or ten seconds, ends the loop even if the world never comes to
  // rest.
  while (pictures < 200 && world.step(0.05, { camera, zizu: START, isResting: true })) pictures++;
  return pictures;
};

/**
 * Settles with the camera that the test will use, since what turns clear depends on where the eye
 * is.
 */
const shown = (state: WorldState, camera?: PerspectiveCamera) => {
  const world = createWorld();
  world.show(state);
  settle(world, camera);
  return world;
};

const meshesOf = ({ root }: World) => {
  const meshes: Mesh[] = [];
  root.traverseVisible((part) => part instanceof Mesh && meshes.push(part));
  return meshes;
};

describe.each(PLACE_ORDER)('the place of %s', (kind) => {
  it('has the same corners at every level of wilting, so that it can recover smoothly', () => {
    for (const stage of STAGES) {
      const [fresh, ...wilting] = ([0, 1, 2] as const).map((wilt) =>
        bake(placeModel(kind, stage, wilt).form),
      );
      // blend in plot.ts moves corners by their index from the old form to the new, so another
      // count or wiring would tear the shape. Parts may shrink almost to nothing, but must not
      // leave a normal that is not a number.
      for (const { index, attributes } of wilting) {
        expect(index!.array.join()).toBe(fresh!.index!.array.join());
        expect(attributes.normal!.array.every(Number.isFinite)).toBe(true);
      }
    }
  });

  it('keeps what is lower than Zizu inside the circle that he walks round', () => {
    for (const stage of STAGES) {
      const at = bake(placeModel(kind, stage, 0).form).getAttribute('position');
      // Higher corners count as 0, so a wide crown may overhang the circle.
      const reaches = Array.from({ length: at.count }, (_, corner) =>
        at.getY(corner) < 1 ? Math.hypot(at.getX(corner), at.getZ(corner)) : 0,
      );
      expect(Math.max(...reaches)).toBeLessThan(PLACE_PLOTS[kind].radius + 0.1);
    }
  });
});

describe('the world', () => {
  it('leaves room for Zizu within 60,000 triangles and 60 calls, even seen all at once', () => {
    const meshes = meshesOf(shown(FULL));
    // The draw range is infinite unless a mesh limits it, so the smaller number is what gets
    // drawn. Three entries of the index make one triangle.
    const corners = meshes.map(({ geometry }) =>
      Math.min(geometry.index!.count, geometry.drawRange.count),
    );
    expect(corners.reduce((sum, count) => sum + count) / 3).toBeLessThan(42_000);
    expect(meshes.length).toBeLessThanOrEqual(45);
  });

  it('recovers with a bounce, at once without motion, and ends as if it had always been so', () => {
    // Includes the scale of the parent, which the bounce changes and must bring back to its
    // resting value.
    const pointsOf = (world: World) =>
      meshesOf(world)
        .filter(({ geometry }) => geometry.hasAttribute('color'))
        .map((mesh) => [mesh.geometry.attributes.position!.array.join(), mesh.parent!.scale.y]);
    const always = pointsOf(shown(FULL));
    for (const reduced of [false, true]) {
      const world = shown({ ...FULL, stages: perKind(() => 4), wilt: perKind(() => 2), gifts: [] });
      world.show({ ...FULL, reduced });
      // Turns pictures into seconds, then into rough units of 1.4 seconds: 14 to 41 pictures round
      // to 1, and fewer than 14 to 0.
      expect(Math.round(settle(world) / 20 / 1.4)).toBe(reduced ? 0 : 1);
      expect(pointsOf(world)).toEqual(always);
    }
  });

  it('keeps each of 14 leaves on a spot of its own, where a touch finds it until it is picked', () => {
    const world = shown(FULL);
    // Read once, before a leaf is picked. The later rays still aim at these spots, so the test
    // also fails if the remaining leaves move up to fill the gap.
    const spots = LEAVES.map(({ id }) => world.leafSpot(id)!);
    const touches = () =>
      spots.map(({ x, z }) => {
        const touched = world.touched(rayTo(cameraAt(0), x, LEAF_HEIGHT, z));
        return touched?.kind === 'leaf' ? touched.id : null;
      });
    const ids = LEAVES.map(({ id }) => id);
    expect(touches()).toEqual(ids);

    world.show({ ...FULL, leaves: LEAVES.slice(1) });
    expect(touches()).not.toContain(ids[0]);
    expect(touches().slice(1)).toEqual(ids.slice(1));
  });

  it('lets touches through the tree only while it is clear because it would hide Zizu', () => {
    const { x, z, facing } = PLACE_PLOTS.workout;
    // Leaves are left out because they are asked before places and could take the ray. It aims at
    // a height of 2, in the crown.
    const crownFrom = (camera: PerspectiveCamera) =>
      shown({ ...FULL, leaves: [] }, camera).touched(rayTo(camera, x, 2, z));
    expect(crownFrom(cameraAt(facing))).toMatchObject({ kind: 'place', place: 'workout' });
    // From this side the tree stands in the way. Once more than half clear, it takes touches only
    // up to 0.3, so the ray passes on to the lawn.
    expect(crownFrom(cameraAt(facing + Math.PI))).toMatchObject({ kind: 'lawn' });
  });
});
