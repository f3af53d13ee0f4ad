import type { ReactNode } from 'react';
import { View } from 'react-native';
import { AppText, Card, spacing, VemuIcon, type VemuIconName } from '@/ui';

type IconCardProps = { icon: VemuIconName; title: string; body: string; trailing?: ReactNode };

export const IconCard = ({ icon, title, body, trailing }: IconCardProps) => (
  <Card style={{ flexDirection: 'row', alignItems: 'center', padding: spacing.md }}>
    <VemuIcon name={icon} size={44} />
    <View style={{ flex: 1, gap: 2 }}>
      <AppText bold>{title}</AppText>
      <AppText variant="caption" tone="muted">
        {body}
      </AppText>
    </View>
    {trailing}
  </Card>
);
