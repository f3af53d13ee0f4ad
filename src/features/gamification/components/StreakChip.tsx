/*
 * Shows the streak as a small pressable chip, with the saved rest days beside it if there are any.
 * The state comes ready from useStreakChip, and without a streak summary nothing is drawn. The
 * visible texts and the spoken label are built from the same two strings.
 */
import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, MIN_TOUCH, radii, Touchable, usePalette, VemuIcon } from '@/ui';
import { spoken } from '../format';
import { useStreakChip } from '../hooks';

export const StreakChip = ({ onPress }: { onPress: () => void }) => {
  const { t } = useTranslator();
  const { accentSoft, surfaceSunken } = usePalette();
  // Ties the chip to the hint at its end. That text is not displayed, but an ARIA description may
  // refer to a hidden element.
  const hintId = useId();
  const chip = useStreakChip();
  if (!chip) return null;
  const main =
    chip.kind === 'days'
      ? t('gamification.streak.days', { n: chip.days })
      : t(`gamification.streak.${chip.kind}`);
  // False when no rest day is saved, which spoken skips and React does not draw.
  const rest =
    chip.restDaysSaved > 0 && t('gamification.streak.restDays', { n: chip.restDaysSaved });
  return (
    <Touchable
      label={spoken(main, rest)}
      describedBy={hintId}
      onPress={onPress}
      slop={(MIN_TOUCH - HEIGHT) / 2}
      testID="streak-chip"
      style={(pressed) => [CHIP, { backgroundColor: pressed ? surfaceSunken : accentSoft }]}
    >
      <VemuIcon name="streak" size={24} />
      <View style={TEXTS}>
        <AppText variant="caption" bold tone="warm">
          {main}
        </AppText>
        {rest && (
          <AppText variant="caption" tone="muted">
            {rest}
          </AppText>
        )}
      </View>
      <AppText id={hintId} style={{ display: 'none' }}>
        {t('gamification.streak.hint')}
      </AppText>
    </Touchable>
  );
};

/**
 * Serves as both the minimum height and the base of the slop, which adds half of what is lacking
 * on each side. If MIN_TOUCH were 44, that would be 6.
 */
const HEIGHT = 32;

const CHIP: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  alignSelf: 'flex-start',
  gap: 6,
  maxWidth: '100%',
  minHeight: HEIGHT,
  paddingVertical: 4,
  paddingStart: 8,
  paddingEnd: 12,
  borderRadius: radii.md,
};

const TEXTS: ViewStyle = { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 };
