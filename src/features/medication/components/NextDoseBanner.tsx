/*
 * Announces the next dose in large type on a tinted banner, with its date and, if given, the
 * medication's name below. An earlier dose that is still open gets a line of its own under that.
 * All wording is made by the format helpers from the same now, so the lines cannot disagree about
 * the present moment.
 */
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { formatDate, useTranslator } from '@/i18n';
import { AppText, DottedLine, radii, useFontScale, usePalette, VemuIcon } from '@/ui';
import { doseTitle, formatPastDose, formatWhen } from '../format';
import type { CurrentDoses } from '../schedule';

/**
 * Takes the fields of CurrentDoses directly, so a caller can spread that result into the banner
 * and add the moment to count from.
 */
type NextDoseBannerProps = CurrentDoses & { now: Date; name?: string; testID?: string };

/** When a medication's next dose is due, in the words of home. */
export const NextDoseBanner = ({ at, stillOpen, now, name, testID }: NextDoseBannerProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const { primarySoft, surface } = usePalette();
  // Larger still, the hours would break away from their minutes.
  const scale = Math.min(useFontScale(), 1.2);
  // Without a next dose nothing is drawn, not even a dose that is still open. The check has to
  // stay below the hooks, which React needs in the same order on each render.
  if (at === null) return null;
  const date = new Date(at);
  // Stands alone when there is no name, so that no separator is left hanging after it.
  const day = formatDate(date, preferences, t);
  // Size and line height of the large line grow by the same factor, which keeps their proportion:
  // at the cap of 1.2 they are 31.2 and 43.2.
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
        {stillOpen && (
          <DottedLine weight="bold" tone="warm">
            {formatPastDose(new Date(stillOpen), 'open', now, preferences, t)}
          </DottedLine>
        )}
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

/**
 * Keeps its size at any type scale, while the column of text beside it takes the remaining width.
 */
const DISC: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  width: 52,
  height: 52,
  borderRadius: radii.pill,
};
