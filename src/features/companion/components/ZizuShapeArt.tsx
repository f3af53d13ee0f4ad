import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { realTimers } from '@/platform/time';
import { useReducedMotion, useRetriedImage } from '@/ui';
import { nextShapeFrame, shapeFrame, ZIZU_SHAPE } from '../shape';

export type ZizuShapeArtProps = {
  /** From slim (0) to round (60). */
  frame: number;
  size: number;
  testID?: string;
};

/** Zizu grows rounder or slimmer on the way to another shape. */
export const ZizuShapeArt = ({ frame, size, testID = 'zizu-shape' }: ZizuShapeArtProps) => {
  const target = shapeFrame(frame);
  const [shown, setShown] = useState(target);
  const isStill = useReducedMotion();
  if (isStill && shown !== target) setShown(target);

  useEffect(() => {
    if (isStill || shown === target) return;
    const step = realTimers.set(() => setShown(nextShapeFrame(shown, target)), STEP_MS);
    return () => realTimers.clear(step);
  }, [isStill, shown, target]);

  return (
    <View aria-hidden testID={testID} style={{ width: size, height: size, overflow: 'hidden' }}>
      <Sheet frame={shown} size={size} />
    </View>
  );
};

const STEP_MS = 16;

// Only the sheet moves, under a window that stands still.
const Sheet = ({ frame, size }: { frame: number; size: number }) => {
  const { sheet, columns } = ZIZU_SHAPE;
  const image = useRetriedImage(sheet);
  if (!image.src) return null;
  const side = size * columns;
  const x = -size * (frame % columns);
  const y = -size * Math.floor(frame / columns);
  return (
    <img
      {...image}
      alt=""
      draggable={false}
      style={{ ...SHEET, width: side, height: side, transform: `translate(${x}px, ${y}px)` }}
    />
  );
};

// From the left in every language: the sheet is read like an English page.
const SHEET = { position: 'absolute', top: 0, left: 0, pointerEvents: 'none' } as const;
