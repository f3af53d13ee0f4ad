import { expect, it } from 'vitest';
import { figurePath } from './figure';

it.each(['front', 'side'] as const)('the %s guide is one line from head to foot', (view) => {
  const path = figurePath(view);
  expect(path.filter(([letter]) => letter === 'M')).toHaveLength(1);
  const ys = path.flatMap((command) => command[2] ?? []);
  expect(Math.max(...ys) - Math.min(...ys)).toBeGreaterThan(510);
});
