import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useServices } from '@/app/services';
import { cleanFirstName, FIRST_NAME_MAX } from '@/data/first-name';
import { ZizuSceneArt } from '@/features/companion';
import { useTranslator } from '@/i18n';
import {
  Button,
  FootNote,
  LiveArea,
  OptionGroup,
  TextField,
  useAnswerInSight,
  useReducedMotion,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { Bubble, ZizuChatTitle } from '../components/chat';
import { JourneyHeader } from '../components/JourneyHeader';
import { sizeOnPhone } from '../components/SceneAbove';
import { StepScreen } from '../components/StepScreen';

const WAKE_TIMES = { early: '06:30', mid: '07:30', late: '08:30' } as const;

type WakeChoice = keyof typeof WAKE_TIMES;

const WAKE_CHOICES = Object.keys(WAKE_TIMES) as WakeChoice[];

export const OnboardingKnowYouScreen = ({ navigation }: RouteProps<'OnboardingKnowYou'>) => {
  const { t } = useTranslator();
  const { nudges } = useServices();
  const [name, setName] = useState(() => nudges.firstName() ?? '');
  const [choice, setChoice] = useState<WakeChoice>();
  const person = cleanFirstName(name);
  const { scroller: chat, answer, pictureSize } = useAnswerInSight(false, sizeOnPhone(180));
  const isStill = useReducedMotion();
  const hasAnswered = choice !== undefined;

  // As in any chat, what was said last is seen.
  useEffect(() => {
    if (hasAnswered) chat.current?.scrollToEnd({ animated: !isStill });
  }, [hasAnswered, isStill, chat]);

  const goOn = () => {
    if (!choice) return;
    const wake = WAKE_TIMES[choice];
    nudges.update({ wake });
    nudges.setFirstName(name);
    navigation.navigate('OnboardingPrescribed', { wake });
  };

  return (
    <StepScreen
      testID="onboarding-know-you"
      scrollRef={chat}
      onward={
        <>
          {!choice && <FootNote>{t('onboarding.knowYou.wakeMissing')}</FootNote>}
          <Button
            label={t('common.continue')}
            disabled={!choice}
            onPress={goOn}
            testID="know-you-continue"
          />
        </>
      }
    >
      <JourneyHeader here="OnboardingKnowYou" />
      {pictureSize > 0 && (
        <View style={{ alignItems: 'center' }}>
          <ZizuSceneArt scene="wake" size={pictureSize} />
        </View>
      )}
      <ZizuChatTitle />
      <Bubble from="zizu">{t('onboarding.knowYou.nameQuestion')}</Bubble>
      <View ref={answer}>
        <TextField
          label={t('onboarding.knowYou.nameQuestion')}
          labelHidden
          placeholder={t('onboarding.knowYou.namePlaceholder')}
          value={name}
          onChangeText={setName}
          maxLength={FIRST_NAME_MAX}
          keyboard={{ autoComplete: 'given-name', autoCapitalize: 'words', enterKeyHint: 'done' }}
          testID="first-name"
        />
      </View>
      <Bubble from="zizu">
        {person
          ? t('onboarding.knowYou.wakeQuestionPerson', { person })
          : t('onboarding.knowYou.wakeQuestion')}
      </Bubble>
      <OptionGroup
        align="end"
        label={t('onboarding.knowYou.wakeQuestion')}
        options={WAKE_CHOICES.map((value) => ({
          value,
          label: t(`onboarding.knowYou.wake.${value}`),
        }))}
        selected={choice}
        onSelect={setChoice}
        testID="wake-time"
      />
      {choice && <Bubble from="me">{t(`onboarding.knowYou.wake.${choice}`)}</Bubble>}
      <LiveArea>
        {choice && <Bubble from="zizu">{t('onboarding.knowYou.wakeThanks')}</Bubble>}
      </LiveArea>
    </StepScreen>
  );
};
