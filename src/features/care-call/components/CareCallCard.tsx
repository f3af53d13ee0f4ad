import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Button, Card } from '@/ui';
import { useOffersCalvora } from '../hooks';
import { EmergencyNote } from './EmergencyNote';

type CareCallCardProps = {
  topics: readonly string[];
  onYes: (topics: string[]) => void;
  onNo: () => void;
};

/** Shows itself only when there is somebody to call and something to talk about. */
export const CareCallCard = ({ topics, onYes, onNo }: CareCallCardProps) => {
  const { t } = useTranslator();
  if (!useOffersCalvora() || topics.length === 0) return null;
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
        <Button kind="ghost" label={t('careCall.cardNo')} onPress={onNo} />
      </View>
      <EmergencyNote />
    </Card>
  );
};
