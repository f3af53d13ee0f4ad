import { buildBody } from '@design/zizu/figure/body';
import { weave } from '@design/zizu/figure/rig';
import { distancesAt, shown, shownShape, siteAt } from '@design/zizu/figure/sites';
import { buildSkeleton, builds } from '@design/zizu/figure/skeleton';
import { sites } from '@design/zizu/pictures/portraits';
import { cameraOf } from '@design/zizu/studio/stage';
import { Vector3 } from 'three';
import { expect, it, test } from 'vitest';
import {
  ABDOMEN_SHAPE,
  ART,
  ART_SCALE,
  LIMB_SHAPES,
  LIMB_SITES,
  NAVEL,
  type Shape,
} from './shapes';

const TOUCH = 44;
/** The skin of a limb shines out beyond what is drawn flat on it. */
const SLACK = 6;

type Point = { x: number; y: number };

/** From the middle of a shape, along its own sides. */
const within = ({ x, y, turn }: Shape, point: Point): Point => {
  const angle = (-turn * Math.PI) / 180;
  const [dx, dy] = [point.x - x, point.y - y];
  return {
    x: dx * Math.cos(angle) - dy * Math.sin(angle),
    y: dx * Math.sin(angle) + dy * Math.cos(angle),
  };
};

/** The skin of the figure in the picture, point by point. */
const skin = (() => {
  const bones = buildSkeleton(shown, shownShape.round, builds[shownShape.limbs]);
  const body = buildBody(bones, shownShape.round, builds[shownShape.limbs]);
  const points = weave(body, 0.025).getAttribute('position');
  const camera = cameraOf(sites.view, ART.width / ART.height);
  camera.updateMatrixWorld();
  return Array.from({ length: points.count }, (_, i) => {
    const at = new Vector3().fromBufferAttribute(points, i);
    const site = siteAt(at.x, at.y, at.z);
    const { abdomen, arm, thigh } = distancesAt(at.x, at.y, at.z);
    const isInside = Math.min(abdomen, arm, thigh) < 0;
    at.project(camera);
    return {
      site: isInside ? site : null,
      x: ((at.x + 1) / 2) * ART.width,
      y: ((1 - at.y) / 2) * ART.height,
    };
  });
})();

const { x, y, w, h } = ABDOMEN_SHAPE;
const half = { y, w: w / 2, h, turn: 0 };
const SHAPES = [
  ['abdomen_right', { ...half, x: x - w / 4 }],
  ['abdomen_left', { ...half, x: x + w / 4 }],
  ...LIMB_SITES.map((site) => [site, LIMB_SHAPES[site]] as const),
] as const;

test.each(SHAPES)('%s lies on the picture where it is on the figure', (site, shape) => {
  const area = skin.filter((point) => point.site === site);
  expect(area.length).toBeGreaterThan(20);
  for (const point of area) {
    const { x: across, y: down } = within(shape, point);
    expect(Math.abs(across)).toBeLessThan(shape.w / 2 + SLACK);
    expect(Math.abs(down)).toBeLessThan(shape.h / 2 + SLACK);
  }
});

test.each(SHAPES)('%s can be hit with a finger', (_, shape) => {
  expect(Math.min(shape.w, shape.h) * ART_SCALE).toBeGreaterThanOrEqual(TOUCH);
});

it('keeps the ring round the navel where the figure has it', () => {
  const ring = skin.filter((point) => point.site === 'navel');
  const reach = ring.map((point) => Math.hypot(point.x - NAVEL.x, point.y - NAVEL.y));
  expect(Math.max(...reach)).toBeLessThan(NAVEL.clear + 2);
  expect(Math.max(...reach)).toBeGreaterThan(NAVEL.clear - 6);
});
