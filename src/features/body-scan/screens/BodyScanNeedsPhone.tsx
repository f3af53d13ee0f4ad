import { View } from 'react-native';
import { ZizuSceneArt } from '@/features/companion';
import { AppText, Button, Screen } from '@/ui';
import { BadgeCard } from '../components/ScanMessage';
import { useScanTexts } from '../format';

type BodyScanNeedsPhoneProps = {
  platform: 'web' | 'mac';
  onDownloadAndroid: () => void;
  onHowItWorks: () => void;
  onClose: () => void;
};

/** In the scan's place, in a build that is made without it. */
export const BodyScanNeedsPhone = ({ platform, ...ways }: BodyScanNeedsPhoneProps) => {
  const { t } = useScanTexts();
  return (
    <Screen topInset testID="bodyscan-needs-phone">
      <View style={{ alignItems: 'center' }}>
        <ZizuSceneArt scene="measurements" size={160} />
      </View>
      <AppText variant="title" accessibilityRole="header">
        {t('bodyScan.needsPhone.title')}
      </AppText>
      <AppText tone="muted">{t(`bodyScan.needsPhone.why.${platform}`)}</AppText>
      <BadgeCard icon="download">
        <View style={{ flex: 1, gap: 2 }}>
          <AppText bold>{t('bodyScan.needsPhone.androidTitle')}</AppText>
          <AppText variant="caption" tone="muted">
            {t('bodyScan.needsPhone.androidBody')}
          </AppText>
        </View>
      </BadgeCard>
      <Button
        label={t('bodyScan.needsPhone.download')}
        icon="download"
        onPress={ways.onDownloadAndroid}
      />
      <BadgeCard icon="phone" isWarm>
        <AppText variant="caption" tone="muted" style={{ flex: 1 }}>
          {t('bodyScan.needsPhone.iphone')}
        </AppText>
      </BadgeCard>
      <Button
        label={t('bodyScan.needsPhone.howItWorks')}
        kind="secondary"
        onPress={ways.onHowItWorks}
      />
      <Button label={t('bodyScan.cancel')} kind="ghost" onPress={ways.onClose} />
    </Screen>
  );
};
