import { useDigits } from '@/app/services';
import { StepHeader } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { type JourneyStep, useStepCount } from '../journey';

/** How far the journey has come, and the way back. */
export const JourneyHeader = ({ here }: { here: JourneyStep }) => (
  <StepHeader {...useStepCount(here)} digits={useDigits()} onBack={useNavigation().goBack} />
);
