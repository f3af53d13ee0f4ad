import type { DisplayList } from '@design/companion/core/display-list';
import { useMemo } from 'react';
import { useLayoutDirection } from '@/ui';
import { Canvas, recordDrawing } from '@/ui/canvas';
import { moved } from './shapes';

type DrawingProps<Inputs extends readonly unknown[]> = {
  width: number;
  height: number;
  draw: (...inputs: Inputs) => DisplayList;
  /** It is drawn again only when one of these is another. */
  inputs: Readonly<Inputs>;
  /** For a drawing that fills up along the direction of reading. */
  followsReading?: boolean;
};

export const Drawing = <const Inputs extends readonly unknown[]>({
  width,
  height,
  draw,
  inputs,
  followsReading = false,
}: DrawingProps<Inputs>) => {
  const isMirrored = useLayoutDirection() === 'rtl' && followsReading;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list is new each time, what it holds is not
  const frame = useMemo(() => {
    const ops = draw(...(inputs as Inputs));
    const shown = isMirrored ? moved([-1, 0, width, 0, 1, 0, 0, 0, 1], ops) : ops;
    return [{ picture: recordDrawing(shown, width, height) }];
  }, [width, height, draw, isMirrored, ...inputs]);
  return <Canvas width={width} height={height} frame={frame} />;
};
