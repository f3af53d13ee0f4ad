import { View } from 'react-native';
import { StepHeader, spacing } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { JOURNEY_STEPS, type JourneyStep } from '../journey';

/** How far the journey has come, and the way back. It stands as high as the navigator's header. */
export const JourneyHeader = ({ here }: { here: JourneyStep }) => (
  <View style={{ marginTop: spacing.sm - spacing.lg }}>
    <StepHeader
      step={JOURNEY_STEPS.indexOf(here) + 1}
      total={JOURNEY_STEPS.length}
      onBack={useNavigation().goBack}
    />
  </View>
);
