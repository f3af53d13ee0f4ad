/*
 * Renders the report of one scan session, or an empty state when there is none. The sessions, the
 * sex setting and the seed's body fat method become history rows, and one of those rows is picked
 * by the route's sessionId. That row feeds the cards, while the history card writes another
 * sessionId into the route params, so the next render picks a different row. The choice therefore
 * lives in the route and not in local state.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { EmptyState } from '@/features/companion';
import { Card, Chip, InfoNote, Screen, SettingsGroup } from '@/ui';
import { Later, type RouteProps } from '@/ui/navigation';
import { SPREAD, Title } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { useBodySettings, useScanSessions } from '../hooks';
import { BmiCard, CircumferencesCard, FatCard, HeaderCard } from '../report/cards';
import { compositionOf, historyRows } from '../report/composition';
import { HistoryCard, TrendsCard } from '../report/history';
import { ModelCard } from '../report/ModelCard';
import { DeleteSession, NoteCard } from '../report/manage';
import { ScaleNumbersCard } from '../report/ScaleNumbersCard';
import { useReportSeed } from '../report/useReportSeed';
import { useBodyTexts } from '../useBodyTexts';

/** The report of one scan among all the others, and the latest numbers of scales. */
export const BodyCompositionScreen = ({ navigation, route }: RouteProps<'BodyComposition'>) => {
  const { t } = useBodyTexts();
  const { seed } = useReportSeed();
  const { sex } = useBodySettings();
  const sessions = useScanSessions();
  const method = seed?.bodyFat ?? null;
  // The callback reads sex and method from outside, so both must stay in the dependencies; a
  // change of either works out the composition of the rows anew.
  const rows = useMemo(
    () => historyRows(sessions, (session) => compositionOf(session, sex, method)),
    [sessions, sex, method],
  );
  // With sessions A, B and C, the id of B shows B; a missing id, or one that matches no row any
  // longer, shows C, the last. It is undefined only when there are no rows.
  const shown = rows.find(({ session }) => session.id === route.params?.sessionId) ?? rows.at(-1);

  // Shared by both branches below; the estimate chip needs a row, so the empty screen goes without
  // it.
  const head = (
    <>
      <View style={SPREAD}>
        <Title title={t('body.composition.title')} />
        {shown && (
          <Chip label={t('body.composition.estimateLabel')} testID="composition-estimate-label" />
        )}
      </View>
      <InfoNote>{t('body.composition.estimateNote')}</InfoNote>
    </>
  );
  // The key on the empty Screen differs from the unkeyed one of the report, so React mounts a
  // fresh Screen when the first session appears or the last one goes.
  if (!shown) {
    return (
      <Screen key="empty" testID="composition-empty">
        {head}
        <Card>
          <EmptyState pose="point" text={t('body.composition.empty')} />
        </Card>
        <ScaleNumbersCard seed={seed} />
        <WayButton
          to="BodyScan"
          label="body.composition.scan"
          kind="primary"
          icon="camera"
          testID="composition-start-scan"
        />
      </Screen>
    );
  }

  const { session, composition } = shown;
  // NoteCard and DeleteSession carry the session id as their key: moving to another session
  // remounts them, so local state of one session can't be carried over to the next.
  return (
    <Screen testID="composition-screen">
      {head}
      <ModelCard session={session} composition={composition} />
      <Later>
        <HeaderCard session={session} />
        <CircumferencesCard session={session} />
        <FatCard session={session} composition={composition} method={method} />
        <BmiCard session={session} bmi={composition.bmi} categories={seed?.bmiCategories ?? []} />
        <HistoryCard
          rows={rows}
          shownId={session.id}
          onShow={(sessionId) => navigation.setParams({ sessionId })}
        />
        <TrendsCard rows={rows} />
        <NoteCard key={session.id} session={session} />
        <ScaleNumbersCard seed={seed} />
        <SettingsGroup label={t('body.composition.manage')}>
          <WayButton
            to="BodyScan"
            label="body.composition.scanAgain"
            icon="camera"
            testID="composition-scan-again"
          />
          <DeleteSession key={session.id} sessionId={session.id} />
        </SettingsGroup>
      </Later>
    </Screen>
  );
};
