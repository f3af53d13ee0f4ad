import type { Pose } from '@design/zizu';
import { clamp, smooth } from '@design/zizu/form/sdf';
import { pull, shorterWay, spring } from '@/ui/scene3d/page';
import { ACTION_MS, type GardenKind, PLACE_POSES } from '../../../vocabulary';
import { PLACE_PLOTS, type Spot, START } from '../world/layout';
import { ACTS, type Act, type ActName, QUIETER } from './acts';
import { createBody } from './body';
import { createGait } from './gait';
import { bearing } from './route';
import { createWalker } from './walker';
import { spotBefore, spotNear, wayTo } from './ways';

/** One thing after the other that he does. Its time runs once he has turned for it. */
type Cue = {
  act: ActName;
  ms: number;
  /** Asked when the cue begins, since the view may have moved until then. */
  facing?: () => number;
  hasHearts?: boolean;
};

type Surroundings = {
  /** The turn at which he would look straight at the viewer. */
  viewer: () => number;
  leaves: () => readonly Spot[];
};

export type Temper = { low: boolean; reduced: boolean };

/** Feet are placed in steps no longer than this, however slow the frames come. */
const STEP_MS = 16;

const LOW_TEMPO = 0.75;

/** How long he looks at a place, reaches for a leaf, and waits before he turns to the viewer. */
const LOOK_MS = 550;
const REACH_MS = 380;
const LINGER_MS = 700;

/** What Zizu does. A walk and what he plays meanwhile have each their own end. */
export const createActor = ({ viewer, leaves }: Surroundings) => {
  const walker = createWalker(START);
  const gait = createGait();
  const body = createBody(ACTS.wave);
  const glance = spring(0);
  const swings = spring(0);
  let temper: Temper = { low: false, reduced: false };
  let arrival: (() => void) | null = null;
  let cues: Cue[] = [];
  let heartsMs = Infinity;
  let isGlanceDone = true;

  /** Towards the viewer, but no further than it takes to show his face. */
  const open = (aside: number) => () => {
    const off = shorterWay(walker.standing().facing - viewer());
    return viewer() + clamp(off, -aside, aside);
  };
  const perform = (...next: Cue[]) => {
    // Without motion the steps on the way to a pose are left out.
    cues = temper.reduced ? next.slice(-1) : next;
    if (temper.reduced) for (const { facing } of next) if (facing) turnAtOnce(facing());
  };
  const turnAtOnce = (facing: number) => {
    walker.face(facing);
    walker.settle();
  };
  const walk = (to: Spot, onArrival: () => void) => {
    cues = [];
    arrival = onArrival;
    walker.follow(wayTo(walker.standing(), to, leaves()), temper.low);
  };
  const actOf = (name: ActName): Act => ACTS[(temper.low && QUIETER[name]) || name];

  const followCues = (ms: number) => {
    if (arrival && !walker.isOnHisWay()) {
      const arrive = arrival;
      arrival = null;
      arrive();
    }
    const [cue] = cues;
    if (cue?.facing && !arrival) walker.face(cue.facing());
    if (cue) cue.facing = undefined;
    const act = actOf(cue?.act ?? 'rest');
    const isTurning = !arrival && walker.turnLeft() > (act.needsFeet ? 0.06 : 0.5);
    body.play(act.needsFeet && isTurning ? actOf('eager') : act);
    if (!cue) return;
    if (cue.hasHearts) heartsMs = 0;
    cue.hasHearts = false;
    if (!isTurning) cue.ms -= ms;
    if (cue.ms <= 0) cues.shift();
  };
  const glanceGoal = () => {
    const off = shorterWay(viewer() - walker.standing().facing);
    // Turned away too far, he looks ahead instead of wringing his neck.
    const will = cues.length > 1 ? 0 : smooth(2.4, 1.6, Math.abs(off));
    return clamp(off * 0.55, -0.7, 0.7) * will * (arrival ? 0.7 : 1);
  };
  const move = (ms: number) => {
    followCues(ms);
    const before = walker.standing();
    // He gets up, or lands, before he leaves.
    if (!body.needsFeet() || (!arrival && walker.turnLeft() < 0.1)) walker.step(ms);
    gait.step(before, walker.standing(), walker.speed(), ms);
    body.step(ms, temper.low ? LOW_TEMPO : 1);
    pull(swings, Number(body.isResting()), ms, 0.016);
    pull(glance, glanceGoal(), ms, 0.007);
    heartsMs += ms;
  };
  const isBusy = () =>
    arrival !== null || cues.length > 0 || body.isBusy() || !gait.isAtRest() || !isGlanceDone;

  perform({ act: 'wave', ms: ACTION_MS });

  return {
    standing: walker.standing,
    held: body.held,
    /** How long ago his hearts began to rise. */
    heartsMs: () => heartsMs,
    pose: (): Pose => {
      const pose = gait.carry(body.pose(), swings.at);
      const [nod, look, tilt] = pose.head;
      const [lean, twist, side] = pose.spine;
      const free = 1 - body.held().glass;
      // He looks up, where the viewer is. With a straw in his mouth he keeps his head where it is.
      return {
        ...pose,
        spine: [lean - 0.06, twist, side],
        head: [nod - 0.16 * free, look + glance.at * free, tilt],
      };
    },
    setTemper: (next: Temper) => {
      temper = next;
    },
    stroll: (spot: Spot) =>
      walk(spotNear(spot, leaves()), () =>
        perform({ act: 'rest', ms: LINGER_MS }, { act: 'rest', ms: 0, facing: open(0.6) }),
      ),
    visit: (place: GardenKind, onArrived: () => void) => {
      const { stand } = PLACE_PLOTS[place];
      walk(stand, () => {
        // A glass that he took on the way stays in his paws.
        const first = cues[0]?.act === 'water' ? 'water' : 'rest';
        perform(
          { act: first, ms: LOOK_MS, facing: () => stand.facing },
          { act: PLACE_POSES[place], ms: ACTION_MS, facing: open(0.45) },
        );
        onArrived();
      });
    },
    pick: (leaf: Spot, onPicked: () => void) =>
      walk(spotBefore(leaf, walker.standing(), leaves()), () => {
        perform(
          { act: 'reach', ms: REACH_MS, facing: () => bearing(walker.standing(), leaf) },
          { act: 'cheer', ms: ACTION_MS, facing: open(0.4), hasHearts: true },
        );
        onPicked();
      }),
    rejoice: () => {
      heartsMs = 0;
      if (arrival) perform({ act: 'good', ms: ACTION_MS / 2 });
      else perform({ act: 'cheer', ms: ACTION_MS, facing: open(0.4) });
    },
    drink: () => perform({ act: 'water', ms: ACTION_MS, facing: open(0.45) }),
    /** Answers whether he moved. Where the device `isStrained`, he only does what he was asked. */
    step: (ms: number, isStrained: boolean): boolean => {
      isGlanceDone = Math.abs(glance.at - glanceGoal()) < 0.01;
      if (isStrained && !isBusy()) return false;
      const steps = Math.ceil(ms / STEP_MS);
      for (let i = 0; i < steps; i += 1) move(ms / steps);
      return true;
    },
    /** In place of `step` without motion: he is there at once. Answers whether a pose has ended. */
    skip: (ms: number): boolean => {
      const before = cues[0];
      walker.settle();
      gait.settle();
      followCues(ms);
      if (cues[0] !== before) followCues(0);
      walker.settle();
      body.settle();
      glance.at = 0;
      heartsMs = cues[0]?.act === 'cheer' ? STILL_HEARTS_MS : Infinity;
      return cues[0] !== before;
    },
  };
};

/** The moment at which all hearts are there. */
const STILL_HEARTS_MS = 750;
