import { describe, expect, it } from 'vitest';
import {
  applyPoint,
  Builder,
  IDENTITY_MATRIX,
  multiply,
  parseHex,
  rotated,
  scaled,
  transform,
  translated,
} from './index';

const rig = { id: 'panda.test', palette: { fur: '#FFFFFF', shade: '#3E354824' } };

describe('matrices', () => {
  it('apply the matrix written last first', () => {
    const move = translated(10, 0);
    const grow = scaled(2, 2);
    expect(applyPoint(multiply(move, grow), { x: 1, y: 1 })).toEqual({ x: 12, y: 2 });
    expect(applyPoint(multiply(grow, move), { x: 1, y: 1 })).toEqual({ x: 22, y: 2 });
    expect(multiply()).toEqual(IDENTITY_MATRIX);
  });

  it('turn clockwise on a screen whose y grows downward', () => {
    const turned = applyPoint(rotated(90), { x: 1, y: 0 });
    expect(turned.x).toBeCloseTo(0);
    expect(turned.y).toBeCloseTo(1);
  });
});

it.each([
  ['#3E3548', undefined, 1],
  ['#3E354824', undefined, 36 / 255],
  ['#FFFFFF', 0.5, 0.5],
  ['#3e354824', 0.5, (36 / 255) * 0.5],
])('reads %s at alpha %s', (text, alpha, expected) => {
  const [red, , , read] = parseHex(text, alpha);
  expect(read).toBeCloseTo(expected);
  expect(red).toBeCloseTo(text === '#FFFFFF' ? 1 : 62 / 255);
});

describe('Builder', () => {
  it('keeps strokes at least one device pixel wide', () => {
    const builder = new Builder(rig, 4);
    expect(builder.stroke({ token: 'fur', width: 0.1 }).width).toBe(0.25);
    expect(builder.stroke({ token: 'fur', width: 0.5 }).width).toBe(0.5);
    expect(builder.stroke({ token: 'fur', width: 0.5 }, 1, 3).width).toBe(3);
  });

  it('carries alpha into the stops of a gradient', () => {
    const paint = new Builder(rig, 1).fill(
      {
        kind: 'linear',
        from: { x: 1, y: 2 },
        to: { x: 3, y: 4 },
        stops: [
          { token: 'fur', offset: 0 },
          { token: 'shade', offset: 1 },
        ],
      },
      0.5,
    );
    expect(paint.color).toEqual([0, 0, 0, 1]);
    expect(paint.shader).toMatchObject({ kind: 'linear', from: [1, 2], to: [3, 4] });
    expect(paint.shader?.colors.map((color) => color[3])).toEqual([0.5, (36 / 255) * 0.5]);
  });

  it.each(['tail', 'constructor'])('names the unknown token %s and writes nothing', (token) => {
    const builder = new Builder(rig, 1);
    expect(() => builder.solid(token)).toThrow(
      `Unknown palette token "${token}" in rig panda.test`,
    );
    expect(builder.ops).toEqual([]);
  });
});

it('fills a partial transform from the neutral one', () => {
  expect(transform({ rot: 12 })).toEqual({ dx: 0, dy: 0, rot: 12, sx: 1, sy: 1 });
});
