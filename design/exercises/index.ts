/** The pictures of the exercises and the covers of the programs, by their files under `assets/`. */
import { CORE } from './moves/core';
import { LEGS } from './moves/legs';
import { PULL } from './moves/pull';
import { PUSH } from './moves/push';
import { STRETCHES } from './moves/stretches';
import { WARM_UPS } from './moves/warm-ups';
import { pictureSvg, posesOf } from './picture';
import type { Drawing } from './places';

/**
 * Ids must be unique across the groups: on a clash the later spread wins silently. The id also
 * becomes part of the file name.
 */
export const DRAWINGS: Record<string, Drawing> = {
  ...LEGS,
  ...PUSH,
  ...PULL,
  ...CORE,
  ...WARM_UPS,
  ...STRETCHES,
};

/**
 * Program, exercise, pose, then the colours of ground, mat and shadow. A repeated exercise has the
 * poses start and peak, a held one has main.
 */
const COVERS = [
  ['first-steps-30', 'march-in-place', 'start', '#E0F5E9', '#BFE8D1', '#A2D6B9'],
  ['gentle-stretch-14', 'butterfly-stretch', 'main', '#EEE9FB', '#DAD1F4', '#C4B8EA'],
  ['legs-glutes-21', 'bodyweight-squat', 'peak', '#FFEBDF', '#FFD5BD', '#F4BE9F'],
  ['core-30', 'boat-hold', 'main', '#E2ECFB', '#C6D9F5', '#ACC5EA'],
] as const;

export const exercisePictures: { file: string; svg: () => string }[] = [
  ...Object.entries(DRAWINGS).flatMap(([id, drawing]) =>
    Object.keys(posesOf(drawing)).map((pose) => ({
      file: `exercises/${id}-${pose}`,
      svg: () => pictureSvg(drawing, pose),
    })),
  ),
  ...COVERS.map(([program, id, pose, ground, mat, shadow]) => {
    // Read while the module loads, so an id that DRAWINGS lacks fails on import and not when svg
    // is called.
    const drawing = DRAWINGS[id]!;
    // Only the view and one pose go on, and the pose is renamed because pictureSvg is asked for
    // main below.
    const alone = { view: drawing.view, main: posesOf(drawing)[pose]! };
    return {
      file: `programs/${program}`,
      svg: () => pictureSvg(alone, 'main', { ground, mat, shadow, margin: 0.1 }),
    };
  }),
];
