import { useEffect, useRef } from 'react';
import { type PicturePlayer, playPicture } from '@/platform/pictures';

export type LoopingPictureProps = {
  /** Address of an animated picture. */
  source: string;
  /** The width, and the height as well where none is given. */
  size: number;
  height?: number;
  /** Holds the current frame; playback goes on from there. */
  paused: boolean;
  /** Tells when there is something to see, and when there will never be. */
  onPlaying?: (isPlaying: boolean) => void;
};

/** Fits the box whole. With another source it shows the last frame until the next picture runs. */
export const LoopingPicture = ({
  source,
  size,
  height = size,
  paused,
  onPlaying,
}: LoopingPictureProps) => {
  const canvas = useRef<HTMLCanvasElement>(null);
  const player = useRef<PicturePlayer>(null);
  const latest = useRef({ paused, onPlaying });
  latest.current = { paused, onPlaying };

  useEffect(() => {
    if (!canvas.current) return;
    const started = playPicture(canvas.current, source, (now) => latest.current.onPlaying?.(now));
    started.setPaused(latest.current.paused);
    player.current = started;
    return started.stop;
  }, [source]);

  useEffect(() => player.current?.setPaused(paused), [paused]);

  return <canvas ref={canvas} style={{ ...FITTING, width: size, height }} />;
};

const FITTING = { display: 'block', objectFit: 'contain', pointerEvents: 'none' } as const;
