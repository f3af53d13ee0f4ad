import { View } from 'react-native';
import { useDigits } from '@/app/services';
import { StepHeader, spacing } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { type JourneyStep, useStepCount } from '../journey';

/** How far the journey has come, and the way back. It stands as high as the navigator's header. */
export const JourneyHeader = ({ here }: { here: JourneyStep }) => (
  <View style={{ marginTop: spacing.sm - spacing.lg }}>
    <StepHeader {...useStepCount(here)} digits={useDigits()} onBack={useNavigation().goBack} />
  </View>
);
