import { View } from 'react-native';
import { AppText } from '@/ui';

/** A screen's title with the sentence that says what it is for. */
export const ScreenLead = ({ title, lead }: { title: string; lead: string }) => (
  <View style={{ gap: 4 }}>
    <AppText variant="title" accessibilityRole="header">
      {title}
    </AppText>
    <AppText tone="muted">{lead}</AppText>
  </View>
);
