import { type Face, type Pose, shown } from '@design/zizu';
import { alive } from '@design/zizu/alive';
import { pull, spring } from './spring';

const LOOP_MS = 6000;
const LIFE = { breaths: 2, tail: 0.09, swings: 2, blinks: [] };

/** When he blinks in each loop, and how long it takes: half shut, shut, half shut. */
const BLINKS = [0.2, 0.74, 0.8];
const BLINK_MS = 180;

const { face } = shown;
const half: Face = { ...face, lids: face.lids * 0.45 };
const shut: Face = { ...face, lids: 0, joy: 0.4 };

/** Each takes a moment to model. */
export const FACES: readonly Face[] = [half, shut];

/** Keeps the figure breathing, and its eyes on the viewer as long as its neck allows. */
export const createLife = () => {
  const gaze = spring(0);
  let time = 0;

  return (elapsedMs: number, turn: number): Pose => {
    time += elapsedMs;
    const isStill = elapsedMs === 0;
    if (isStill) gaze.at = gazeFor(turn);
    else pull(gaze, gazeFor(turn), elapsedMs, 0.008);
    const pose = isStill ? shown : alive(shown, (time / LOOP_MS) % 1, LIFE);
    const [nod, look, side] = pose.head;
    return {
      ...pose,
      head: [nod, look + gaze.at, side],
      face: isStill ? face : faceAt(time % LOOP_MS),
    };
  };
};

/** Turned away too far, he looks ahead again instead of wringing his neck. */
const gazeFor = (turn: number): number => {
  const whole = 2 * Math.PI;
  const away = turn - whole * Math.round(turn / whole);
  const reach = Math.min(1, Math.max(0, (2.6 - Math.abs(away)) / 0.6));
  return -Math.sign(away) * Math.min(0.85, Math.abs(away) * 0.5) * reach;
};

const faceAt = (time: number): Face => {
  const since = BLINKS.map((part) => time - part * LOOP_MS).find((ms) => ms >= 0 && ms < BLINK_MS);
  if (since === undefined) return face;
  return since > BLINK_MS / 4 && since < (BLINK_MS * 3) / 4 ? shut : half;
};
