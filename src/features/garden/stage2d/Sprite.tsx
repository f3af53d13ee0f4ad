/*
 * Turns a drawing in units into a picture in pixels, just large enough for the drawing's reach,
 * and makes it again only when the art, the size or the look changes.
 */
import { memo, useMemo } from 'react';
import { View } from 'react-native';
import { Canvas, type Canvas2D } from '@/ui/canvas';
import type { Art, Look } from './art/brush';

type Props = Partial<Look> & { art: Art; unit: number };

/** One drawing on a canvas of its own, its foot on the parent's corner. Painted once for each look. */
export const Sprite = memo(
  ({ art, unit, part = 'day', stage = 0, wilt = 0, color = '' }: Props) => {
    // Rounded up so that no edge is cut off: 4.2 units at 2.5 px are 10.5, which becomes 11.
    const [side, up, down] = art.reach.map((units) => Math.ceil(units * unit)) as [
      number,
      number,
      number,
    ];
    const frame = useMemo(
      () => [
        {
          picture: {
            width: 2 * side,
            height: up + down,
            draw: (canvas: Canvas2D) => {
              // Puts the drawing's 0, 0 at `side`, `up` on the canvas; the negative offsets of the
              // view below take back the same distance.
              canvas.transform(unit, 0, 0, unit, side, up);
              art.draw(canvas, { part, stage, wilt, color });
            },
          },
        },
      ],
      [art, unit, side, up, down, part, stage, wilt, color],
    );
    return (
      <View style={{ position: 'absolute', start: -side, top: -up, pointerEvents: 'none' }}>
        <Canvas width={2 * side} height={up + down} frame={frame} />
      </View>
    );
  },
);
