import { useEffect, useRef } from 'react';
import { PixelRatio } from 'react-native';
import { type PicturePlayer, playPicture } from '@/platform/pictures';

export type LoopingPictureProps = {
  /** Address of an animated picture. */
  source: string;
  size: number;
  /** Holds the current frame; playback goes on from there. */
  paused: boolean;
  onFirstFrame?: () => void;
};

export const LoopingPicture = ({ source, size, paused, onFirstFrame }: LoopingPictureProps) => {
  const canvas = useRef<HTMLCanvasElement>(null);
  const player = useRef<PicturePlayer>(null);
  const latest = useRef({ paused, onFirstFrame });
  latest.current = { paused, onFirstFrame };

  useEffect(() => {
    if (!canvas.current) return;
    const started = playPicture(canvas.current, source, () => latest.current.onFirstFrame?.());
    started.setPaused(latest.current.paused);
    player.current = started;
    return started.stop;
  }, [source]);

  useEffect(() => player.current?.setPaused(paused), [paused]);

  const pixels = Math.round(size * PixelRatio.get());
  return (
    <canvas
      ref={canvas}
      width={pixels}
      height={pixels}
      style={{ width: size, height: size, pointerEvents: 'none' }}
    />
  );
};
