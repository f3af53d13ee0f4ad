import { useState } from 'react';
import { useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { Button, TextField } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { Heading } from '../components/Heading';
import { JourneyHeader } from '../components/JourneyHeader';
import { type Prescribed, PrescribedChoice } from '../components/PrescribedChoice';
import { SceneAbove } from '../components/SceneAbove';
import { StepScreen } from '../components/StepScreen';

const CUSTOM_NAME_MAX = 60;

const SCENES = { pen: 'pen-pick', pill: 'pill-pick', none: 'pill-or-pen' } as const;

const FORMS = { pen: 'injectable', pill: 'oral' } as const;

export const OnboardingPrescribedScreen = ({
  navigation,
  route,
}: RouteProps<'OnboardingPrescribed'>) => {
  const { t } = useTranslator();
  const { medication } = useServices();
  const [choice, setChoice] = useState<Prescribed | null>(null);
  const [text, setText] = useState('');
  const customName = text.trim();

  const choose = (chosen: Prescribed) => {
    setChoice(chosen);
    setText('');
  };

  const write = (typed: string) => {
    setText(typed);
    if (typed.trim() !== '') setChoice(null);
  };

  const goOn = () => {
    const onboarding = { wake: route.params.wake };
    if (!customName && choice === 'none') {
      // Somebody who came back to say so takes back the one added before.
      medication.dropFirstMedication();
      navigation.navigate('OnboardingSex');
    } else if (customName) {
      navigation.navigate('MedicationEdit', { customName, onboarding });
    } else if (choice && choice !== 'none') {
      navigation.navigate('MedicationEdit', { form: FORMS[choice], onboarding });
    }
  };

  return (
    <StepScreen
      testID="onboarding-prescribed"
      onward={
        <Button
          label={t('common.continue')}
          disabled={!choice && !customName}
          onPress={goOn}
          testID="prescribed-continue"
        />
      }
    >
      <JourneyHeader here="OnboardingPrescribed" />
      <SceneAbove scene={SCENES[choice ?? 'none']} size={220} />
      <Heading
        centred
        title={t('onboarding.prescribed.title')}
        lead={t('onboarding.knowYou.medQuestion')}
      />
      <PrescribedChoice chosen={choice} onChoose={choose} />
      <TextField
        label={t('onboarding.knowYou.write')}
        labelHidden
        placeholder={t('onboarding.knowYou.write')}
        value={text}
        onChangeText={write}
        maxLength={CUSTOM_NAME_MAX}
        keyboard={{ enterKeyHint: 'done' }}
        testID="medication-name"
      />
    </StepScreen>
  );
};
