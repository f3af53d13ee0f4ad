/*
 * Builds the garden's scene once and then keeps it in step with the state it is given. `show`
 * compares a new state with the last one and passes on what differs; `step` then moves things
 * along, repaints the washes and tells whether another picture is worth drawing. The two meet in
 * the variables inside `createWorld`: `show` leaves the state and a mark that it is new, and
 * `step` reads both. Until the first `show`, `step` does nothing and answers false.
 */
import { type Camera, Group, MathUtils, type Ray } from 'three';
import {
  type DayPart,
  GARDEN_KINDS,
  type GardenKind,
  type GiftId,
  type PerKind,
  perKind,
  type WiltLevel,
} from '../../../vocabulary';
import { BOUNCE_SECONDS, bounce } from './bounce';
import { clay, createAir } from './clay/material';
import { createWashes, FLOOR, shadow, type Washes } from './clay/washes';
import { lampLight } from './colors';
import { createDaylight, DAYLIGHT } from './daylight';
import { GIFT_MODELS } from './gifts';
import { createButterflies, paintFireflies } from './insects';
import { createLand } from './land';
import { GIFT_PLOTS, PLACE_PLOTS, type Spot } from './layout';
import { createLeaves, type WaitingLeaf } from './leaves';
import { placeModel } from './places';
import { type Arrival, createPlot } from './plot';
import { createSky } from './sky';
import { type Touched, touchedBy } from './touch';

export type { Touched } from './touch';

/**
 * The whole state, not a change to it. `show` keeps the object and compares the next one with it,
 * so pass a fresh object each time: one changed in place would be compared with itself.
 */
export type WorldState = {
  part: DayPart;
  stages: PerKind;
  wilt: PerKind<WiltLevel>;
  leaves: readonly WaitingLeaf[];
  gifts: readonly GiftId[];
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

const RING_SECONDS = 0.3;

export const createWorld = (): World => {
  // Values shared by all the clay: the daylight writes light, shade and haze here, and `step`
  // writes the time and the lamps.
  const air = createAir();
  const material = clay(air);
  const daylight = createDaylight(air);
  const land = createLand(material);
  const sky = createSky(material);
  const leaves = createLeaves(material);
  const butterflies = createButterflies(material);
  const washes = createWashes();
  const places = perKind((kind) => createPlot(PLACE_PLOTS[kind], air));
  const gifts = (Object.keys(GIFT_PLOTS) as (keyof typeof GIFT_PLOTS)[]).map((id) => ({
    id,
    plot: createPlot(GIFT_PLOTS[id], air),
  }));
  // The order matters for lamps: they take the slots in `air.lamps` in this order, places before
  // gifts.
  const plots = [...Object.values(places), ...gifts.map(({ plot }) => plot)];

  const root = new Group().add(
    land.root,
    ...plots.map((plot) => plot.root),
    sky.root,
    leaves.root,
    butterflies.mesh,
    washes.mesh,
    daylight.lights,
  );
  butterflies.mesh.visible = false;

  let state: WorldState | undefined;
  let isNew = false;
  /** The time of the decoration, which stands still while that rests. */
  let seconds = 0;
  let butterflyAge = 0;
  const rings = { ...perKind(() => 0) };

  const show = (next: WorldState) => {
    const before = state;
    const isAtOnce = !before || next.reduced;
    state = next;
    isNew = true;
    if (next.part !== before?.part) {
      daylight.show(next.part);
      sky.show(next.part);
    }
    for (const kind of GARDEN_KINDS) {
      const [stage, wilt] = [next.stages[kind], next.wilt[kind]];
      // With no state before, the first comparison fails and the second is not reached, which is
      // why `before.wilt` needs no question mark.
      if (stage === before?.stages[kind] && wilt === before.wilt[kind]) continue;
      const arrival = isAtOnce ? undefined : arrivalOf(kind, before, next);
      places[kind].show(placeModel(kind, stage, wilt), arrival);
    }
    for (const { id, plot } of gifts) {
      const isOpen = next.gifts.includes(id);
      // The plot's own visibility tells whether the gift is there, so one that stays is not built
      // again and does not pop up twice.
      if (isOpen === plot.root.visible) continue;
      plot.show(isOpen ? GIFT_MODELS[id]() : null, isAtOnce ? undefined : POPPING_UP);
    }
    // The age starts over as long as the state before had no butterflies, so they grow from the
    // state that brings them. At `BOUNCE_SECONDS` they count as grown.
    if (!before?.gifts.includes('butterflies')) butterflyAge = isAtOnce ? BOUNCE_SECONDS : 0;
    butterflies.mesh.visible = next.gifts.includes('butterflies') && next.part !== 'night';
    leaves.show(next.leaves, isAtOnce);
  };

  // Moves each ring towards 1 if its place is selected and towards 0 if not, then paints it; 0.06
  // seconds are a fifth of the way. `map` with `includes` is needed here: `some` would stop at the
  // first ring that moved and leave the rest unpainted.
  const paintRings = (selected: GardenKind | null, elapsed: number, paint: Washes): boolean =>
    GARDEN_KINDS.map((kind) => {
      const before = rings[kind];
      const way = kind === selected ? 1 : -1;
      rings[kind] = MathUtils.clamp(before + (way * elapsed) / RING_SECONDS, 0, 1);
      const { x, z, radius } = PLACE_PLOTS[kind];
      paint.lay({
        at: [x, FLOOR, z],
        radius: (radius + 0.24 + 0.02 * Math.sin(seconds * 2)) * (0.85 + 0.15 * rings[kind]),
        color: '#FFFBE0',
        strength: rings[kind] * 0.95,
        ring: 0.89,
      });
      return rings[kind] !== before;
    }).includes(true);

  const lightLamps = (part: DayPart, paint: Washes) => {
    const strength = DAYLIGHT[part].lamps;
    const lamps = plots.map((plot) => plot.lamp()).filter((lamp) => lamp !== undefined);
    // The slots are fixed in number, so each is put out first: one whose lamp has gone would
    // otherwise shine on. Lamps beyond the last slot get neither light nor glow.
    air.lamps.value.forEach((lamp, index) => {
      const at = lamps[index];
      lamp.w = 0;
      if (!at) return;
      lamp.set(...at, strength);
      const color = lampLight;
      paint.lay({ at: [at[0], FLOOR, at[2]], radius: 1.5, color, strength: strength * 0.35 });
      paint.hang({ at, radius: 0.4 + 0.4 * strength, color, strength: 0.35 + 0.35 * strength });
    });
  };

  const step = (passed: number, { camera, zizu, isResting }: Moment): boolean => {
    if (!state) return false;
    const { part, selected, reduced } = state;
    const isAlive = !reduced && !isResting;
    // Endless time brings the rings to their end in one step, as the clamp cuts it to 0 or 1. The
    // plots and leaves are given the same value.
    const elapsed = reduced ? Number.POSITIVE_INFINITY : passed;
    if (isAlive) seconds += passed;
    air.seconds.value = seconds;
    camera.updateMatrixWorld();
    // The third column of the matrix is the camera's backward axis, since a camera looks along its
    // own -z. Seen from +z the turn is 0, from +x a quarter turn. The matrix must be updated
    // first, or this is the angle of an earlier picture.
    const [backX, , backZ] = camera.matrixWorld.elements.slice(8);
    const turn = Math.atan2(backX!, backZ!);
    daylight.lights.rotation.y = turn;
    land.near.rotation.y = turn;

    // Read before the mark and the age are changed below, so the step that ends the butterflies'
    // growth still counts as a movement and gets its picture.
    const moves = [isNew, isAlive, butterflyAge < BOUNCE_SECONDS];
    isNew = false;
    butterflyAge += elapsed;
    if (butterflies.mesh.visible) butterflies.step(seconds, 1 - bounce(butterflyAge));
    washes.repaint(camera, (paint) => {
      const watched = selected ? [zizu, PLACE_PLOTS[selected]] : [zizu];
      const moment = { elapsed, seconds, eye: camera.position, watched, washes: paint };
      sky.step(seconds, camera, paint);
      // The plots step before `lightLamps` asks them for their lamps. The answers are gathered
      // inside the callback, so `repaint` has to run it before returning.
      moves.push(...plots.map((plot) => plot.step(moment)), paintRings(selected, elapsed, paint));
      paint.lay(shadow(zizu.x, zizu.z, 0.44, 0.6));
      lightLamps(part, paint);
      moves.push(leaves.step(elapsed, seconds, turn, paint));
      if (part === 'night') paintFireflies(seconds, paint);
    });
    return moves.includes(true);
  };

  return {
    root,
    show,
    step,
    leafSpot: (id) => leaves.spots().get(id),
    touched: (ray) => touchedBy(ray, leaves.spots(), (place) => places[place].reach()),
  };
};

const POPPING_UP: Arrival = { size: 0.01, isGlad: true };

/**
 * How a place passes from its old look to the new one. The new model starts at the old one's size:
 * from stage 1 to 2 that is 3 / 4, from 2 back to 1 it is 4 / 3, and the added 2 keeps stage 0
 * from giving nothing or a division by 0. `from` has the new stage with the old wilt, so the two
 * models differ in wilt alone. Growing or freshening up is glad.
 */
const arrivalOf = (kind: GardenKind, before: WorldState, next: WorldState): Arrival => {
  const [stage, wilt] = [next.stages[kind], next.wilt[kind]];
  const [oldStage, oldWilt] = [before.stages[kind], before.wilt[kind]];
  const from = wilt === oldWilt ? undefined : placeModel(kind, stage, oldWilt);
  const size = stage === oldStage ? 1 : (oldStage + 2) / (stage + 2);
  return { size, from, isGlad: stage > oldStage || wilt < oldWilt };
};
