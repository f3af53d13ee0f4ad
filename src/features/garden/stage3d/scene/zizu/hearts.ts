import { smooth } from '@design/zizu/form/sdf';
import { Group } from 'three';
import { thingOf } from './figure';

const RISE_MS = 1300;

/** Where each starts beside his head, how much later, and how large it gets. */
const HEARTS = [
  { aside: -0.3, laterMs: 0, size: 0.8 },
  { aside: 0.32, laterMs: 200, size: 0.95 },
  { aside: -0.02, laterMs: 420, size: 0.7 },
];

/** They rise from his head and face the viewer. */
export const createHearts = () => {
  const hearts = HEARTS.map((heart) => ({ ...heart, thing: thingOf('heart') }));
  const root = new Group().add(...hearts.map(({ thing }) => thing));
  const show = (ms: number) => {
    for (const { thing, aside, laterMs, size } of hearts) {
      const way = (ms - laterMs) / RISE_MS;
      const from = 1.2 - 0.7 * Math.abs(aside);
      thing.visible = way > 0 && way < 1;
      if (!thing.visible) continue;
      thing.position.set(aside * (1 + 0.5 * way), from + 0.5 * way, 0.1);
      thing.rotation.z = -aside + 0.25 * Math.sin(7 * way + aside * 9);
      thing.scale.setScalar(size * smooth(0, 0.16, way) * smooth(1, 0.72, way));
    }
  };
  return { root, show };
};
