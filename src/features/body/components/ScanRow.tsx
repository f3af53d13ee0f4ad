import type { PlainKey } from '@/i18n';
import { ListRow } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useBodyTexts } from '../useBodyTexts';

type ScanRowProps = { to: 'BodyScan' | 'BodyScanTutorial'; title: PlainKey; testID: string };

/** A way to the body scan or its tutorial. */
export const ScanRow = ({ to, title, testID }: ScanRowProps) => {
  const { t } = useBodyTexts();
  const { navigate } = useNavigation();
  return (
    <ListRow
      {...(to === 'BodyScan' ? { icon: 'camera', tint: 'warm' } : { icon: 'info' })}
      title={t(title)}
      subtitle={t('bodyScan.entry.subtitle')}
      onPress={() => navigate(to)}
      testID={testID}
    />
  );
};
