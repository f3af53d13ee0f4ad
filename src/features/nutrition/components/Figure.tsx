import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';

type FigureProps = {
  label: string;
  value: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children: ReactNode;
};

/** However a value is drawn, a screen reader reads it as one thing: its name and the value. */
export const Figure = ({ label, value, ...view }: FigureProps) => (
  <View
    role="img"
    aria-label={useTranslator().t('nutrition.diary.macro', { label, value })}
    {...view}
  />
);

export const Dot = ({ size, color }: { size: number; color: string }) => (
  <View style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: color }} />
);
