import { useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useReducedMotion, useRetriedImage, useScreenFocused } from '../hooks';
import { LoopingPicture, type LoopingPictureProps } from './LoopingPicture';

export type PictureProps = {
  /** Address of the still picture. Without one, or until it comes, its box stays empty. */
  source: string | undefined;
  /** Address of the same picture in motion. The still one stands in until it runs. */
  motion?: string;
  width: number;
  height?: number;
  /** Tells when it moves, and when it cannot. */
  onMotion?: (isMoving: boolean) => void;
  /** Tells when the still picture has arrived. */
  onLoad?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/**
 * A picture for the eye only, whole within its box. It moves while its screen is in front, unless
 * the device asks for less motion.
 */
export const Picture = ({
  source,
  motion,
  width,
  height = width,
  onMotion,
  onLoad,
  style,
  testID,
}: PictureProps) => {
  const image = useRetriedImage(source);
  const [isPlaying, setPlaying] = useState(false);
  const [first, setFirst] = useState(source);
  const moving = useReducedMotion() ? undefined : motion;
  if (isPlaying && !moving) setPlaying(false);
  if (isPlaying && first) setFirst(undefined);
  const isHidden = isPlaying || image.src === undefined;
  return (
    <View aria-hidden testID={testID} style={[{ width, height, flexShrink: 0 }, style]}>
      <img
        {...image}
        alt=""
        draggable={false}
        // One that takes another's place comes at once, so that no gap is to be seen.
        decoding={source === first ? 'async' : 'sync'}
        onLoad={onLoad}
        style={{ ...FITTING, width, height, visibility: isHidden ? 'hidden' : 'inherit' }}
      />
      {moving && (
        <View style={[OVER, !isPlaying && { opacity: 0 }]}>
          <PausingLoop
            source={moving}
            size={width}
            height={height}
            onPlaying={(now) => {
              setPlaying(now);
              onMotion?.(now);
            }}
          />
        </View>
      )}
    </View>
  );
};

const PausingLoop = (props: Omit<LoopingPictureProps, 'paused'>) => (
  <LoopingPicture {...props} paused={!useScreenFocused()} />
);

const FITTING = { display: 'block', objectFit: 'contain', pointerEvents: 'none' } as const;

const OVER: ViewStyle = { position: 'absolute', top: 0, start: 0 };
