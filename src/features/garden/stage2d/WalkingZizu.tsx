import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { ZIZU_POSE_ASPECT, ZizuArt } from '@/features/companion';
import type { Mood } from '@/features/symptoms';
import { useTranslator } from '@/i18n';
import { radii, Touchable } from '@/ui';
import { HEARTS, ZIZU_SHADOW } from './art/life';
import { depthScale, layerAt } from './lawn';
import { Following, Popping } from './motion';
import { Sprite } from './Sprite';
import type { Step, Walker } from './walker';

type Props = {
  walker: Walker;
  world: number;
  height: number;
  mood: Mood | null;
  onPress: () => void;
};

/** He grows, tilts and hops about his feet, so that they stay on his shadow at every depth. */
export const WalkingZizu = ({ walker, world, height, mood, onPress }: Props) => {
  const { t } = useTranslator();
  const { walk, isWalking, facing, action, cheers } = useStore(walker.store);
  const tall = Math.round(height * HEIGHT_SHARE);
  const wide = Math.round(tall * ZIZU_POSE_ASPECT);
  const onGround = useCallback(
    ({ x, y }: Step) => `translate(${x * world}px, ${y * height}px) scale(${depthScale(y)})`,
    [world, height],
  );
  const hopping = useCallback(
    (step: Step) =>
      `${onGround(step)} translateY(${-Math.abs(step.swing) * tall * 0.045}px) rotate(${step.swing * 3.5}deg)`,
    [onGround, tall],
  );
  // The leaf that he has come for stays in sight before his feet.
  const layer = layerAt(walk.to.y) - 1;
  return (
    <>
      <Following walk={walk} transformAt={onGround}>
        <Sprite art={ZIZU_SHADOW} unit={tall / 27} />
      </Following>
      <Following walk={walk} transformAt={hopping} style={{ zIndex: layer }}>
        <ZizuArt
          pose={isWalking ? 'walk' : (action ?? mood ?? 'calm')}
          width={wide}
          height={tall}
          style={[
            styles.picture,
            { start: -wide / 2, top: -tall * FEET, transform: [{ scaleX: facing }] },
          ]}
        />
        {/* Only as large as his body: leaves that show beside him must be within reach. */}
        <Touchable
          label={t('garden.zizu')}
          onPress={onPress}
          testID="garden-zizu"
          style={[
            styles.body,
            { start: -wide * 0.3, top: -tall * 0.74, width: wide * 0.6, height: tall * 0.74 },
          ]}
        />
        {cheers > 0 && action === 'cheer' && (
          <Popping key={cheers} change={cheers} isNew style={{ top: -tall * 0.86 }}>
            <View testID="garden-hearts">
              <Sprite art={HEARTS} unit={tall / 27} />
            </View>
          </Popping>
        )}
      </Following>
    </>
  );
};

const HEIGHT_SHARE = 0.27;

/** How far down his pictures his soles are. */
const FEET = 0.915;

const styles = StyleSheet.create({
  picture: { position: 'absolute', pointerEvents: 'none' },
  body: { position: 'absolute', borderRadius: radii.xl },
});
