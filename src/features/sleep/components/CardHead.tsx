import type { ReactNode } from 'react';
import { View } from 'react-native';
import { AppText, SHARE } from '@/ui';

type CardHeadProps = { icon: ReactNode; title: string; children?: ReactNode };

/** The children stand at the end of the row. */
export const CardHead = ({ icon, title, children }: CardHeadProps) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 }}>
    {icon}
    <AppText variant="heading" accessibilityRole="header" style={SHARE}>
      {title}
    </AppText>
    {children}
  </View>
);
