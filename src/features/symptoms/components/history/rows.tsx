import { View } from 'react-native';
import { usePreferences } from '@/app/services';
import { EmptyState } from '@/features/companion';
import { formatDate, formatDateTime, useTranslator } from '@/i18n';
import { Card, Chip, ListRow, LongList, useFontScale } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import type { RecordedSymptom } from '../../days';
import { customName, moodName, symptomName } from '../../format';
import { useCheckin, useCheckinIds, useCustomSymptoms } from '../../readings';
import { MoodBadge } from '../MoodBadge';
import { SymptomIcon } from '../SymptomIcon';

export const ROW_GAP = 10;

export const RecordedRow = ({ symptom }: { symptom: RecordedSymptom }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const customs = useCustomSymptoms();
  // With large text the chip would break the name.
  const isCrowded = useFontScale() > 1.2;
  const isOwn = symptom.kind === 'custom';
  const name = isOwn ? customName(symptom.id, customs, t) : symptomName(symptom.key, t);
  const last = t('symptoms.recorded.last', {
    day: formatDate(new Date(symptom.lastAt), preferences, t),
  });
  const days = t('symptoms.recorded.days', { count: symptom.days });
  return (
    <View role="img" aria-label={[name, last, days].join(t('common.listSeparator'))}>
      <ListRow
        iconNode={<SymptomIcon name={isOwn ? 'custom' : symptom.key} />}
        title={name}
        subtitle={isCrowded ? `${last}\n${days}` : last}
        trailing={!isCrowded && <Chip tone="soft" label={days} />}
      />
    </View>
  );
};

/** Every check-in, newest first. */
export const CheckinList = () => {
  const { t } = useTranslator();
  const ids = useCheckinIds();
  if (ids.length === 0) {
    return (
      <Card tone="note">
        <EmptyState pose="journal" text={t('symptoms.hub.empty')} />
      </Card>
    );
  }
  return (
    <LongList items={ids} keyOf={String} renderItem={renderRow} rowHeight={78} gap={ROW_GAP} />
  );
};

const renderRow = (id: string) => <CheckinRow id={id} />;

const CheckinRow = ({ id }: { id: string }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const navigation = useNavigation();
  const checkin = useCheckin(id);
  if (!checkin) return null;
  const { loggedAt, mood, scores, customScores } = checkin;
  const when = formatDateTime(loggedAt, preferences, t);
  const count = Number(mood !== null) + Object.keys(scores).length + customScores.length;
  const row = t('symptoms.hub.row', { when, count });
  return (
    <ListRow
      icon="feeling"
      iconNode={mood && <MoodBadge mood={mood} />}
      title={when}
      subtitle={t('symptoms.hub.count', { count })}
      accessibilityLabel={mood ? [row, moodName(mood, t)].join(t('common.listSeparator')) : row}
      onPress={() => navigation.navigate('Checkin', { checkinId: id })}
      testID="checkin-row"
    />
  );
};
