import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { usePalette } from '../theme';
import { AppText } from './AppText';
import { SHARE } from './hug';
import { IconButton } from './IconButton';

export type ScreenHeaderProps = {
  title: string;
  caption?: string;
  art?: ReactNode;
  action?: ReactNode;
};

export const ScreenHeader = ({ title, caption, art, action }: ScreenHeaderProps) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 16 }}>
    <View style={SHARE}>
      {caption && (
        <AppText variant="caption" tone="muted" weight="semibold">
          {caption}
        </AppText>
      )}
      <AppText variant="title" accessibilityRole="header">
        {title}
      </AppText>
    </View>
    {art}
    {action}
  </View>
);

/** A screen's title with the sentence that says what it is for. */
export const ScreenLead = ({ title, lead }: { title: string; lead: string }) => (
  <View style={{ gap: 4 }}>
    <AppText variant="title" accessibilityRole="header">
      {title}
    </AppText>
    <AppText tone="muted">{lead}</AppText>
  </View>
);

export type StepHeaderProps = {
  /** Counted from 1. */
  step?: number;
  total?: number;
  onBack: () => void;
};

export const StepHeader = ({ step, total, onBack }: StepHeaderProps) => {
  const { t } = useTranslator();
  return (
    <View testID="step-header" style={{ flexDirection: 'row', alignItems: 'center', gap: 14 }}>
      <IconButton
        icon="chevronBack"
        kind="plain"
        accessibilityLabel={t('common.back')}
        onPress={onBack}
        testID="step-back"
      />
      {step !== undefined && total !== undefined && (
        <>
          <StepTrack step={step} total={total} />
          <AppText variant="caption" weight="bold" tone="muted" testID="step-count">
            {t('common.stepOf', { step, total })}
          </AppText>
        </>
      )}
    </View>
  );
};

const StepTrack = ({ step, total }: { step: number; total: number }) => {
  const { line, primary } = usePalette();
  const positions = Array.from({ length: total }, (_, position) => position);
  return (
    <View aria-hidden style={{ flex: 1, flexDirection: 'row', gap: 4 }}>
      {positions.map((position) => (
        <View
          key={position}
          style={{
            flex: 1,
            height: 6,
            borderRadius: 3,
            backgroundColor: position < step ? primary : line,
          }}
        />
      ))}
    </View>
  );
};
