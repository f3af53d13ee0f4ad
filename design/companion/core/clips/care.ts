/*
 * Defines the clips for drinking, eating, medicine, celebrating, resting and changing clothes.
 * Each clip's prepare gets the rig's personality and metrics and yields a function from t, the
 * share of the clip played from 0 to 1, to a set of offsets for that frame. Frames depend on t
 * alone, so any moment can be drawn without the ones before it. The windows within a clip are
 * tuned to one another, so moving one usually means moving its neighbours.
 */
import type { PropPlacement } from '../display-list';
import { breathWave, easeOutBack, lerp, segment } from '../motion/easing';
import {
  blinksAt,
  hop,
  hump,
  plateau,
  reach,
  rise,
  rotateAbout,
  scaleT,
  sparkleBurst,
  swings,
} from '../motion/moves';
import { animate, breathLift, face, plus } from '../motion/pose';
import type { RigMetrics } from '../rigs/metrics';
import { sleepSink } from './rest';
import {
  betweenIdles,
  type ClipSpec,
  joyfulFace,
  laughingFace,
  openMouth,
  raiseBothArms,
  spreadArms,
} from './spec';

/** The third time that the spinning figure is seen edge-on, hidden in the puff. */
export const OUTFIT_SWAP_AT = 0.12 + (0.62 * Math.acos(-0.25)) / Math.PI;

/**
 * The times in milliseconds and the shares of t describe one clock: the still at 1288 of 2800 is t
 * 0.46, with the cup held at the mouth. The 2800 in the blink call has to change together with
 * durationMs.
 */
export const sip: ClipSpec = {
  id: 'sip',
  title: 'Sip water',
  durationMs: 2800,
  stillMs: 1288,
  ...betweenIdles(0.06, 0.88),
  prepare: animate(false, (_, m) => {
    // The reach to the mouth depends only on the rig, so it is worked out once here and merely
    // scaled in each frame.
    const { side: s, propScale: k } = m;
    const drinking = reach(m.shoulder.right, m.hold.right, {
      x: m.mouth.x - 2 * s * k,
      y: m.mouth.y + 42 * k,
    });
    return (t) => {
      const raise = plateau(t, 0.12, 0.32, 0.6, 0.78);
      // Two swallows between 0.34 and 0.58, while the cup is fully raised. Arm, head and cup all
      // use this value, which keeps them together.
      const swallow = breathWave(2 * segment(t, 0.34, 0.58));
      const smile = plateau(t, 0.62, 0.68, 0.76, 0.84);
      return {
        armR: plus(scaleT(drinking, raise), { dy: -3 * swallow * raise }),
        front: raise > 0.4 ? ['arm.right'] : [],
        head: { rot: -3 * s * raise, dy: 2 * swallow * raise },
        props: untilGone(rise(t, 0.74, 0.86), {
          kind: 'cup',
          anchor: 'hold.right',
          dx: -4 * s * k * raise,
          dy: -30 * k,
          rot: -s * (24 + 8 * swallow) * raise,
          scale: 1.15 * k * easeOutBack(segment(t, 0.03, 0.15), 1.6),
          alpha: segment(t, 0.03, 0.07),
          glint: 0,
        }),
        face:
          t >= 0.3 && t < 0.62
            ? face({ eyeMood: 'happy', blush: 0.75 })
            : face({
                eyeOpen: blinksAt(t * 2800, [2408]),
                ...openMouth(smile, 0.35 * smile),
                blush: mealBlush(t),
              }),
      };
    };
  }),
};

/**
 * Two munches make up the clip; the still, at t 0.36, is the middle of the first.
 */
export const eat: ClipSpec = {
  id: 'eat',
  title: 'Eat (munch)',
  durationMs: 3000,
  stillMs: 1080,
  ...betweenIdles(0.06, 0.88),
  prepare: animate(false, (_, m) => (t) => {
    // Both arms turn by the same amount in opposite directions, which brings the hands together
    // around the bowl.
    const hold = plateau(t, 0.04, 0.2, 0.72, 0.86);
    const turn = -22 * m.side * hold;
    // Where the hands end up after the turn. The bowl hangs on the left one, so half the distance
    // between them centres it: with hands at x 100 and 180, dx is 40.
    const left = rotateAbout(m.hold.left, m.shoulder.left, turn);
    const right = rotateAbout(m.hold.right, m.shoulder.right, -turn);
    // The two windows do not overlap, so their sum is one munch at a time, and their difference
    // tips the head first one way and then the other.
    const [first, second] = [hump(t, 0.28, 0.44), hump(t, 0.48, 0.64)];
    const chew = first + second;
    return {
      root: { sx: 1 + 0.015 * chew, sy: 1 - 0.02 * chew },
      head: { dy: 9 * chew, rot: 2 * (first - second) },
      ...spreadArms(turn, -8 * hold),
      tail: 0.5 * swings(4, t) * plateau(t, 0.2, 0.3, 0.7, 0.8),
      props: untilGone(rise(t, 0.74, 0.86), {
        kind: 'bowl',
        anchor: 'hold.left',
        dx: (right.x - left.x) / 2,
        dy: -10 * m.propScale,
        rot: 0,
        scale: m.propScale * easeOutBack(segment(t, 0.04, 0.16), 1.4),
        alpha: segment(t, 0.04, 0.08),
        glint: 0,
      }),
      face:
        t >= 0.24 && t < 0.72
          ? laughingFace(0.5 * chew, 0.75)
          : face({ eyeOpen: blinksAt(t * 3000, [2580]), blush: mealBlush(t) }),
    };
  }),
};

/**
 * The pill is shown beside the lower face and vanishes there; the hand does not carry it to the
 * mouth.
 */
export const takeMedicine: ClipSpec = {
  id: 'take_medicine',
  title: 'Take medicine',
  durationMs: 3000,
  stillMs: 1080,
  ...betweenIdles(0.06, 0.88),
  prepare: animate(false, (_, m) => {
    const { side: s, propScale: k } = m;
    const showing = reach(m.shoulder.right, m.hold.right, {
      x: m.mouth.x + 24 * s * k,
      y: lerp(m.mouth.y, m.neck.y, 0.85),
    });
    return (t) => {
      const show = plateau(t, 0.1, 0.28, 0.7, 0.84);
      // One value shrinks the pill and, through watch, lets go of the gaze, so the eyes do not
      // keep following something that is gone.
      const gone = rise(t, 0.56, 0.64);
      const watch = show * (1 - gone);
      const joy = plateau(t, 0.56, 0.62, 0.76, 0.84);
      return {
        armR: scaleT(showing, show),
        front: show > 0.4 ? ['arm.right'] : [],
        head: { dy: 8 * hump(t, 0.58, 0.74), rot: 2 * s * watch },
        props: untilGone(gone, {
          kind: 'pill',
          anchor: 'hold.right',
          dx: -4 * s * k,
          dy: -20 * k,
          rot: -25 * s,
          scale: 1.6 * k * easeOutBack(segment(t, 0.04, 0.16), 1.8),
          alpha: segment(t, 0.04, 0.08),
          glint: Math.max(hump(t, 0.3, 0.42), hump(t, 0.42, 0.54), hump(t, 0.52, 0.64)),
        }),
        sparkles: sparkleBurst(t, Math.min(2, m.sparkleCount), 0.58, 0.04, 0.26),
        face:
          joy > 0.3
            ? laughingFace(0.45 * joy, 0.8)
            : face({
                eyeOpen: blinksAt(t * 3000, [2640]),
                lookX: 0.3 * s * watch,
                lookY: 0.35 * watch,
                ...openMouth(joy, 0.45 * joy),
                blush: 0.55 + 0.2 * show,
              }),
      };
    };
  }),
};

/**
 * Two hops, each with a crouch before it, and a softer crouch after the last landing.
 */
export const celebrate: ClipSpec = {
  id: 'celebrate',
  title: 'Celebrate',
  durationMs: 2600,
  stillMs: 702,
  ...betweenIdles(0.04, 0.88),
  prepare: animate(false, (p, m) => (t) => {
    // The hops are over at 0.38 and start again at 0.46, so the sum never stacks two heights.
    const air = hop(t, 0.14, 0.38) + hop(t, 0.46, 0.7);
    const lift = 0.8 * p.bounceHeight * air;
    const crouch = hump(t, 0.02, 0.15) + hump(t, 0.36, 0.48) + 0.8 * hump(t, 0.68, 0.82);
    // Crouching lowers sy and the take-off raises it; sx then moves the other way by 0.7 of the
    // change. With squash 0.1 and a full crouch, sy is 0.9 and sx 1.07.
    const sy = 1 - p.squash * crouch + 0.8 * p.squash * (hump(t, 0.12, 0.24) + hump(t, 0.44, 0.56));
    const up = plateau(t, 0.08, 0.2, 0.72, 0.86);
    const cheer = plateau(t, 0.04, 0.1, 0.8, 0.88);
    return {
      root: { dy: -lift, sx: 1 + 0.7 * (1 - sy), sy },
      shadow: 1 - (0.45 * lift) / Math.max(1, p.bounceHeight),
      ...raiseBothArms(m, (0.85 * p.stretchReach + 8 * swings(6, t)) * up),
      legL: { dy: -8 * air, rot: 10 * m.side * air },
      legR: { dy: -8 * air, rot: -10 * m.side * air },
      head: { rot: 3 * swings(2, t) * up },
      tail: swings(5, t) * up,
      face: joyfulFace(cheer, 0.8 * cheer, 0.55 + 0.35 * cheer),
      sparkles: sparkleBurst(t, m.sparkleCount, 0.2, 0.07, 0.4),
      props: confettiAt(m, t),
    };
  }),
};

/**
 * A loop has to end where it began, so breath, sway and tail run through whole cycles: two breaths
 * and one swing per 4800 ms.
 */
export const cozy: ClipSpec = {
  id: 'cozy',
  title: 'Cozy',
  durationMs: 4800,
  loop: true,
  stillMs: 0,
  prepare: animate(true, (p, m) => (t) => {
    const breath = breathWave(2 * t);
    const lift = breathLift(p, m) * breath;
    return {
      root: { sx: 1.035, sy: 0.955 },
      body: { sx: 1 - 0.3 * p.breathDepth * breath, sy: 1 + 1.3 * p.breathDepth * breath },
      head: { dy: sleepSink(p, m) - 1.2 * lift, rot: 3 * m.side + 0.8 * swings(1, t) },
      ...spreadArms(-16 * m.side, -0.6 * lift),
      ears: 6 + 1.5 * breath,
      tail: 0.45 * swings(1, t),
      face: face({ eyeOpen: 0.6 - 0.06 * breath, lookY: 0.45, blush: 0.75 }),
      shadow: 1.03,
    };
  }),
};

/**
 * The change of clothes is hidden by a spin and a puff of smoke; the still at t 0.8 shows the
 * result.
 */
export const outfitSwap: ClipSpec = {
  id: 'outfit_swap',
  title: 'Outfit swap',
  durationMs: 2200,
  stillMs: 1760,
  swapAtMs: 2200 * OUTFIT_SWAP_AT,
  ...betweenIdles(0.04, 0.9),
  prepare: animate(false, (p, m) => (t) => {
    const crouch = p.squash * hump(t, 0.02, 0.14);
    const lift = hump(t, 0.12, 0.74);
    const showOff = plateau(t, 0.72, 0.78, 0.84, 0.92);
    const joy = plateau(t, 0.06, 0.12, 0.84, 0.92);
    // The puff is at full strength from 0.24 to 0.62, which covers the swap at about 0.48.
    const alpha = segment(t, 0.16, 0.24) * (1 - rise(t, 0.62, 0.72));
    const scale = easeOutBack(segment(t, 0.16, 0.3), 1.5) * (1 + 0.08 * rise(t, 0.3, 0.72));
    // The cosine of two full turns narrows the figure to nothing and mirrors it, ending at 1,
    // facing front. At the swap the eased rise is 0.625, the angle 2.5π and the width zero.
    // OUTFIT_SWAP_AT is derived from the window 0.12 to 0.74, so the two must change together.
    return {
      root: {
        dy: -0.35 * p.bounceHeight * lift,
        sx: Math.cos(4 * Math.PI * rise(t, 0.12, 0.74)) * (1 + 0.4 * crouch),
        sy: 1 - 0.6 * crouch,
      },
      ...raiseBothArms(m, 0.7 * p.armLift * showOff + 20 * lift),
      tail: swings(3, t) * showOff,
      face: joyfulFace(joy, 0.5 * joy, 0.55 + 0.3 * joy),
      puff: alpha > 0 ? { scale, alpha } : null,
      sparkles: sparkleBurst(t, m.sparkleCount, 0.64, 0.025, 0.2),
    };
  }),
};

/**
 * Holds 0.75 from 0.3 to 0.8, the same blush as the drinking and munching faces, so the cheeks do
 * not jump when those end.
 */
const mealBlush = (t: number) => 0.55 + 0.2 * plateau(t, 0.2, 0.3, 0.8, 0.9);

/** The prop shrinks and fades as `gone` goes to 1. */
const untilGone = (gone: number, prop: PropPlacement): PropPlacement[] =>
  gone < 1 ? [{ ...prop, scale: prop.scale * (1 - gone), alpha: prop.alpha * (1 - gone) }] : [];

/**
 * Another count must keep clear of the factors 5 and 7: 20 would leave four different starts, 21
 * only three columns.
 */
const PIECES = 22;

// 5 and 7 share no factor with 22, so every piece has its own start and its own column.
const confettiAt = ({ viewBox, ground }: RigMetrics, t: number): PropPlacement[] => {
  const margin = 0.07 * viewBox.size;
  const columnWidth = (viewBox.size - 2 * margin) / PIECES;
  return Array.from({ length: PIECES }).flatMap((_, i): PropPlacement[] => {
    // Starts spread from 0.14 to about 0.46, and each fall lasts 0.34, so the last piece is gone
    // by about 0.80, before the clip returns to idle.
    const start = 0.14 + (0.34 * ((5 * i) % PIECES)) / PIECES;
    const u = segment(t, start, start + 0.34);
    if (t < start || u >= 1) return [];
    const column = viewBox.x + margin + (((7 * i) % PIECES) + 0.5) * columnWidth;
    // The fall speeds up: halfway through its time a piece has covered about 34 percent of the
    // way. It ends a tenth of the view above the ground.
    const y = lerp(viewBox.y + margin, ground.y - 0.1 * viewBox.size, 0.35 * u + 0.65 * u * u);
    return [
      {
        kind: 'confetti',
        anchor: 'stage',
        dx: column + 0.4 * margin * swings(1, 1.2 * u + i / PIECES) - ground.x,
        dy: y - ground.y,
        rot: (i % 2 === 0 ? 300 : -300) * u + 40 * i,
        scale: (1.8 * viewBox.size) / 544,
        alpha: Math.min(segment(u, 0, 0.08), 1 - segment(u, 0.7, 1)),
        glint: 0,
      },
    ];
  });
};
