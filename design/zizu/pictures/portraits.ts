/** Single pictures of Zizu: the welcome, his head, his faces for the moods. */

import { shown, shownShape } from '../figure/sites';
import type { Face, Pose } from '../poses';
import * as poses from '../poses';
import type { Picture } from '../studio/picture';

/** Faces the viewer with belly, arms and thighs in plain sight, since areas to touch are laid over them. */
export const welcome: Picture = {
  file: 'zizu/zizu-welcome',
  width: 592,
  height: 960,
  view: { target: [0, 0.8, 0], span: 1.9, ground: 0.5 },
  at: () => ({ zizu: { pose: poses.welcome, round: 0.5 } }),
};

/** Faces the viewer with belly, upper arms and thighs in plain sight, since areas to touch are laid over them. */
export const sites: Picture = {
  file: 'zizu/zizu-sites',
  width: 592,
  height: 960,
  view: { target: [0, 0.955, 0], span: 2.13, ground: 0.5 },
  at: () => ({ zizu: { pose: shown, ...shownShape } }),
};

export const head: Picture = {
  file: 'zizu/zizu-head',
  width: 512,
  height: 512,
  view: { target: [0, 1.05, 0], span: 1.2, ground: 0 },
  at: () => ({ zizu: { pose: poses.stand, only: 'head' } }),
};

/** The same glad Zizu from slim to round. */
export const shape: Picture = {
  file: 'zizu/shape/zizu-shape',
  width: 256,
  height: 256,
  view: { target: [0, 0.8, 0], span: 1.9, ground: 0.6 },
  sheet: { frames: 61, columns: 8 },
  at: (t) => ({ zizu: { pose: poses.stand, round: t } }),
};

const face = (name: string, pose: Pose, look: Partial<Face> = {}): Picture => ({
  file: `zizu/face/zizu-face-${name}`,
  width: 288,
  height: 288,
  view: { target: [0, 1.16, 0], span: 1.2, ground: 0 },
  at: () => ({
    zizu: {
      pose: {
        ...poses.stand,
        turn: -0.08,
        ears: pose.ears,
        folds: pose.folds,
        face: { ...pose.face, ...look },
      },
      only: 'face',
    },
  }),
});

export const joy = face('joy', poses.great, { lids: 0, joy: 1 });
export const smile = face('smile', poses.good, { lids: 0.95, mouth: 'grin' });
export const content = face('content', poses.okay);
export const calm = face('calm', poses.tired, { lids: 0, mouth: 'flat' });
export const sad = face('sad', poses.sad, { gaze: [0, -0.3] });
export const nauseous = face('nauseous', poses.nauseous);
export const worried = face('worried', poses.anxious, { gaze: [0.3, 0.1] });
