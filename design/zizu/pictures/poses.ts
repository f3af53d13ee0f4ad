/** The eighteen pose pictures. Thirteen of them move. */
import { alive } from '../alive';
import * as motions from '../motions';
import type { Pose } from '../poses';
import * as poses from '../poses';
import type { Picture } from '../studio/picture';

const shot = (name: string) => ({
  file: `zizu/zizu-${name}`,
  width: 600,
  height: 800,
  view: { target: [0, 0.95, 0] as poses.Vec3, span: 2.2, ground: 0.62 },
});
const still = (name: string, pose: Pose): Picture => ({
  ...shot(name),
  at: () => ({ zizu: { pose } }),
});

const moving = (name: string, ms: number, at: (t: number) => Pose, moment = 0): Picture => ({
  ...shot(name),
  still: moment,
  loop: { file: `zizu/anim/zizu-${name}`, ms, width: 330, height: 440, limit: 245_000 },
  at: (t) => ({ zizu: { pose: at(t) } }),
});

export const note = still('note', poses.note);
export const walk = still('walk', poses.walk);
export const sit = still('sit', poses.sit);
export const checklist = still('checklist', poses.checklist);
export const point = still('point', poses.point);

export const wave = moving('wave', 2000, motions.wave.at);
export const water = moving('water', 2400, (t) =>
  alive(poses.water, t, { breaths: 2, blinks: [] }),
);
export const food = moving('food', 2400, (t) => alive(poses.food, t, { breaths: 2 }));
export const calm = moving('calm', 3600, (t) => alive(poses.calm, t, { blinks: [] }));
export const journal = moving('journal', 2400, (t) => alive(poses.journal, t));
export const cheer = moving('cheer', 1200, (t) => alive(poses.cheer, t, { blinks: [] }));
export const great = moving('great', 2400, (t) => alive(poses.great, t));
export const good = moving('good', 2400, (t) => alive(poses.good, t, { blinks: [] }));
export const okay = moving('okay', 3000, (t) => alive(poses.okay, t));
export const tired = moving('tired', 3600, (t) => alive(poses.tired, t, { blinks: [] }));
export const sad = moving('sad', 3600, (t) => alive(poses.sad, t));
export const nauseous = moving('nauseous', 3000, (t) => alive(poses.nauseous, t));
export const anxious = moving('anxious', 2400, (t) => alive(poses.anxious, t));
