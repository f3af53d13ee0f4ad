/*
 * Guides a person through weighing in on a smart scale, from the instructions through listening to
 * the result and the saved card. A weigh-in object made for this screen owns the state; the screen
 * follows its store, and the cards call its methods to move on. The step in the store decides
 * which card, help and extra buttons appear. Where the phone does not support the scale, a note
 * takes the cards' place, and typing the numbers in by hand stays available.
 */
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useStore } from 'zustand';
import { Button, FootNote, InfoNote, Screen, useFocusAfter } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { Title } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { useBodySeed, useBodyService, useRememberedScale } from '../hooks';
import type { BodySeed } from '../params';
import { HelpCard, ListeningCard, ProblemCard, ResultCard, StepsCard } from '../scale/cards';
import { SavedCard } from '../scale/SavedCard';
import { createWeighIn, type WeighIn, type WeighInState } from '../scale/weigh-in';
import { useBodyTexts } from '../useBodyTexts';

/** Listens to a smart scale only while it is the screen in front. */
export const ScaleWeighInScreen = ({ navigation }: RouteProps<'ScaleWeighIn'>) => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  const seed = useBodySeed();
  const hasScale = useRememberedScale() !== null;
  // Made in the initialiser so that one weigh-in, with its store, lasts for the whole life of the
  // screen. Creating it on each render would lose the current step.
  const [weighIn] = useState(() => createWeighIn(service));
  const state = useStore(weighIn.store);
  const { step } = state;
  const { supported } = service.scaleBle;
  const place = useRef<View>(null);
  // `preparing` counts as `intro` because both draw the same content: the focus stays put while
  // the start button is merely busy, and moves when a different card arrives.
  useFocusAfter(step === 'preparing' ? 'intro' : step, place, 'title');
  // Two ways out need covering: another screen can come in front while this one stays mounted,
  // which is the blur, or this one can be unmounted, which is the cleanup. Both may happen in
  // turn, so `leave` has to bear being called twice.
  useEffect(() => {
    const stopFollowing = navigation.addListener('blur', weighIn.leave);
    return () => {
      stopFollowing();
      weighIn.leave();
    };
  }, [navigation, weighIn]);

  return (
    <Screen testID="scale-weigh-in-screen">
      <Title
        title={t('body.miScale.title')}
        lead={supported ? t('body.miScale.intro') : undefined}
      />
      <View ref={place} style={{ gap: 18 }}>
        {supported ? (
          <Step state={state} weighIn={weighIn} seed={seed} />
        ) : (
          <InfoNote>{t('body.miScale.notOnPhone')}</InfoNote>
        )}
      </View>
      {supported && ['intro', 'timeout', 'blocked'].includes(step) && <HelpCard />}
      {hasScale && (step === 'listening' || step === 'timeout') && (
        <Button
          kind="ghost"
          label={t('body.miScale.differentScale')}
          onPress={weighIn.chooseAnotherScale}
          testID="scale-different"
        />
      )}
      {step !== 'saved' && (
        <WayButton
          to="ScaleReading"
          label="body.miScale.manual"
          icon="plus"
          testID="scale-manual"
        />
      )}
    </Screen>
  );
};

type StepProps = { state: WeighInState; weighIn: WeighIn; seed: BodySeed | null };

/**
 * Maps each step to its card. The switch on `state.step` also narrows the type, which is why
 * `reason`, `frame` and `saveFailed` can be read in their own cases alone.
 */
const Step = ({ state, weighIn, seed }: StepProps) => {
  const { t } = useBodyTexts();
  switch (state.step) {
    case 'intro':
    case 'preparing':
      return (
        <>
          <InfoNote>{t('body.miScale.compatibility')}</InfoNote>
          <StepsCard />
          <View style={{ gap: 10 }}>
            <Button
              icon="weight"
              label={t('body.miScale.start')}
              busy={state.step === 'preparing'}
              onPress={weighIn.begin}
              testID="scale-start"
            />
            <FootNote>{t('body.miScale.chooserHint')}</FootNote>
          </View>
        </>
      );
    // A blocked weigh-in brings its own reason, while a timeout is its own problem. Trying again
    // starts from `begin` in both cases, just like the first start.
    case 'blocked':
      return <ProblemCard problem={state.reason} onTryAgain={weighIn.begin} />;
    case 'timeout':
      return <ProblemCard problem="timeout" onTryAgain={weighIn.begin} />;
    case 'listening':
      return <ListeningCard state={state} onAccept={weighIn.acceptCandidate} />;
    case 'result':
      return <ResultCard frame={state.frame} saveFailed={state.saveFailed} weighIn={weighIn} />;
    case 'saved':
      return <SavedCard frame={state.frame} already={state.already} bia={seed?.bia ?? null} />;
  }
};
