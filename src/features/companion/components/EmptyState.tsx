import { View, type ViewStyle } from 'react-native';
import { AppText, Button, spacing } from '@/ui';
import type { ZizuPoseName } from '../art';
import { ZizuArt } from './ZizuArt';

export type EmptyStateProps = {
  text: string;
  pose?: ZizuPoseName;
  action?: { label: string; onPress: () => void; testID?: string };
  testID?: string;
};

/** What stands where a list has nothing to show yet. */
export const EmptyState = ({ text, pose = 'calm', action, testID }: EmptyStateProps) => (
  <View style={ROW}>
    <ZizuArt pose={pose} width={54} height={72} />
    <View style={{ flex: 1, alignItems: 'flex-start', gap: spacing.sm }}>
      <AppText tone="muted" testID={testID}>
        {text}
      </AppText>
      {action && <Button kind="secondary" size="small" {...action} />}
    </View>
  </View>
);

const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: spacing.md };
