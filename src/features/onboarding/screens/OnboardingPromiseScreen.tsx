import { useState } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { Button, Card, FootNote, SwitchRow, spacing, useFontScale, type VemuIconName } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { ZizuHeading } from '../components/Heading';
import { IconCard } from '../components/IconCard';
import { JourneyHeader } from '../components/JourneyHeader';
import { StepScreen } from '../components/StepScreen';

const PROMISES = [
  { id: 'dose', icon: 'shield' },
  { id: 'doctor', icon: 'doctor' },
  { id: 'data', icon: 'twin' },
  { id: 'judgement', icon: 'share' },
] as const satisfies { id: string; icon: VemuIconName }[];

export const OnboardingPromiseScreen = ({ navigation }: RouteProps<'OnboardingPromise'>) => {
  const { t } = useTranslator();
  const [isAdult, setAdult] = useState(false);
  // Beside the hint that means it, unless large text would leave no room for the promises.
  const isCrowded = useFontScale() > 1.3;
  const adult = (
    <Card style={{ padding: spacing.md }}>
      <SwitchRow
        label={t('onboarding.promise.adult')}
        value={isAdult}
        onValueChange={setAdult}
        testID="adult-switch"
      />
    </Card>
  );
  return (
    <StepScreen
      testID="onboarding-promise"
      onward={
        <>
          {!isCrowded && adult}
          <Button
            label={t('onboarding.promise.accept')}
            disabled={!isAdult}
            onPress={() => navigation.navigate('OnboardingKnowYou')}
            testID="promise-accept"
          />
          {/* It keeps its place, or the switch would move away below the finger. */}
          <View aria-hidden={isAdult} style={{ opacity: isAdult ? 0 : 1 }}>
            <FootNote>{t('onboarding.promise.adultHint')}</FootNote>
          </View>
        </>
      }
    >
      <JourneyHeader here="OnboardingPromise" />
      <ZizuHeading
        pose="calm"
        title={t('onboarding.promise.title')}
        lead={t('onboarding.promise.lead')}
      />
      <View style={{ gap: 12 }}>
        {PROMISES.map(({ id, icon }) => (
          <IconCard
            key={id}
            icon={icon}
            title={t(`onboarding.promise.items.${id}.title`)}
            body={t(`onboarding.promise.items.${id}.body`)}
          />
        ))}
      </View>
      {isCrowded && adult}
    </StepScreen>
  );
};
