import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react';
import { closeStream, type Facing, openStream } from './stream';

/** A running camera. */
export type CameraFeed = {
  /** What it sees now, whole, upright and never mirrored. The caller closes the picture. */
  takeFrame: () => Promise<ImageBitmap>;
};

export type CameraPreviewProps = {
  /** The front camera is shown as in a mirror. */
  facing: Facing;
  active: boolean;
  longEdgePx?: number;
  /** Cuts the picture at its sides alone. What a narrow one leaves free beside it stays empty. */
  wholeHeight?: boolean;
  /** Called when pictures begin to come, and with null when the camera is off again. */
  onFeed: (feed: CameraFeed | null) => void;
  /** The camera did not start, or it stopped. A new `key` opens it again. */
  onError: () => void;
  testID?: string;
};

/** Fills the view around it. The camera runs only while this is active and the page in front. */
export const CameraPreview = ({
  facing,
  active,
  longEdgePx,
  wholeHeight = false,
  testID,
  ...told
}: CameraPreviewProps) => {
  const element = useRef<HTMLVideoElement>(null);
  const isOn = useSyncExternalStore(followVisibility, isVisible) && active;
  const onFeed = useEffectEvent((feed: CameraFeed | null) => told.onFeed(feed));
  const onError = useEffectEvent(() => told.onError());

  useEffect(() => {
    const video = element.current;
    if (!isOn || !video) return;
    let isWanted = true;
    const fail = () => isWanted && onError();
    const opened = openStream(facing, longEdgePx);
    opened
      .then(async (stream) => {
        if (!isWanted) return;
        for (const track of stream.getTracks()) track.addEventListener('ended', fail);
        video.srcObject = stream;
        await video.play();
        if (isWanted) onFeed({ takeFrame: () => createImageBitmap(video) });
      })
      .catch(fail);
    return () => {
      isWanted = false;
      opened.then(closeStream, () => {});
      video.srcObject = null;
      onFeed(null);
    };
  }, [isOn, facing, longEdgePx]);

  return (
    <video
      ref={element}
      muted
      playsInline
      disablePictureInPicture
      aria-hidden
      tabIndex={-1}
      data-testid={testID}
      style={{
        ...FILLING,
        ...(wholeHeight && WHOLE_HEIGHT),
        transform: facing === 'front' ? 'scaleX(-1)' : undefined,
      }}
    />
  );
};

const FILLING = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  objectFit: 'cover',
} as const;

const WHOLE_HEIGHT = { width: 'auto', maxWidth: '100%', marginInline: 'auto' };

const isVisible = () => document.visibilityState === 'visible';

const followVisibility = (listener: () => void) => {
  document.addEventListener('visibilitychange', listener);
  return () => document.removeEventListener('visibilitychange', listener);
};
