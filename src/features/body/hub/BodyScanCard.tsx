/*
 * Draws the hub's card for the body scan: a large touchable that opens the scan, and below it a
 * row of links. The latest stored session decides two things, the date in the subtitle and whether
 * the link to the report appears. With no session the subtitle is a general text and only the
 * tutorial is linked.
 */
import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { AppText, Card, edgeLine, Icon, IconBadge, Touchable, usePalette } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { Caption, SPREAD } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { useScanSessions } from '../hooks';
import { useBodyTexts } from '../useBodyTexts';

export const BodyScanCard = () => {
  const { t, day } = useBodyTexts();
  const { navigate } = useNavigation();
  const { inkMuted, line } = usePalette();
  // Sessions come newest first, so the first is the latest. On an empty list it is undefined,
  // which both conditions below rely on.
  const [latest] = useScanSessions();
  // Ties the subtitle to the touchable as its description. The label names only the title and the
  // action, so the date of the last scan would otherwise be missing from what the control says of
  // itself.
  const subtitleId = useId();
  return (
    <Card style={{ gap: 0, padding: 0, overflow: 'hidden' }} testID="body-scan-card">
      <Touchable
        label={[t('bodyScan.entry.title'), t('bodyScan.entry.scan')].join(
          t('common.listSeparator'),
        )}
        describedBy={subtitleId}
        onPress={() => navigate('BodyScan')}
        focusInside
        testID="body-scan-card-scan"
        style={(pressed) => [MAIN, pressed && { opacity: 0.85 }]}
      >
        <IconBadge icon="camera" tint="warm" />
        <View style={{ flex: 1 }}>
          <AppText bold>{t('bodyScan.entry.title')}</AppText>
          <Caption id={subtitleId} testID="body-scan-card-subtitle">
            {latest
              ? t('bodyScan.entry.last', { date: day(latest.localDate) })
              : t('bodyScan.entry.subtitle')}
          </Caption>
        </View>
        <Icon name="chevronForward" size={20} color={inkMuted} />
      </Touchable>
      <View style={[SPREAD, edgeLine('top', line), { padding: 4 }]}>
        <WayButton
          {...LINK}
          to="BodyScanTutorial"
          label="bodyScan.tutorial.open"
          testID="body-scan-card-how"
        />
        {latest && (
          <WayButton
            {...LINK}
            to="BodyComposition"
            label="bodyScan.entry.report"
            testID="body-scan-card-report"
          />
        )}
      </View>
    </Card>
  );
};

const LINK = { kind: 'ghost', size: 'small' } as const;

/**
 * The padding sits here and not on the card, whose own is 0, so the pressable area reaches the
 * card's edges. The card hides its overflow to keep that area within its shape.
 */
const MAIN: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 14, padding: 16 };
