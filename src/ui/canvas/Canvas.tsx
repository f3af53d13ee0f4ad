import { useCallback, useEffect, useLayoutEffect, useRef } from 'react';
import { type Animated, unstable_createElement, useWindowDimensions, View } from 'react-native';
import { subscribeForeground } from '@/platform/foreground';
import { realTimers } from '@/platform/time';
import { type CanvasFrame, createFramePainter, type FramePainter } from './frames';

export type { CanvasFrame, CanvasLayer } from './frames';

type CanvasProps = {
  /** In layout units; the drawing itself has all the pixels that the screen has there. */
  width: number;
  height: number;
  /** The layers, or those at each value of `progress`, which are then drawn without the screen. */
  frame: CanvasFrame | ((progress: number) => CanvasFrame);
  progress?: Animated.Value;
  testID?: string;
};

/** Shows recorded drawings. It takes no touches, and screen readers pass it by. */
export const Canvas = ({ width, height, frame, progress, testID }: CanvasProps) => {
  const element = useRef<HTMLCanvasElement>(null);
  const painter = useRef<FramePainter>(null);
  const density = useWindowDimensions().scale;
  const pixelWidth = Math.round(width * density);
  const pixelHeight = Math.round(height * density);

  const paint = useCallback(
    (value: number) => {
      const canvas = element.current?.getContext('2d');
      if (!canvas || pixelWidth <= 0 || pixelHeight <= 0) return;
      painter.current ??= createFramePainter();
      painter.current(canvas, typeof frame === 'function' ? frame(value) : frame);
    },
    [frame, pixelWidth, pixelHeight],
  );

  useLayoutEffect(() => {
    const canvas = element.current;
    if (!canvas) return;
    if (canvas.width !== pixelWidth || canvas.height !== pixelHeight) {
      canvas.width = pixelWidth;
      canvas.height = pixelHeight;
      painter.current = null;
    }
    const repaint = () => paint(progress ? currentValue(progress) : 1);
    repaint();
    // A phone short of memory takes the pixels of all canvases, also of the painter's own.
    const restore = () => {
      painter.current = null;
      repaint();
    };
    canvas.addEventListener('contextrestored', restore);
    const listener = progress?.addListener(({ value }) => paint(value));
    return () => {
      canvas.removeEventListener('contextrestored', restore);
      if (listener) progress?.removeListener(listener);
    };
  }, [paint, progress, pixelWidth, pixelHeight]);

  useEffect(() => {
    const canvas = element.current;
    if ('oncontextrestored' in window) return;
    // Safari tells nobody. The event reaches who listens by then: what draws now would draw an old value.
    const tell = () => canvas?.dispatchEvent(new Event('contextrestored'));
    return subscribeForeground(() => realTimers.set(tell, RESTORED_MS));
  }, []);

  return (
    <View aria-hidden style={{ width, height, pointerEvents: 'none' }} testID={testID}>
      {unstable_createElement('canvas', {
        ref: element,
        // Exactly one pixel of the drawing to one of the screen, or thin lines blur.
        style: { display: 'block', width: pixelWidth / density, height: pixelHeight / density },
      })}
    </View>
  );
};

/** After each return. By then Safari has found out that they were lost. */
const RESTORED_MS = 500;

// Listeners only hear of the next change, and a canvas may appear in the middle of a run.
const currentValue = (value: Animated.Value): number =>
  (value as unknown as { __getValue: () => number }).__getValue();
