import { useState } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Button, Card, FootNote, Screen, spacing, type VemuIconName } from '@/ui';
import { Switch } from '@/ui/controls/Switch';
import type { RouteProps } from '@/ui/navigation';
import { ZizuHeading } from '../parts/Heading';
import { IconCard } from '../parts/IconCard';
import { JourneyHeader } from '../parts/JourneyHeader';

const PROMISES = [
  { id: 'dose', icon: 'shield' },
  { id: 'doctor', icon: 'doctor' },
  { id: 'data', icon: 'twin' },
  { id: 'judgement', icon: 'share' },
] as const satisfies { id: string; icon: VemuIconName }[];

export const OnboardingPromiseScreen = ({ navigation }: RouteProps<'OnboardingPromise'>) => {
  const { t } = useTranslator();
  const [isAdult, setAdult] = useState(false);
  return (
    <Screen testID="onboarding-promise" topInset>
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
      <AdultCard isAdult={isAdult} onChange={setAdult} />
      <View style={{ gap: 12 }}>
        <Button
          label={t('onboarding.promise.accept')}
          disabled={!isAdult}
          onPress={() => navigation.navigate('OnboardingKnowYou')}
          testID="promise-accept"
        />
        {!isAdult && <FootNote>{t('onboarding.promise.adultHint')}</FootNote>}
      </View>
    </Screen>
  );
};

type AdultCardProps = { isAdult: boolean; onChange: (isAdult: boolean) => void };

const AdultCard = ({ isAdult, onChange }: AdultCardProps) => {
  const { t } = useTranslator();
  const statement = t('onboarding.promise.adult');
  return (
    <Card style={{ flexDirection: 'row', alignItems: 'center', padding: spacing.md }}>
      <View
        aria-hidden
        style={{ flex: 1, justifyContent: 'center', minHeight: 48 }}
        // A larger place to press; keys and screen readers have the switch.
        {...{ onClick: () => onChange(!isAdult) }}
      >
        <AppText bold>{statement}</AppText>
      </View>
      <Switch
        label={statement}
        value={isAdult}
        onValueChange={onChange}
        thumbColor="#FFFFFF"
        testID="adult-switch"
      />
    </Card>
  );
};
