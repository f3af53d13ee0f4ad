/*
 * Shows the sleep overview: a heading, a button for a new night, the week, and below them the
 * optional cards and the list of nights. The service decides which cards appear, while
 * `RecentNights` reads its own list through a hook and takes no props.
 */
import { View } from 'react-native';
import { EmptyState } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { Button, Card, Screen, SectionLabel } from '@/ui';
import { Later, type RouteProps } from '@/ui/navigation';
import { HealthImportCard } from '../components/HealthImportCard';
import { NightRow } from '../components/NightRow';
import { NightSoundsCard } from '../components/NightSoundsCard';
import { SleepHeading } from '../components/SleepHeading';
import { WeekView } from '../components/WeekView';
import { useSleepList, useSleepService } from '../hooks';

/**
 * The add button navigates without an `entryId`, which the entry screen takes as a new night.
 */
export const SleepScreen = ({ navigation }: RouteProps<'Sleep'>) => {
  const { t } = useTranslator();
  // Either may be null, without a recorder or a health source; its card is then left out.
  const { nightSounds, sourceKind } = useSleepService();
  return (
    <Screen testID="sleep-screen">
      <SleepHeading sceneSize={170} title={t('sleep.title')} lead={t('sleep.intro')} />
      <Button
        icon="plus"
        label={t('sleep.add')}
        onPress={() => navigation.navigate('SleepEntry')}
        testID="sleep-add"
      />
      <WeekView />
      <Later>
        {nightSounds && <NightSoundsCard recorder={nightSounds} />}
        {sourceKind && <HealthImportCard kind={sourceKind} />}
        <RecentNights />
      </Later>
    </Screen>
  );
};

/**
 * An empty list shows a note in place of the rows.
 */
const RecentNights = () => {
  const { t } = useTranslator();
  const nights = useSleepList();
  return (
    <View style={{ gap: 10 }}>
      <SectionLabel>{t('sleep.listTitle')}</SectionLabel>
      {nights.length === 0 ? (
        <Card tone="note">
          <EmptyState text={t('sleep.empty')} />
        </Card>
      ) : (
        nights.map((night) => <NightRow key={night.key} night={night} />)
      )}
    </View>
  );
};
