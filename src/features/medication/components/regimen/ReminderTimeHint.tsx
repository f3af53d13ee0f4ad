/*
 * Tells the reminder time of a regimen and explains it in a line below, with a link to change it
 * if the parent passes a handler. It changes nothing itself: the link only calls that handler, and
 * once the handler is left out, the text remains without the link.
 */
import { View } from 'react-native';
import { useDigits } from '@/app/services';
import { bidiIsolate, shapeDigits, useTranslator } from '@/i18n';
import { AppText } from '@/ui';
import { TextLink } from '../TextLink';

type ReminderTimeHintProps = {
  time: string;
  /** Absent once the time can be changed beside it. */
  onChangeTime?: () => void;
};

/** For a weekly injection, where the day is all that matters. */
export const ReminderTimeHint = ({ time, onChangeTime }: ReminderTimeHintProps) => {
  const { t } = useTranslator();
  // The time appears twice, alone and within the hint. Only the one inside the sentence is
  // isolated, where surrounding right-to-left text could reorder it.
  const shown = shapeDigits(time, useDigits());
  return (
    <View style={{ gap: 6 }}>
      <View style={{ flexDirection: 'row', alignItems: 'baseline', gap: 16 }}>
        <AppText weight="semibold" style={{ flex: 1 }}>
          {t('medication.regimen.reminderTime')}
        </AppText>
        <AppText bold>{shown}</AppText>
      </View>
      <AppText variant="caption" tone="muted">
        {t('medication.regimen.reminderTimeHint', { time: bidiIsolate(shown) })}
      </AppText>
      {onChangeTime && (
        <TextLink label={t('medication.regimen.changeTime')} onPress={onChangeTime} />
      )}
    </View>
  );
};
