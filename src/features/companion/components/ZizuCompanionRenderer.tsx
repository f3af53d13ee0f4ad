import { useEffect, useState } from 'react';
import { Animated, type ViewStyle } from 'react-native';
import { ZIZU_POSE_ASPECT, type ZizuPoseName } from '../art';
import { type Breath, breathScale } from '../breath';
import { POSE_FOR_MOOD, poseForClip } from '../poses';
import type { CompanionRendererProps } from '../renderer';
import { ZizuArt } from './ZizuArt';

/** Always Zizu the cat, whichever animal was chosen. */
export const ZizuCompanionRenderer = (props: CompanionRendererProps) => {
  const { size, reducedMotion, breath, reactionKey } = props;
  const scale = useScale(breath, reactionKey);
  return (
    <Animated.View
      testID={`companion-${manner(props)}`}
      style={[
        BOX,
        { width: size, height: size, transform: [{ scale: reducedMotion ? 1 : scale }] },
      ]}
    >
      <ZizuArt pose={zizuPose(props)} width={size * ZIZU_POSE_ASPECT} height={size} />
    </Animated.View>
  );
};

export const zizuPose = ({
  mood,
  reacting,
  reactionClip,
  breath,
  feeling,
}: Pick<
  CompanionRendererProps,
  'mood' | 'reacting' | 'reactionClip' | 'breath' | 'feeling'
>): ZizuPoseName => {
  if (breath) return 'calm';
  if (reacting) return poseForClip(reactionClip);
  return feeling ?? POSE_FOR_MOOD[mood];
};

const manner = ({ reducedMotion, breath }: CompanionRendererProps) => {
  if (reducedMotion) return 'still';
  return breath ? 'breathing' : 'animated';
};

/** Follows the breath; without one, makes a little jump for every new reaction. */
const useScale = (breath: Breath | undefined, reactionKey: number): Animated.Value => {
  const [scale] = useState(() => new Animated.Value(1));

  useEffect(() => {
    if (!breath) return;
    const follow = () => scale.setValue(breathScale(breath.getState()));
    follow();
    const stop = breath.subscribe(follow);
    return () => {
      stop();
      scale.setValue(1);
    };
  }, [breath, scale]);

  useEffect(() => {
    if (reactionKey === 0) return;
    const to = (toValue: number, duration: number) =>
      Animated.timing(scale, { toValue, duration, useNativeDriver: false, isInteraction: false });
    const bounce = Animated.sequence([to(1.06, 160), to(1, 220)]);
    bounce.start();
    return () => bounce.stop();
  }, [reactionKey, scale]);

  return scale;
};

const BOX: ViewStyle = { alignItems: 'center', justifyContent: 'flex-end' };
