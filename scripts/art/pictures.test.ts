import { Matrix4, type Object3D } from 'three';
import { describe, expect, test } from 'vitest';
import type { Moment } from '../../design/zizu/studio/picture';
import { pictures } from './pictures';

/** All numbers that say where things are and how Zizu stands. */
function numbers({ zizu = [], things = [] }: Moment): number[] {
  const found: number[] = [];
  const collect = (value: unknown) => {
    if (typeof value === 'number') found.push(value);
    else if (value && typeof value === 'object') Object.values(value).forEach(collect);
  };
  collect([zizu].flat());
  const place = (o: Object3D) =>
    found.push(...new Matrix4().compose(o.position, o.quaternion, o.scale).elements);
  for (const thing of things) thing.traverse(place);
  return found;
}

const loops = pictures.filter((p) => p.loop && !p.loop.once).map((p) => [p.file, p] as const);

describe('pictures', () => {
  test('no two write the same file', () => {
    const files = pictures.flatMap((p) => [p.file, ...(p.loop ? [p.loop.file] : [])]);
    expect(new Set(files).size).toBe(files.length);
  });

  test.each(loops)('%s comes round without a seam', (_, picture) => {
    const start = numbers(picture.at(0));
    const end = numbers(picture.at(1));
    expect(end).toHaveLength(start.length);
    const jump = Math.max(...end.map((v, i) => Math.abs(v - start[i]!)));
    expect(jump).toBeLessThan(1e-6);
  });
});
