/** Runs inside the browser: sets the stage for one moment of a picture and hands back its pixels. */
import { Group, Mesh } from 'three';
import { shaded, Zizu } from '../../design/zizu/figure/zizu';
import type { Actor, Moment, Picture } from '../../design/zizu/studio/picture';
import { Stage } from '../../design/zizu/studio/stage';

export interface Shot {
  /** moment of the picture, 0 to 1 */
  time: number;
  width: number;
  height: number;
  samples: number;
}

const ROUND = 0.4;
/** Edge length of the mesh grid in pixels, and its limits: finer can't be seen, coarser can. */
const CELL_PX = 6;
const FINEST = 0.014;
const COARSEST = 0.031;

let stage: Stage | undefined;

/** Returns the pixels as base64: straight-alpha RGBA, bottom row first. */
export function perform(picture: Picture, { time, ...size }: Shot): string {
  stage ??= new Stage();
  const cell = (CELL_PX * picture.view.span) / size.height;
  const set = build(picture.at(time), Math.min(COARSEST, Math.max(FINEST, cell)));
  const bytes = stage.shoot(set, { ...picture.view, ...size });
  set.traverse((o) => {
    if (o instanceof Mesh) o.geometry.dispose();
    if (o instanceof Zizu) o.dispose();
  });

  let text = '';
  for (let i = 0; i < bytes.length; i += 0x8000)
    text += String.fromCharCode(...bytes.subarray(i, i + 0x8000));
  return btoa(text);
}

function build({ zizu = [], things = [] }: Moment, cell: number): Group {
  const set = new Group();
  if (things.length) set.add(...things);
  set.traverse(shaded);
  for (const actor of [zizu].flat()) set.add(stand(actor, cell));
  return set;
}

function stand({ pose, at = [0, 0, 0], size = 1, only, ...shape }: Actor, cell: number): Group {
  const zizu = new Zizu(pose, { ...shape, round: shape.round ?? ROUND, cell });
  if (only) zizu.showOnly(only);
  const place = new Group();
  place.position.set(...at);
  place.scale.setScalar(size);
  return place.add(zizu);
}
