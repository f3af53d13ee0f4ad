/*
 * These tests drive the actor with simulated 16 ms frames and a real view, so no renderer or clock
 * is involved. The first sends him to random goals, often before the last is reached, while a
 * probe keeps the worst value of each measured fault; limits are checked once at the end. The
 * others cover a replaced walk, the motionless `skip` path, and `step` on a strained device.
 */
import { expect, it, vi } from 'vitest';
import { GARDEN_KINDS } from '../../../vocabulary';
import { COVERED, createView } from '../view';
import { LEAF_SPOTS, OBSTACLES, PLACE_PLOTS, WALK_RADIUS } from '../world/layout';
import { createActor, type Temper } from './actor';
import { FOOT, onLawn } from './gait';
import { distance } from './route';

const FRAME_MS = 16;

const open = (temper: Partial<Temper> = {}, leaves = LEAF_SPOTS) => {
  const view = createView();
  const actor = createActor({ viewer: view.turn, leaves: () => leaves });
  actor.setTemper({ low: false, reduced: false, ...temper });
  const run = (ms: number, look = () => {}) => {
    for (let time = 0; time < ms; time += FRAME_MS) {
      // The view steps first, so the viewer's turn that the actor reads belongs to this frame.
      view.step(FRAME_MS, actor.standing());
      actor.step(FRAME_MS, false);
      look();
    }
  };
  return { actor, view, run };
};

/**
 * A multiplicative generator, so every run makes the same choices. The seed must not be 0, which
 * would stay 0. From 7 it goes to 337,897, giving about 0.00016.
 */
const seeded = (seed: number) => () => {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed / 2_147_483_647;
};

it.each([
  { low: false, leaves: LEAF_SPOTS, width: 412, height: 720 },
  { low: true, leaves: LEAF_SPOTS, width: 360, height: 440 },
  { low: false, leaves: [], width: 360, height: 440 },
])('goes wherever he is sent, however often he is sent elsewhere (%#)', (garden) => {
  const { low, leaves, width, height } = garden;
  const { actor, view, run } = open({ low }, leaves);
  const random = seeded(7);
  const any = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;
  view.resize(width, height);

  const feetNow = () =>
    actor.pose().feet.map(([out, up, forward], i) => {
      // `out` points away from the body on both sides, so the second foot is mirrored.
      const spot = { x: (i ? -1 : 1) * (FOOT.x + out), z: FOOT.z + forward };
      return { ...onLawn(spot, actor.standing()), isDown: up < 1e-9 };
    });
  // The last two must end below zero, so they start below it; a start at 0 would fail every run.
  const worst = { slide: 0, jump: 0, leg: 0, intrusion: -1, hidden: -100 };
  const note = (name: keyof typeof worst, ...values: number[]) => {
    worst[name] = Math.max(worst[name], ...values);
  };
  let before = { feet: feetNow(), pose: actor.pose() };
  const look = () => {
    const [feet, pose, at] = [feetNow(), actor.pose(), actor.standing()];
    for (const [i, foot] of feet.entries()) {
      // A foot counts as sliding only if it was down in both frames, since one that has just
      // landed did travel.
      if (foot.isDown && before.feet[i]!.isDown) note('slide', distance(foot, before.feet[i]!));
      note('leg', Math.hypot(pose.feet[i]![0], pose.feet[i]![2]));
      note('jump', ...pose.hands[i]!.map((way, n) => Math.abs(way - before.pose.hands[i]![n]!)));
    }
    note('intrusion', ...OBSTACLES.map((place) => place.radius + 0.25 - distance(place, at)));
    const [sole, ear] = [view.pointOf(at, 0), view.pointOf(at, 1)];
    const aside = Math.abs(sole.x - width / 2) + (sole.y - ear.y) / 3 - width / 2;
    // A third of his height on screen stands for half his width. At 50 px from the centre and 90
    // px tall on a 360 px screen, `aside` is 50 + 30 - 180 = -100.
    note('hidden', aside, COVERED.top - ear.y, sole.y - height + COVERED.bottom);
    before = { feet, pose };
  };

  for (let touch = 0; touch < 70; touch += 1) {
    const arrived = vi.fn();
    const goal = any(['place', 'place', 'leaf', 'lawn']);
    const place = any(GARDEN_KINDS);
    view.select(goal === 'place' ? place : null);
    if (goal === 'place') actor.visit(place, arrived);
    else if (goal === 'leaf') actor.pick(any(LEAF_SPOTS), arrived);
    else actor.stroll({ x: (random() - 0.5) * WALK_RADIUS * 2, z: (random() - 0.5) * 4 });
    if (random() < 0.4) {
      run(random() * 1500, look);
      continue;
    }
    run(320, look);
    // Both replace what he plays but not the pending arrival, which must still come exactly once.
    any([actor.rejoice, actor.drink, () => {}])();
    run(3680, look);
    expect(arrived).toHaveBeenCalledTimes(goal === 'lawn' ? 0 : 1);
    run(random() * 4000, look);
    if (goal !== 'place') continue;
    expect(distance(actor.standing(), PLACE_PLOTS[place].stand)).toBeLessThan(0.12);
  }
  expect(worst.slide).toBeLessThan(0.001);
  expect(worst.leg).toBeLessThan(0.4);
  expect(worst.jump).toBeLessThan(0.12);
  expect(worst.intrusion).toBeLessThan(0);
  expect(worst.hidden).toBeLessThan(0);
});

it('forgets the arrival of a walk that another one has replaced', () => {
  const { actor, run } = open();
  const arrived = vi.fn();
  actor.visit('water', arrived);
  run(400);
  actor.stroll({ x: 0, z: 0 });
  run(8000);
  expect(arrived).not.toHaveBeenCalled();
});

it('is there at once without motion, and then keeps still until his pose ends', () => {
  const { actor } = open({ reduced: true });
  const arrived = vi.fn();
  actor.visit('water', arrived);
  actor.skip(0);
  expect(arrived).toHaveBeenCalledOnce();
  expect(actor.standing()).toMatchObject({ x: PLACE_PLOTS.water.stand.x });
  const pose = actor.pose();
  // The pose stays equal because each `skip` sets the act back to its first moment, while the
  // cue's time runs on.
  expect([actor.skip(2000), actor.pose(), actor.held().glass]).toEqual([false, pose, 1]);
  expect([actor.skip(700), actor.held().glass]).toEqual([true, 0]);
});

it('plays his walk and pose on a strained device, and rests after them with open eyes', () => {
  const { actor } = open();
  actor.visit('food', () => {});
  let frames = 0;
  let bowl = 0;
  // `step` answers false once nothing is left to finish; the cap of 1000 frames merely ends a loop
  // that never rests.
  for (; frames < 1000 && actor.step(FRAME_MS, true); frames += 1) {
    bowl = Math.max(bowl, actor.held().bowl);
  }
  expect(frames * FRAME_MS).toBeLessThan(9000);
  expect([bowl, actor.held().bowl]).toEqual([1, 0]);
  expect(actor.pose().face.lids).toBeGreaterThan(0.5);
});
