import { useState } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Button, Card } from '@/ui';
import { useOffersCalvora } from '../hooks';
import { EmergencyNote } from './EmergencyNote';

type CareCallCardProps = { topics: readonly string[]; onYes: (topics: string[]) => void };

/** Shows itself only when there is somebody to call and something to talk about. */
export const CareCallCard = ({ topics, onYes }: CareCallCardProps) => {
  const { t } = useTranslator();
  const [isDeclined, setDeclined] = useState(false);
  if (!useOffersCalvora() || topics.length === 0 || isDeclined) return null;
  return (
    <Card testID="care-call-card">
      <AppText variant="heading" accessibilityRole="header">
        {t('careCall.cardTitle')}
      </AppText>
      <AppText tone="muted">{t('careCall.cardBody')}</AppText>
      <View style={{ gap: 4 }}>
        <Button
          kind="secondary"
          icon="phone"
          label={t('careCall.cardYes')}
          onPress={() => onYes([...topics])}
          testID="care-call-yes"
        />
        <Button kind="ghost" label={t('careCall.cardNo')} onPress={() => setDeclined(true)} />
      </View>
      <EmergencyNote />
    </Card>
  );
};
