import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { formatDate, useTranslator } from '@/i18n';
import { AppText, radii, useFontScale, usePalette, VemuIcon } from '@/ui';
import { doseTitle, formatWhen } from '../format';

type NextDoseBannerProps = { at: string; now: Date; name?: string; testID?: string };

/** When a medication's next dose is due. */
export const NextDoseBanner = ({ at, now, name, testID }: NextDoseBannerProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const { primarySoft, surface } = usePalette();
  const scale = useFontScale();
  const date = new Date(at);
  const day = formatDate(date, preferences, t);
  return (
    <View testID={testID} style={[BANNER, { backgroundColor: primarySoft }]}>
      <View style={{ flex: 1, gap: 2 }}>
        <AppText variant="caption" weight="bold" tone="primaryInk">
          {doseTitle(date, now, t)}
        </AppText>
        <AppText variant="hero" style={{ fontSize: 26 * scale, lineHeight: 36 * scale }}>
          {formatWhen(date, now, preferences, t)}
        </AppText>
        <AppText variant="caption" tone="muted">
          {name ? [day, name].join(t('medication.metaSeparator')) : day}
        </AppText>
      </View>
      <View aria-hidden style={[DISC, { backgroundColor: surface }]}>
        <VemuIcon name="reminder" size={34} />
      </View>
    </View>
  );
};

const BANNER: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  paddingHorizontal: 20,
  paddingVertical: 16,
  borderRadius: radii.lg,
};

const DISC: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  width: 52,
  height: 52,
  borderRadius: radii.pill,
};
