import { useCallback, useMemo, useState } from 'react';
import { Animated } from 'react-native';
import { Canvas, type Picture } from '@/ui/canvas';

type PictureCanvasProps = { picture: Picture; size: number; testID?: string };

export const PictureCanvas = ({ picture, size, testID }: PictureCanvasProps) => {
  const frame = useMemo(() => [{ picture }], [picture]);
  return <Canvas width={size} height={size} frame={frame} testID={testID} />;
};

/** For a `Canvas` whose picture changes without a render: `repaint` shows the current one. */
export const useLivePicture = (current: () => Picture) => {
  const [progress] = useState(() => new Animated.Value(0));
  const frame = useCallback(() => [{ picture: current() }], [current]);
  // Setting the value tells the canvas, also when it stays the same.
  const repaint = useCallback(() => progress.setValue(0), [progress]);
  return { canvas: { frame, progress }, repaint };
};
