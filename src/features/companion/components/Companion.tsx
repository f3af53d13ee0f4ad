import { BREATHE_GUIDE_STILL, type BreathPhase, type ClipId } from '@design/companion/core';
import { useEffect, useId, useRef, useState } from 'react';
import { type StyleProp, useColorScheme, View, type ViewStyle } from 'react-native';
import { type Translator, useTranslator } from '@/i18n';
import { createObservableStore } from '@/platform/observable';
import { AppText, Touchable, useReducedMotion } from '@/ui';
import type { Breath } from '../breath';
import type { CompanionAnimal, CompanionMood } from '../moods';
import { tapReaction } from '../reactions';
import type { CompanionRenderer, CompanionRendererProps, Feeling } from '../renderer';
import { type AskedReaction, useReaction } from '../use-reaction';
import { ZizuCompanionRenderer } from './ZizuCompanionRenderer';

export type CompanionProps = {
  animal: CompanionAnimal;
  state: CompanionMood;
  /** The side of its square box. */
  size?: number;
  /** After every tap. */
  onPress?: () => void;
  /** Plays once for every new key. */
  reaction?: AskedReaction;
  warmUp?: readonly ClipId[];
  /** Where in the box a tap counts, from its upper left corner; everywhere when absent. */
  hitRect?: { x: number; y: number; width: number; height: number };
  room?: CompanionRendererProps['room'];
  renderer?: CompanionRenderer;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  /** Lets the companion breathe along; taps do nothing meanwhile. */
  breath?: BreathPhase | Breath;
  accessory?: CompanionRendererProps['accessory'];
  feeling?: Feeling | null;
};

/** The companion, who answers taps and says how it is. */
export const Companion = ({
  animal,
  state: mood,
  size = 160,
  onPress,
  reaction: asked,
  warmUp,
  hitRect,
  room,
  renderer: Renderer = ZizuCompanionRenderer,
  style,
  testID = 'companion',
  breath: givenBreath,
  accessory = null,
  feeling = null,
}: CompanionProps) => {
  const { t } = useTranslator();
  const hintId = useId();
  const taps = useRef(0);
  const deviceScheme = useColorScheme();
  const reducedMotion = useReducedMotion();
  const breath = useBreath(givenBreath);
  const { reaction, react } = useReaction(animal, mood, asked);
  const isBreathing = breath !== undefined;
  return (
    // Never mirrored: a companion is no text.
    <View dir="ltr" style={[{ width: size, height: size, pointerEvents: 'box-none' }, style]}>
      <View aria-hidden style={{ pointerEvents: 'none' }}>
        <Renderer
          {...{ animal, mood, size, reducedMotion, breath, warmUp, accessory, feeling }}
          room={room ?? (deviceScheme === 'dark' ? 'dark' : 'light')}
          reactionKey={reaction.key}
          reactionClip={reaction.clip}
          reacting={reaction.active}
        />
      </View>
      <Touchable
        role="img"
        label={describe(t, { isBreathing, isReacting: reaction.active, feeling, mood })}
        describedBy={isBreathing ? undefined : hintId}
        disabled={isBreathing}
        onPress={() => {
          react(tapReaction(taps.current));
          taps.current += 1;
          onPress?.();
        }}
        testID={testID}
        style={tapArea(hitRect ?? { x: 0, y: 0, width: size, height: size })}
      />
      <View id={hintId} style={{ display: 'none' }}>
        <AppText>{t('companion.hint.tap')}</AppText>
      </View>
    </View>
  );
};

type Manner = {
  isBreathing: boolean;
  isReacting: boolean;
  feeling: Feeling | null;
  mood: CompanionMood;
};

const describe = (t: Translator, { isBreathing, isReacting, feeling, mood }: Manner) => {
  if (isBreathing) return t('companion.zizu.breathing');
  if (isReacting) return t('companion.zizu.happy');
  return feeling ? t(`companion.zizu.feeling.${feeling}`) : t(`companion.zizu.${mood}`);
};

/** One form for renderers: moments that arrive one by one flow into a breath of our own. */
const useBreath = (given: BreathPhase | Breath | undefined): Breath | undefined => {
  const moment = given && 'phase' in given ? given : undefined;
  const [own] = useState(() => createObservableStore(moment ?? BREATHE_GUIDE_STILL));
  useEffect(() => {
    if (moment) own.setState(moment, true);
  }, [moment, own]);
  return moment ? own : (given as Breath | undefined);
};

const tapArea = ({ x, y, ...size }: NonNullable<CompanionProps['hitRect']>): ViewStyle => ({
  position: 'absolute',
  start: x,
  top: y,
  ...size,
});
