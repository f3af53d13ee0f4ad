/** The frame that all brand icons share. */
import type { Object3D } from 'three';
import { put, together } from '../../zizu/form/solids';
import type { Vec3 } from '../../zizu/poses';
import type { Moment, Picture } from '../../zizu/studio/picture';

const SIZE = 288;

/** Icons float in the middle of the studio's light. */
export const CENTRE: Vec3 = [0, 0.9, 0];

export const shot = (name: string): Omit<Picture, 'at'> => ({
  file: `icons3d/${name}`,
  width: SIZE,
  height: SIZE,
  view: { target: CENTRE, span: 1.16, ground: 0 },
});

/** One thing that fills a box of about one unit. */
export const icon = (name: string, build: () => Object3D): Picture => ({
  ...shot(name),
  at: () => ({ things: [put(together(build()), CENTRE)] }),
});

export const moving = (
  name: string,
  ms: number,
  at: (t: number) => Object3D | Moment,
): Picture => ({
  ...shot(name),
  loop: { file: `icons3d/motion/${name}`, ms, width: 168, height: 168, limit: 120_000 },
  at: (t) => {
    const made = at(t);
    return 'isObject3D' in made ? { things: [put(together(made), CENTRE)] } : made;
  },
});
