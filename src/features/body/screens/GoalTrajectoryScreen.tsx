/*
 * Shows a person's weight goal path and related charts as a stack of cards fed by one
 * `useTrajectory` result, read here and passed down. The path card is drawn directly, while the
 * other cards are wrapped in `Later`. The insight card takes a second step: its own hook turns the
 * same data's trends and refresh key into the insight that it shows.
 */
import { useAuthState, useConsent, useDigits, useNow, useServices } from '@/app/services';
import { HINT_CONSENT_PURPOSE } from '@/features/hints';
import { Screen } from '@/ui';
import { Later, useNavigation } from '@/ui/navigation';
import { Title } from '../components/texts';
import { CompositionCard } from '../trajectory/CompositionCard';
import { InsightCard } from '../trajectory/InsightCard';
import { OverlayCard } from '../trajectory/OverlayCard';
import { PathCard } from '../trajectory/PathCard';
import { useChartInsight } from '../trajectory/useChartInsight';
import { type TrajectoryData, useTrajectory } from '../trajectory/useTrajectory';
import { useBodyTexts } from '../useBodyTexts';

export const GoalTrajectoryScreen = () => {
  const { t } = useBodyTexts();
  // The very time, so that a weight that was just logged is in the chart.
  const data = useTrajectory(useNow());
  const { isOffered } = useConsent(HINT_CONSENT_PURPOSE);
  return (
    <Screen testID="trajectory-screen">
      <Title title={t('trajectory.title')} />
      <PathCard data={data} />
      <Later>
        <CompositionCard data={data} />
        <OverlayCard days={data.overlay} />
        {isOffered && <Insight data={data} />}
      </Later>
    </Screen>
  );
};

/**
 * Kept apart from the screen because hooks cannot be called conditionally: `useChartInsight` runs
 * only while this is mounted, which is while the consent is offered.
 */
const Insight = ({ data }: { data: TrajectoryData }) => {
  const { hints } = useServices();
  const { navigate } = useNavigation();
  const isSignedIn = useAuthState().status === 'signed_in';
  const insight = useChartInsight(hints, isSignedIn, data.trends, data.refreshKey);
  return (
    <InsightCard
      insight={insight}
      digits={useDigits()}
      onPersonalise={() => navigate('HintConsent')}
    />
  );
};
