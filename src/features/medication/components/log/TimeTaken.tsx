import { type RefObject, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useNow, usePreferences, useServices } from '@/app/services';
import { bidiIsolate, shapeDigits, useTranslator } from '@/i18n';
import { dayOf } from '@/platform/time';
import { Button, InfoRow, spacing, useFocusAfter, WhenPicker } from '@/ui';
import { formatIsoDate, formatPast } from '../../format';
import type { DoseLogEntry } from '../../records';
import { type DoseForm, intakeDays, intakeOf, thisMinute } from './form';

type TimeTakenProps = {
  form: DoseForm;
  log: DoseLogEntry | null;
  isOpen: boolean;
  onToggle: () => void;
  onChange: (change: Partial<DoseForm>) => void;
  nowRef: RefObject<View | null>;
  doubt: Doubt | null;
};

/** Whether this coming dose was taken, or the one before it, at its time. */
export type Doubt = { slot: string | null; before: string | null };

/** When the dose was taken: a line to read, and the pickers once it is pressed. */
export const TimeTaken = ({
  form,
  log,
  isOpen,
  onToggle,
  onChange,
  nowRef,
  doubt,
}: TimeTakenProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const { digits } = preferences;
  const now = useNow();
  const { clock } = useServices();
  const today = dayOf(now);
  const intake = intakeOf(form);
  const before = doubt?.before;
  // Whoever has scrolled to the injection sites sees what is asked.
  const row = useRef<View>(null);
  useFocusAfter(doubt, row, 'control');
  return (
    <View ref={row} testID="dose-time">
      <InfoRow
        label={t('medication.log.takenAt')}
        value={
          intake === null
            ? bidiIsolate(shapeDigits(`${form.date} ${form.time}`, digits))
            : formatPast(new Date(intake), now, preferences, t)
        }
        icon="edit"
        expanded={isOpen}
        onPress={onToggle}
      />
      {isOpen && (
        <View style={{ gap: spacing.md, padding: spacing.md, paddingTop: 0 }}>
          {/* First, so that a small phone shows it beside the time that it would change. */}
          <View ref={nowRef} style={BUTTONS}>
            <Button
              kind="secondary"
              size="small"
              // As a time too, or the other one reads like the name of the dose.
              label={before ? formatPast(now, now, preferences, t) : t('medication.log.now')}
              onPress={() => onChange(thisMinute(clock()))}
              testID="dose-now"
            />
            {before && (
              <Button
                kind="secondary"
                size="small"
                label={formatPast(new Date(before), now, preferences, t)}
                onPress={() => onChange(thisMinute(new Date(before)))}
                testID="dose-before"
              />
            )}
          </View>
          <WhenPicker
            date={form.date}
            time={form.time}
            onChange={onChange}
            {...intakeDays(log, today)}
            today={today}
            dateLabel={t('medication.log.date')}
            timeLabel={t('medication.log.time')}
            formatDay={(day) => formatIsoDate(day, preferences, t) ?? day}
            formatNumber={(value) => shapeDigits(String(value), digits)}
            testID="dose-when"
          />
        </View>
      )}
    </View>
  );
};

const BUTTONS: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'flex-end',
  gap: spacing.sm,
};
