import { useEffect, useRef, useState } from 'react';
import type { ScrollView } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Button, Card, IconBadge, Screen, useFocusAfter, useScreenFocused } from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { CareCallForm, type Taken } from '../components/CareCallForm';
import { EmergencyNote } from '../components/EmergencyNote';
import { useOffersCalvora } from '../hooks';

/** Where a person leaves a number. Nothing of it is stored on the phone. */
export const CareCallScreen = ({ navigation, route }: RouteProps<'CareCall'>) => {
  const { t } = useTranslator();
  const isOffered = useOffersCalvora();
  const isInFront = useScreenFocused();
  const [taken, setTaken] = useState<Taken | null>(null);
  const result = useRef<ScrollView>(null);
  useFocusAfter(taken, result, 'title');
  const title = isOffered ? t('careCall.settingsTitle') : '';
  useEffect(() => navigation.setOptions({ title }), [navigation, title]);
  useEffect(() => {
    if (!isOffered && isInFront && navigation.canGoBack()) navigation.goBack();
  }, [isOffered, isInFront, navigation]);
  const close = () => goBackOrHome(navigation);

  if (!isOffered) return null;
  if (!taken) {
    return (
      <CareCallForm topics={route.params?.reasons ?? []} onTaken={setTaken} onCancel={close} />
    );
  }
  return (
    <Screen testID="care-call-result" scrollRef={result}>
      <Card style={{ alignItems: 'center' }}>
        <IconBadge icon="phone" size={64} />
        <AppText variant="heading" accessibilityRole="header" style={{ textAlign: 'center' }}>
          {t(taken === 'sent' ? 'careCall.sent' : 'careCall.rateLimited')}
        </AppText>
      </Card>
      <EmergencyNote />
      <Button label={t('symptoms.checkin.done')} onPress={close} testID="care-call-done" />
    </Screen>
  );
};
