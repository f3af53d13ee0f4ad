import { useId } from 'react';
import { View } from 'react-native';
import { usePreferences } from '@/app/services';
import { keepNumbers, useTranslator } from '@/i18n';
import { AppText, Chip, createStyles, Icon, IconBadge, radii, Touchable, usePalette } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { formatDuration, formatRange } from '../format';
import type { SleepListItem } from '../nights';
import { durationMs } from '../records';

/** An imported night only shows; one that the person entered opens. */
export const NightRow = ({ night }: { night: SleepListItem }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const navigation = useNavigation();
  const { inkMuted } = usePalette();
  const styles = useStyles();
  const hintId = useId();
  const qualityId = useId();
  const { entryId, quality } = night;
  const duration = formatDuration(durationMs(night) / 60_000, preferences, t);
  const range = formatRange(night, preferences, t);
  const source = t(`sleep.sources.${night.source}`);
  const label = t('sleep.row.label', { range, duration, source });

  const content = (
    <>
      <IconBadge icon={entryId ? 'moon' : 'heartPulse'} size={44} />
      <View style={styles.texts}>
        <AppText bold>{duration}</AppText>
        <AppText variant="caption" tone="muted">
          {keepNumbers(range)}
        </AppText>
        {quality !== null && (
          <AppText id={qualityId} variant="caption" tone="muted">
            {t('sleep.format.quality', { quality })}
          </AppText>
        )}
        <View style={styles.source}>
          <Chip tone="soft" label={source} />
        </View>
      </View>
    </>
  );
  if (entryId === null) {
    return (
      <View role="img" aria-label={label} style={styles.row} testID="night-imported">
        {content}
      </View>
    );
  }
  return (
    <Touchable
      label={label}
      describedBy={quality === null ? hintId : `${qualityId} ${hintId}`}
      onPress={() => navigation.navigate('SleepEntry', { entryId })}
      style={(pressed) => [styles.row, pressed && styles.pressed]}
      testID="night-manual"
    >
      {content}
      <Icon name="chevronForward" size={18} color={inkMuted} />
      <AppText id={hintId} style={styles.hint}>
        {t('sleep.row.editHint')}
      </AppText>
    </Touchable>
  );
};

const useStyles = createStyles(({ line, surface, surfaceSunken }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderColor: line,
    borderRadius: radii.lg,
    backgroundColor: surface,
  },
  pressed: { backgroundColor: surfaceSunken },
  texts: { flex: 1 },
  source: { marginTop: 6 },
  hint: { display: 'none' },
}));
