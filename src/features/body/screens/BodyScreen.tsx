/*
 * Stacks the cards of the progress tab. The screen hands them no data and calls no hooks itself;
 * the two local wrappers, for the header and the care week, bring in the hooks that their parts
 * need.
 */
import { ZizuSceneArt } from '@/features/companion';
import { CareWeekCard } from '@/features/garden/components';
import { useScheduleWeek } from '@/features/medication';
import { Screen, ScreenHeader } from '@/ui';
import { Later, useNavigation } from '@/ui/navigation';
import { WayButton } from '../components/WayButton';
import { BodyScanCard } from '../hub/BodyScanCard';
import { BmiCard, BodyFatCard } from '../hub/estimates';
import { Facts } from '../hub/Facts';
import { Tools, TrajectoryRow } from '../hub/Tools';
import { WeightChart } from '../hub/WeightChart';
import { LatestCard, ProgressCard } from '../hub/weight';
import { useBodyTexts } from '../useBodyTexts';

/** The progress tab. It only reads. */
export const BodyScreen = () => (
  <Screen testID="body-screen">
    <Header />
    <LatestCard />
    <WeightChart />
    <Later>
      <TrajectoryRow />
      <ProgressCard />
      <CareWeek />
      <Facts />
      <BodyScanCard />
      <BmiCard />
      <BodyFatCard />
      <Tools />
    </Later>
  </Screen>
);

/**
 * The card takes its way to the garden as a callback, so the navigation hook sits here and not in
 * the screen.
 */
const CareWeek = () => {
  const { navigate } = useNavigation();
  return <CareWeekCard onOpenGarden={() => navigate('CompanionRoom')} />;
};

const Header = () => {
  const { t } = useBodyTexts();
  // Null leaves the caption out. The test is against null and not for truthiness, so a week of 0
  // would still get its caption.
  const week = useScheduleWeek();
  return (
    <ScreenHeader
      title={t('body.hub.title')}
      caption={week === null ? undefined : t('body.hub.week', { week })}
      art={<ZizuSceneArt scene="your-path" size={88} />}
      action={
        <WayButton
          to="DosePeriods"
          label="body.hub.report"
          kind="outline"
          size="small"
          testID="body-report-top"
        />
      }
    />
  );
};
