/*
 * Edits how often a dose is due: the kind of recurrence first, then the fields that this kind
 * needs. All values live in the parent's form, and each change goes up as a partial one, so the
 * fields of the other kinds are not touched when the kind changes. For several weekdays or custom
 * times, a sentence made from the current form tells what has been set up. Custom times are added
 * by the parent, which also passes back the reasons for a refusal, but are removed here.
 */
import { View } from 'react-native';
import { useDigits, useNow, usePreferences } from '@/app/services';
import { bidiIsolate, shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Choices,
  Errors,
  Group,
  IconButton,
  LiveArea,
  Panel,
  spacing,
  useMoveFocus,
  ValuePicker,
} from '@/ui';
import { regimenSummary, weekdayLabel } from '../../format';
import { type CustomTime, type ErrorKey, INTERVAL_DAYS, type RecurrenceKind } from '../../records';
import { isSameTime, type RegimenForm, toRegimenDraft } from './form';
import { TimeOfDay } from './TimeOfDay';
import { WeekdayButtons } from './WeekdayButtons';

/**
 * onChange is given only the fields that differ; the parent has to merge them into the form.
 */
type FieldsProps = { form: RegimenForm; onChange: (change: Partial<RegimenForm>) => void };

type RecurrenceFieldsProps = FieldsProps & {
  /**
   * The kinds on offer, in the order in which they are shown. The parent decides which they are.
   */
  kinds: readonly RecurrenceKind[];
  /**
   * Takes no argument: the parent finds the weekday and time to add in the form's newWeekday and
   * newTime.
   */
  onAddTime: () => void;
  /** Why the new time was not added. */
  addErrors: readonly ErrorKey[];
};

export const RecurrenceFields = ({
  form,
  onChange,
  kinds,
  onAddTime,
  addErrors,
}: RecurrenceFieldsProps) => {
  const { t } = useTranslator();
  return (
    <Group label={t('medication.regimen.recurrence')}>
      <Choices
        label={t('medication.regimen.recurrence')}
        look="pill"
        options={kinds.map((value) => ({ value, label: t(`medication.regimen.kinds.${value}`) }))}
        selected={[form.kind]}
        onSelect={(kind) => onChange({ kind })}
      />
      <AppText variant="caption" tone="muted">
        {t(`medication.regimen.kindHelp.${form.kind}`)}
      </AppText>
      {form.kind === 'weekly' && <WeekdayFields form={form} onChange={onChange} />}
      {form.kind === 'every_n_days' && <IntervalField form={form} onChange={onChange} />}
      {form.kind === 'custom' && (
        <CustomFields form={form} onChange={onChange} onAddTime={onAddTime} addErrors={addErrors} />
      )}
    </Group>
  );
};

/**
 * Each press toggles one day: with Monday and Thursday chosen, Thursday leaves Monday alone, while
 * Friday is put at the end. The list is thus in the order of pressing, not of the week, and it
 * becomes empty when the only day is pressed.
 */
const WeekdayFields = ({ form, onChange }: FieldsProps) => {
  const { weekdays } = form;
  return (
    <>
      <WeekdayButtons
        multiple
        selected={weekdays}
        onSelect={(weekday) =>
          onChange({
            weekdays: weekdays.includes(weekday)
              ? weekdays.filter((each) => each !== weekday)
              : [...weekdays, weekday],
          })
        }
      />
      {/* Whoever moves the dose by tapping its new day has left the old one chosen. */}
      <LiveArea>{weekdays.length > 1 && <Summary form={form} />}</LiveArea>
    </>
  );
};

/**
 * Goes through toRegimenDraft, so the sentence describes the form as it stands, with changes that
 * are not saved yet.
 */
const Summary = ({ form }: Pick<FieldsProps, 'form'>) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useNow();
  return (
    <AppText bold testID="regimen-days">
      {regimenSummary(toRegimenDraft(form), now, preferences, t)}
    </AppText>
  );
};

/**
 * The number itself appears in the picker, so the unit is a text of its own. It still gets the
 * count, because its wording can depend on it, as with "day" and "days". The larger marks stand
 * seven days apart, one for each week.
 */
const IntervalField = ({ form: { interval }, onChange }: FieldsProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  return (
    <Panel>
      <ValuePicker
        size="compact"
        {...INTERVAL_DAYS}
        step={1}
        majorEvery={7}
        value={interval}
        onChange={(next) => onChange({ interval: next })}
        format={(value) => shapeDigits(String(value), digits)}
        unit={t('medication.regimen.intervalUnit', { count: interval })}
        label={t('medication.regimen.interval')}
        caption={t('medication.regimen.interval')}
        testID="regimen-interval"
      />
    </Panel>
  );
};

const CustomFields = ({
  form,
  onChange,
  onAddTime,
  addErrors,
}: FieldsProps & Pick<RecurrenceFieldsProps, 'onAddTime' | 'addErrors'>) => {
  const { t } = useTranslator();
  // newWeekday and newTime are only the time being put together. It counts as a dose time once it
  // is in times, which takes a press on the add button.
  const { times, newWeekday, newTime } = form;
  const [fields, moveFocus] = useMoveFocus('control');
  // Takes out whatever isSameTime matches, by value and not by position in the list. The pressed
  // button goes away with its row, so focus is moved to the controls of this section instead of
  // being lost.
  const remove = (time: CustomTime) => {
    onChange({ times: times.filter((each) => !isSameTime(each, time)) });
    moveFocus();
  };
  return (
    <View ref={fields} style={{ gap: spacing.md }}>
      <LiveArea>{times.length > 0 && <TimeList times={times} onRemove={remove} />}</LiveArea>
      <WeekdayButtons
        selected={[newWeekday]}
        onSelect={(weekday) => onChange({ newWeekday: weekday })}
      />
      <TimeOfDay value={newTime} onChange={(time) => onChange({ newTime: time })} />
      <Button
        kind="secondary"
        icon="plus"
        label={t('medication.regimen.addTime')}
        onPress={onAddTime}
        testID="regimen-add-time"
      />
      <Errors keys={addErrors} />
      {/* Whoever adds two times for "twice a day" has them on one weekday only. */}
      <LiveArea>{times.length > 0 && <Summary form={form} />}</LiveArea>
    </View>
  );
};

type TimeListProps = { times: readonly CustomTime[]; onRemove: (time: CustomTime) => void };

/**
 * Weekday and time together make the key of a row, so the list relies on no pair being in it
 * twice. The same time on two weekdays is fine.
 */
const TimeList = ({ times, onRemove }: TimeListProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  return (
    <Panel>
      <AppText variant="caption" tone="muted" bold>
        {t('medication.regimen.customTimes')}
      </AppText>
      {times.map((each) => {
        const weekday = weekdayLabel(each.weekday, t);
        // Only for display, in the digits of the user's choice. onRemove gets the entry itself,
        // whose time is still in its stored form and can be compared. The visible text also
        // isolates the time, so that it keeps its order within a right-to-left sentence.
        const time = shapeDigits(each.time, digits);
        return (
          <View
            key={`${each.weekday} ${each.time}`}
            style={{ flexDirection: 'row', alignItems: 'center', gap: spacing.sm }}
          >
            <AppText weight="semibold" style={{ flex: 1 }}>
              {t('medication.regimen.customTime', { weekday, time: bidiIsolate(time) })}
            </AppText>
            <IconButton
              icon="trash"
              kind="plain"
              accessibilityLabel={t('medication.regimen.removeTime', { weekday, time })}
              onPress={() => onRemove(each)}
            />
          </View>
        );
      })}
    </Panel>
  );
};
