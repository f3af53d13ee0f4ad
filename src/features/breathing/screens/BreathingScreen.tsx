import { memo, useEffect, useRef, useState } from 'react';
import { ScrollView, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useStore } from 'zustand';
import { ZizuSceneArt } from '@/features/companion';
import { keepNumbers, type PlainKey, useTranslator } from '@/i18n';
import { setStatusBar } from '@/platform/status-bar';
import {
  MIN_TOUCH,
  Spoken,
  spacing,
  useAppSize,
  useFocusAfter,
  useFontScale,
  usePalette,
  useReducedMotion,
  useResolvedColorScheme,
  useScreenFocused,
} from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { BreathBackdrop, BreathRing } from '../components/BreathRing';
import { GroundIconButton, GroundText, useGround } from '../components/ground';
import { Finished, Run, Setup } from '../components/stages';
import type { BreathingView, Exercise } from '../exercise';
import { useBreathingExercise } from '../hooks';
import { DEFAULT_MINUTES } from '../timer';

export const BreathingScreen = ({ navigation }: RouteProps<'Breathing'>) => {
  const { t } = useTranslator();
  const { ground } = useGround();
  const insets = useSafeAreaInsets();
  const exercise = useBreathingExercise();
  // Only `Run` is drawn again each second.
  const stage = useStore(exercise.view, (view) => view.stage);
  const [minutes, setMinutes] = useState(DEFAULT_MINUTES);
  const below = useRef<View>(null);
  const isBreathing = stage === 'running' || stage === 'paused';
  const leave = () => goBackOrHome(navigation);
  useFocusAfter(isBreathing, below, 'control');
  useStatusBarOn(ground);

  return (
    <View style={{ flex: 1, paddingTop: insets.top, backgroundColor: ground }} testID="breathing">
      <View style={HEADER}>
        <GroundIconButton icon="close" label={t('breathing.close')} onPress={leave} />
        <GroundText variant="label" muted style={{ flex: 1 }}>
          {t('breathing.kicker')}
        </GroundText>
        <View style={{ width: MIN_TOUCH }} />
      </View>
      <ScrollView contentContainerStyle={[BODY, { paddingBottom: spacing.md + insets.bottom }]}>
        <View style={{ gap: 4 }}>
          <GroundText variant={isBreathing ? 'title' : 'display'} accessibilityRole="header">
            {t(TITLES[stage])}
          </GroundText>
          {stage === 'setup' && <GroundText muted>{keepNumbers(t('breathing.intro'))}</GroundText>}
        </View>
        <Stage anchor={isBreathing ? exercise.anchor : null} />
        <View ref={below} style={BELOW}>
          {stage === 'setup' && (
            <Setup
              minutes={minutes}
              onMinutes={setMinutes}
              onStart={() => exercise.start(minutes)}
            />
          )}
          {isBreathing && <Run exercise={exercise} minutes={minutes} />}
          {stage === 'finished' && <Finished onLeave={leave} />}
        </View>
      </ScrollView>
      <SpokenCue exercise={exercise} />
    </View>
  );
};

/** There from the setup on, or the first cue would not be spoken. */
const SpokenCue = ({ exercise }: { exercise: Exercise }) => {
  const { t } = useTranslator();
  const cue = useStore(exercise.view, spokenCue);
  return <Spoken text={cue && t(cue)} testID="breath-spoken" />;
};

const TITLES = {
  setup: 'breathing.title',
  running: 'breathing.calm',
  paused: 'breathing.calm',
  finished: 'breathing.finished.title',
} as const;

const spokenCue = ({ stage, phase }: BreathingView): PlainKey | null =>
  (
    ({
      setup: null,
      running: `breathing.cue.${phase}`,
      paused: 'breathing.paused',
      finished: 'breathing.finished.body',
    }) as const
  )[stage];

const Stage = memo(({ anchor }: { anchor: Exercise['anchor'] | null }) => {
  const { width, height } = useAppSize();
  const isStill = useReducedMotion();
  const room = height - ROOM_FOR_THE_REST * useFontScale();
  // On a low phone the ring gives way, so that the buttons are in reach without scrolling.
  const size = Math.max(0, Math.min(300, width - 48, Math.max(180, room)));
  const look = { size, color: useGround().foreground };
  return (
    <View style={{ width: size, height: size, alignItems: 'center', justifyContent: 'center' }}>
      {anchor && !isStill ? <BreathRing {...look} anchor={anchor} /> : <BreathBackdrop {...look} />}
      <ZizuSceneArt scene="home-rest" size={Math.round(0.56 * size)} />
    </View>
  );
});

const ROOM_FOR_THE_REST = 420;

const useStatusBarOn = (ground: string) => {
  const scheme = useResolvedColorScheme();
  const { bg } = usePalette();
  const isInFront = useScreenFocused();
  useEffect(() => {
    if (!isInFront) return;
    setStatusBar('light-content', ground);
    return () => setStatusBar(scheme === 'dark' ? 'light-content' : 'dark-content', bg);
  }, [ground, isInFront, scheme, bg]);
};

const HEADER: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 8,
  paddingHorizontal: 20,
  paddingTop: 12,
};

const BODY: ViewStyle = {
  flexGrow: 1,
  alignItems: 'center',
  justifyContent: 'center',
  gap: spacing.md,
  paddingHorizontal: spacing.lg,
};

const BELOW: ViewStyle = { alignItems: 'center', gap: spacing.md, width: '100%' };
