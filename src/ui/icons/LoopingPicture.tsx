import { useEffect, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { createPicturePlayer, type PicturePlayer } from '@/platform/pictures';
import { elementOf } from '../web';

export type LoopingPictureProps = {
  /** Address of an animated picture. */
  source: string;
  /** The width, and the height as well where none is given. */
  size: number;
  height?: number;
  /** Holds the current frame; playback goes on from there. */
  paused: boolean;
  /** Tells when there is something to see, and when there is not. */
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
  const box = useRef<View>(null);
  const player = useRef<PicturePlayer>(null);
  const tell = useRef(onPlaying);
  tell.current = onPlaying;

  useEffect(() => {
    const element = elementOf(box);
    if (!element) return;
    const created = createPicturePlayer(element, (isPlaying) => tell.current?.(isPlaying));
    player.current = created;
    return created.close;
  }, []);
  useEffect(() => player.current?.setPaused(paused), [paused]);
  useEffect(() => player.current?.show(source), [source]);

  return <View ref={box} style={[STILL_TO_TOUCH, { width: size, height }]} />;
};

const STILL_TO_TOUCH: ViewStyle = { pointerEvents: 'none' };
