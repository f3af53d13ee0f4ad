/*
 * Keeps the list of leaves over the lawn and draws them as one crowd with a form for each leaf.
 * show compares the wanted leaves with the waiting ones and marks or adds the differences, while
 * step ages, drops and places them. The index of a leaf in the list is also its index in the
 * crowd, so the crowd is built anew whenever the list gets longer or shorter. A new crowd has its
 * leaves placed by the next step.
 */
import { Group, type Material, MathUtils } from 'three';
import { type GardenKind, LEAF_COLORS } from '../../../vocabulary';
import { BOUNCE_SECONDS, bounce } from './bounce';
import { createCrowd } from './clay/crowd';
import { around, type Form, glowing, mix, placing, put, rising, together } from './clay/form';
import { blade, rod, TURN, tube } from './clay/shapes';
import { shadow, type Washes } from './clay/washes';
import { LEAF_HEIGHT, LEAF_SPOTS, type Spot } from './layout';

export type WaitingLeaf = { id: string; kind: GardenKind };

/** `age` counts from when it came, and anew from when it was picked. */
type Leaf = WaitingLeaf & { spot: Spot; age: number; isPicked: boolean };

const PICKED_SECONDS = 0.6;

/** The leaves that hover over the lawn. A new one pops up, and a picked one rises and is gone. */
export const createLeaves = (material: Material) => {
  const root = new Group();
  let leaves: Leaf[] = [];
  let crowd: ReturnType<typeof createCrowd> | undefined;
  const waiting = () => leaves.filter(({ isPicked }) => !isPicked);

  // Frees the old geometry, which is rebuilt on each change, but not the material, which belongs
  // to the caller. With no leaves there is no crowd at all.
  const keep = (kept: Leaf[]) => {
    leaves = kept;
    crowd?.mesh.removeFromParent().geometry.dispose();
    const forms = leaves.map(({ kind }) => leafForm(LEAF_COLORS[kind]));
    crowd = forms.length > 0 ? createCrowd(forms, material) : undefined;
    if (crowd) root.add(crowd.mesh);
  };

  return {
    root,
    spots: () => new Map(waiting().map(({ id, spot }) => [id, spot])),
    show: (next: readonly WaitingLeaf[], isAtOnce: boolean) => {
      // An endless age is past both the bounce and PICKED_SECONDS: a new leaf stands at once, and
      // a picked one is dropped in the next step.
      const age = isAtOnce ? Number.POSITIVE_INFINITY : 0;
      const gone = waiting().filter(({ id }) => !next.some((leaf) => leaf.id === id));
      const come = next.filter(({ id }) => !waiting().some((leaf) => leaf.id === id));
      for (const leaf of gone) Object.assign(leaf, { isPicked: true, age });
      for (const { id, kind } of come) {
        // waiting() is asked afresh for each leaf, so two newcomers never share a spot, and the
        // spot of a leaf just picked is free again. When all spots are taken the leaf is left out,
        // and a later show tries it again.
        const spot = LEAF_SPOTS.find((free) => waiting().every((leaf) => leaf.spot !== free));
        if (spot) leaves.push({ id, kind, spot, age, isPicked: false });
      }
      if (come.length > 0) keep(leaves);
    },
    /** `turn` is where the viewer stands. Answers whether one is coming or going. */
    step: (elapsed: number, seconds: number, turn: number, washes: Washes): boolean => {
      // Asked before the ages advance, so that the step in which the last picked leaf goes still
      // answers true.
      const isMoving = leaves.some(({ age, isPicked }) => isPicked || age < BOUNCE_SECONDS);
      for (const leaf of leaves) leaf.age += elapsed;
      const kept = leaves.filter(({ age, isPicked }) => !isPicked || age < PICKED_SECONDS);
      if (kept.length < leaves.length) keep(kept);
      for (const { spot } of waiting()) washes.lay(shadow(spot.x, spot.z, 0.2, 0.28));
      leaves.forEach(({ kind, spot, age, isPicked }, index) => {
        const phase = seconds * 1.6 + LEAF_SPOTS.indexOf(spot) * 2.4;
        const risen = isPicked ? MathUtils.smoothstep(age, 0, PICKED_SECONDS) : 0;
        // The cube keeps a picked leaf large for most of its rise: halfway, at 0.3 seconds, risen
        // is 0.5 and the size still 0.875.
        const size = isPicked ? 1 - risen ** 3 : 1 - bounce(age);
        const at = [spot.x, LEAF_HEIGHT + 0.04 * Math.sin(phase) + risen, spot.z] as const;
        const spin = turn + 0.45 * Math.sin(phase * 0.6) + risen * TURN;
        // The lower limit keeps the scale from reaching zero, where the matrix could not be
        // inverted.
        crowd?.move(index, placing(at, [-0.3, spin, -0.45], Math.max(0.001, size * 1.1)));
        // Behind the leaf, which would else be half veiled by it.
        const [dx, , dz] = around(turn, -0.16);
        washes.hang({
          at: [at[0] + dx, at[1] - 0.06, at[2] + dz],
          radius: (0.43 + 0.03 * Math.sin(phase)) * size,
          color: mix(LEAF_COLORS[kind], '#FFFFEA', 0.68),
          strength: 0.95,
        });
      });
      return isMoving;
    },
  };
};

const leafForm = (color: string): Form => {
  const vein = mix(color, '#FFFFFF', 0.75);
  const body = tube(4, 8, rising(color, mix(color, '#FFFFFF', 0.15)), (u, v) => {
    // Zero at both ends, and wider below than above: 0.11 at v = 0.25 but 0.08 at v = 0.75.
    const half = 0.135 * Math.sin(Math.PI * v) * (1.3 - 0.6 * v);
    const y = -0.17 + 0.42 * v ** 1.25;
    return [half * Math.sin(u * TURN) * 1.15, y, half * 0.22 * Math.cos(u * TURN)];
  });
  const rib = rod(
    [
      [-0.015, -0.25, 0],
      [0, -0.1, 0.028],
      [0, 0.15, 0.02],
    ],
    [0.016, 0.006],
    vein,
    3,
    2,
  );
  const side = blade(0.11, 0.016, vein, 0, 2);
  const veins = [-1, 1].flatMap((way) =>
    [-0.09, 0].map((y) => put(side, [0, y, 0.034], [0, way * 0.15, -way * 0.8])),
  );
  return glowing(together(body, rib, ...veins), 0.55);
};
