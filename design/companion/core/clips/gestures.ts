/*
 * Defines the clips for waving, stretching, yawning and waking up. Each turns t, the share of the
 * clip played, into offsets for arms, head, body and face, scaled by the rig's personality. A few
 * overlapping envelopes drive each clip, and several body parts share the same one, which keeps
 * them in time. Waking differs from the rest: it starts from the sleep pose and fades that out.
 */
import { breathWave, easeOutBack, lerp, segment } from '../motion/easing';
import { blinksAt, hump, plateau, raiseArm, rise, swings, zzzAt } from '../motion/moves';
import { animate, breathLift, face, plus } from '../motion/pose';
import { SLEEP_FACE, SLEEP_MS, sleepSink } from './rest';
import { betweenIdles, type ClipSpec, laughingFace, openMouth, raiseBothArms } from './spec';

/**
 * In degrees, at full lift. The wag swings around it by half of waveAngle, so a waveAngle of 30
 * gives about 135 to 165.
 */
export const WAVE_RAISE = 150;

export const wave: ClipSpec = {
  id: 'wave',
  title: 'Wave',
  durationMs: 2400,
  stillMs: 1056,
  ...betweenIdles(0.08, 0.86),
  prepare: animate(false, (p, m) => (t) => {
    // Up with a slight overshoot, down without. Both formulas give 1 between 0.26 and 0.66, so the
    // change at 0.5 cannot be seen.
    const lift = t < 0.5 ? easeOutBack(segment(t, 0.06, 0.26), 1.2) : 1 - rise(t, 0.66, 0.84);
    const wag = swings(3, segment(t, 0.24, 0.62)) * plateau(t, 0.2, 0.3, 0.56, 0.66);
    const cheer = plateau(t, 0.1, 0.22, 0.66, 0.8);
    return {
      armR: plus(raiseArm(m, 'right', WAVE_RAISE * lift + 0.5 * p.waveAngle * wag), {
        dy: -6 * lift,
      }),
      front: lift > 0.4 ? ['arm.right'] : [],
      armL: { rot: 4 * m.side * lift },
      head: { rot: m.side * (5 * lift + 1.2 * wag), dy: -3 * lift },
      body: { rot: 1.5 * m.side * lift },
      tail: 0.6 * swings(3, t) * cheer,
      face: face({
        eyeOpen: blinksAt(t * 2400, [1500]),
        ...openMouth(cheer, 0.42 * cheer),
        blush: 0.55 + 0.3 * cheer,
      }),
    };
  }),
};

export const stretch: ClipSpec = {
  id: 'stretch',
  title: 'Stretch',
  durationMs: 3200,
  stillMs: 1600,
  ...betweenIdles(0.06, 0.88),
  prepare: animate(false, (p, m) => (t) => {
    const reach = plateau(t, 0.12, 0.38, 0.62, 0.8);
    // The early hump makes this negative at first, so the figure dips before it grows. At full
    // reach with squash 0.1, sy is 1.05 and sx 0.965.
    const tall = p.squash * (reach - hump(t, 0.02, 0.16));
    const settle = p.squash * hump(t, 0.78, 0.92);
    const sway = swings(1, segment(t, 0.36, 0.62)) * reach;
    // The lids close by number first, and the closed mood takes over only above 0.95, when they
    // are nearly shut.
    const squint = plateau(t, 0.12, 0.24, 0.64, 0.74);
    const open = plateau(t, 0.22, 0.34, 0.54, 0.64);
    return {
      breath: reach,
      root: {
        sx: (1 - 0.35 * tall) * (1 + 0.2 * settle),
        sy: (1 + 0.5 * tall) * (1 - 0.3 * settle),
        rot: 2.5 * sway,
      },
      head: { dy: -8 * reach, rot: -2 * sway },
      ...raiseBothArms(m, p.stretchReach * reach, -10 * reach),
      legL: { rot: -6 * m.side * reach },
      legR: { rot: 6 * m.side * reach },
      tail: 0.5 * reach,
      face: face({
        eyeOpen: (1 - squint) * blinksAt(t * 3200, [2688]),
        eyeMood: squint > 0.95 ? 'closed' : 'open',
        ...openMouth(open, 0.3 * open),
        blush: 0.55 + 0.3 * reach,
      }),
    };
  }),
};

export const yawn: ClipSpec = {
  id: 'yawn',
  title: 'Yawn',
  durationMs: 2800,
  stillMs: 1008,
  ...betweenIdles(0.06, 0.88),
  prepare: animate(false, (p, m) => (t) => {
    // The mouth and the body run on separate curves: gape peaks once, while breath holds from 0.3
    // to 0.42. Below 0.2 the eyes go back to normal but the mouth keeps its yawning shape until
    // almost closed, so it does not snap into a smile while open.
    const gape = hump(t, 0.1, 0.6);
    const breath = plateau(t, 0.1, 0.3, 0.42, 0.62);
    const droop = plateau(t, 0.04, 0.12, 0.6, 0.72);
    return {
      breath,
      root: { sx: 1 - 0.18 * p.squash * breath, sy: 1 + 0.25 * p.squash * breath },
      head: { dy: -6 * breath, rot: -3 * m.side * breath },
      ...raiseBothArms(m, 0.35 * p.armLift * breath, -6 * breath),
      face:
        gape > 0.2
          ? face({ eyeMood: 'happy', mouth: 'yawn', mouthOpen: gape, blush: 0.6 })
          : face({
              eyeOpen: (1 - 0.3 * droop) * blinksAt(t * 2800, [2072, 2352]),
              mouth: gape > 0.001 ? 'yawn' : 'smile',
              mouthOpen: gape,
              blush: 0.55 + 0.15 * plateau(t, 0.6, 0.66, 0.74, 0.84),
            }),
    };
  }),
};

export const wakeUp: ClipSpec = {
  id: 'wake_up',
  title: 'Wake up',
  durationMs: 2600,
  stillMs: 1508,
  ...betweenIdles(0.18, 0.86),
  from: 'sleep',
  prepare: animate(false, (p, m) => (t) => {
    // Elapsed time measured in sleep clips, so breathing and zzz keep their sleeping pace whatever
    // the length of this clip.
    const phase = (t * 2600) / SLEEP_MS;
    // Weighs everything that belongs to sleep: sink, tilt, flattened body, ears. It is 1 until
    // 0.08, so the clip begins in the full sleeping posture, and 0 from 0.4 on.
    const asleep = 1 - rise(t, 0.08, 0.4);
    const breath = breathWave(phase) * asleep;
    const lift = breathLift(p, m) * breath;
    const joy = plateau(t, 0.38, 0.5, 0.64, 0.78);
    const { armL, armR } = raiseBothArms(m, 0.6 * p.stretchReach * joy, -lift);
    return {
      root: { sx: 1 - 0.3 * p.squash * joy, sy: 1 + 0.4 * p.squash * joy },
      body: { sx: 1 + 0.024 * asleep, sy: 1 - 0.03 * asleep + 1.4 * p.breathDepth * breath },
      head: { dy: sleepSink(p, m) * asleep - 1.4 * lift - 6 * joy, rot: p.napTilt * asleep },
      armL: plus(armL, { rot: 4 * asleep }),
      armR: plus(armR, { rot: -4 * asleep }),
      ears: 4 * asleep,
      zzz: zzzAt(phase, 1 - segment(t, 0, 0.3)),
      face: joy > 0.25 ? laughingFace(0.35 * joy, 0.6) : wakingFace(t),
    };
  }),
};

/**
 * Also used after the laugh, once joy has dropped to 0.25. The eyes open from 0 at 0.18, exactly
 * where the sleeping face ends, and the blink at 780 ms (t 0.3) interrupts the opening. Its 2600
 * repeats the duration of wakeUp.
 */
const wakingFace = (t: number) => {
  if (t < 0.18) return SLEEP_FACE;
  const awake = rise(t, 0.2, 0.5);
  return face({
    eyeOpen: rise(t, 0.18, 0.34) * blinksAt(t * 2600, [780, 2132, 2412]),
    lookY: 0.35 * (1 - awake),
    blush: lerp(0.45, 0.55, awake),
  });
};
