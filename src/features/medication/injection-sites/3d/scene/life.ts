import { type Face, type Pose, shown } from '@design/zizu';
import { alive } from '@design/zizu/alive';
import { shorterWay } from '@/ui/scene3d/page';

const LOOP_MS = 6000;
const LIFE = { breaths: 2, tail: 0.09, swings: 2, blinks: [] };

/** When he blinks in each loop: half shut, shut, half shut. */
const BLINKS_MS = [1200, 4440, 4800];
const BLINK_MS = 180;

const open = shown.face;
const half: Face = { ...open, lids: open.lids * 0.45 };
const shut: Face = { ...open, lids: 0, joy: 0.4 };
const glad: Face = { ...open, lids: 0, joy: 1 };

/** Each takes a moment to model. */
export const FACES: readonly Face[] = [half, shut, glad];

export type Mood = { readonly isStill: boolean; readonly isGlad: boolean };

/** He breathes and blinks, unless he has to be still. His eyes stay with the viewer. */
export const poseAt = (timeMs: number, turn: number, { isStill, isGlad }: Mood): Pose => {
  const time = timeMs % LOOP_MS;
  const pose = isStill ? shown : alive(shown, time / LOOP_MS, LIFE);
  const [nod, look, side] = pose.head;
  const face = isStill ? open : faceAt(time);
  return {
    ...pose,
    head: [nod, look + lookBack(turn), side],
    face: isGlad ? glad : face,
  };
};

/** Turned away too far, he looks ahead again instead of wringing his neck. */
const lookBack = (turn: number): number => {
  const away = shorterWay(turn);
  const will = Math.min(1, Math.max(0, (2.8 - Math.abs(away)) / 0.8));
  return -Math.sign(away) * Math.min(0.85, Math.abs(away) * 0.5) * will;
};

const faceAt = (time: number): Face => {
  const since = BLINKS_MS.map((start) => time - start).find((ms) => ms >= 0 && ms < BLINK_MS);
  if (since === undefined) return open;
  return since > BLINK_MS / 4 && since < (BLINK_MS * 3) / 4 ? shut : half;
};
