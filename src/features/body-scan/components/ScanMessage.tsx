import type { ReactNode } from 'react';
import type { PlainKey } from '@/i18n';
import { AppText, Button, Card, IconBadge, type IconName, Screen } from '@/ui';
import { useScanTexts } from '../format';

type ScanMessageProps = { text: PlainKey; onAddHeight?: () => void; onClose: () => void };

/** Why there can be no scan. */
export const ScanMessage = ({ text, onAddHeight, onClose }: ScanMessageProps) => {
  const { t } = useScanTexts();
  return (
    <Screen topInset testID="bodyscan-message">
      <AppText variant="title" accessibilityRole="header">
        {t('bodyScan.title')}
      </AppText>
      <BadgeCard icon="info">
        <AppText role="alert" style={{ flex: 1 }}>
          {t(text)}
        </AppText>
      </BadgeCard>
      {onAddHeight && (
        <Button
          label={t('bodyScan.intro.addHeight')}
          onPress={onAddHeight}
          testID="bodyscan-add-height"
        />
      )}
      <Button
        label={t('bodyScan.done.close')}
        kind={onAddHeight ? 'ghost' : 'primary'}
        onPress={onClose}
        testID="bodyscan-close"
      />
    </Screen>
  );
};

type BadgeCardProps = { icon: IconName; isWarm?: boolean; children: ReactNode };

export const BadgeCard = ({ icon, isWarm = false, children }: BadgeCardProps) => (
  <Card style={{ flexDirection: 'row', alignItems: 'center', padding: 16 }}>
    <IconBadge icon={icon} tint={isWarm ? 'warm' : 'soft'} />
    {children}
  </Card>
);
