import { type AppServices, useAuthState, useNow, useServices } from '@/app/services';
import { Screen } from '@/ui';
import { Later, useHasRoute, useNavigation } from '@/ui/navigation';
import { Title } from '../components/texts';
import { CompositionCard } from '../trajectory/CompositionCard';
import { InsightCard } from '../trajectory/InsightCard';
import { OverlayCard } from '../trajectory/OverlayCard';
import { PathCard } from '../trajectory/PathCard';
import { type InsightSource, useChartInsight } from '../trajectory/useChartInsight';
import { type TrajectoryData, useTrajectory } from '../trajectory/useTrajectory';
import { useBodyTexts } from '../useBodyTexts';

export const GoalTrajectoryScreen = () => {
  const { t } = useBodyTexts();
  // The very time, so that a weight that was just logged is in the chart.
  const data = useTrajectory(useNow());
  // A build without Zizu's hints has neither their service nor the screen that asks for consent.
  const { hints }: AppServices & { hints?: InsightSource } = useServices();
  const hasConsentScreen = useHasRoute()('HintConsent');
  return (
    <Screen testID="trajectory-screen">
      <Title title={t('trajectory.title')} />
      <PathCard data={data} />
      <Later>
        <CompositionCard data={data} />
        <OverlayCard days={data.overlay} />
        {hints && hasConsentScreen && <Insight hints={hints} data={data} />}
      </Later>
    </Screen>
  );
};

const Insight = ({ hints, data }: { hints: InsightSource; data: TrajectoryData }) => {
  const { navigate } = useNavigation();
  const isSignedIn = useAuthState().status === 'signed_in';
  const insight = useChartInsight(hints, isSignedIn, data.trends, data.refreshKey);
  return <InsightCard insight={insight} onPersonalise={() => navigate('HintConsent')} />;
};
