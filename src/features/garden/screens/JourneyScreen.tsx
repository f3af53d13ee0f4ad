/*
 * Shows the garden days as steps along a road, with a goal to walk towards. The days give the
 * steps, and the steps give both the number left and the progress, which places Zizu in the scene
 * and decides where the screen first scrolls to. The goal is read from the local texts and a
 * choice is written back there, so no copy of it is held in state. The scene waits until layout
 * has told its width.
 */
import { useRef, useState } from 'react';
import { type LayoutChangeEvent, type ScrollView, View, type ViewStyle } from 'react-native';
import { useReading, useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, Card, OptionGroup, Screen, ScreenHeader, Section } from '@/ui';
import { kindDays } from '../days';
import { useGardenDays } from '../hooks';
import { JourneyScene } from '../journey/JourneyScene';
import { LAND, SCENE_HEIGHT } from '../journey/land';
import {
  JOURNEY_GOAL_KEY,
  JOURNEY_GOALS,
  type JourneyGoal,
  ROAD_STEPS,
  readGoal,
  roadPoint,
  roadProgress,
  stepsLeft,
  stepsOf,
} from '../journey/road';

export const JourneyScreen = () => {
  const { t } = useTranslator();
  const { localTexts } = useServices();
  const scroll = useRef<ScrollView>(null);
  const goal = useReading(localTexts, readGoal);
  // Zero stands for "not measured yet" and keeps the scene from being drawn.
  const [width, setWidth] = useState(0);
  const days = useGardenDays();
  const steps = stepsOf(days);
  const left = stepsLeft(steps);
  const progress = roadProgress(steps);

  const chooseGoal = (chosen: JourneyGoal) => localTexts.set(JOURNEY_GOAL_KEY, chosen);
  // Scrolls at the first layout and again when the width changes. A layout event with the same
  // rounded width ends early, so it does not pull a reader who has scrolled on back to Zizu.
  const showZizu = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const laidOut = Math.round(layout.width);
    // A screen that is covered has no width for that time.
    if (laidOut === width || laidOut === 0) return;
    setWidth(laidOut);
    // With the scene's top at 600 and Zizu 1000 below it, this gives 600 + 1000 - 420 = 1180. Near
    // the top of the road the sum can fall below zero, and then the screen stays at its start.
    const y = Math.max(0, layout.y + roadPoint(progress).y * SCENE_HEIGHT - ABOVE_ZIZU);
    scroll.current?.scrollTo({ y, animated: false });
  };
  return (
    <Screen testID="journey-screen" scrollRef={scroll}>
      <View style={{ gap: 4 }}>
        <ScreenHeader title={t('journey.title')} />
        <AppText tone="muted">{t('journey.intro')}</AppText>
      </View>
      <Section title={t('journey.goal.label')}>
        <OptionGroup
          label={t('journey.goal.label')}
          options={JOURNEY_GOALS.map((value) => ({
            value,
            label: t(`journey.goal.options.${value}`),
          }))}
          selected={goal}
          onSelect={chooseGoal}
        />
        <AppText variant="caption" tone="muted">
          {t('journey.goal.note')}
        </AppText>
      </Section>
      <Card tone="soft" testID="journey-steps" style={{ gap: 4 }}>
        <AppText variant="heading" accessibilityRole="header">
          {t('journey.steps', { count: steps })}
        </AppText>
        <AppText>
          {left === 0
            ? t('journey.arrived')
            : t('journey.left', { count: left, total: ROAD_STEPS })}
        </AppText>
      </Card>
      <View testID="journey-scene" onLayout={showZizu} style={SCENE} {...{ dir: 'ltr' }}>
        {width > 0 && (
          <JourneyScene width={width} progress={progress} goal={goal} counts={kindDays(days)} />
        )}
      </View>
      <AppText variant="caption" tone="muted">
        {t('journey.note')}
      </AppText>
    </Screen>
  );
};

/** How much of the road shows above Zizu's feet when the screen opens. */
const ABOVE_ZIZU = 420;

/**
 * The height is fixed and does not wait for the scene, so the box has its full size while it is
 * still empty and there is already something to scroll to at the first layout.
 */
const SCENE: ViewStyle = {
  height: SCENE_HEIGHT,
  overflow: 'hidden',
  borderRadius: 28,
  backgroundColor: LAND.ground[0],
};
