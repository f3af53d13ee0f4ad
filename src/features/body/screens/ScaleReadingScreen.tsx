/*
 * Takes numbers typed in from a scale, with one date and time for all of them, and either adds
 * them or replaces those typed in earlier for a given time. The form holds `when` and `values`; a
 * metric without a value is a button, and one with a value is a card with a picker. Both go
 * through `hold`, which moves a metric from one group to the other. Saving checks the form first,
 * then writes through `saveOnce` and closes the screen.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useNow, useSaving, useTodaysForm } from '@/app/services';
import {
  addDays,
  clampDay,
  clockText,
  dayOf,
  instantOfForm,
  localDateParts,
} from '@/platform/time';
import {
  Button,
  Card,
  FormFooter,
  InfoNote,
  Row,
  Screen,
  useFocusAfter,
  ValuePicker,
  WhenPicker,
  whenErrors,
} from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { Title } from '../components/texts';
import { useBodyService, useScaleReadings } from '../hooks';
import { MANUAL_METRICS, type ManualMetric, METRIC_SPECS, type MetricValues } from '../records';
import { useBodyTexts } from '../useBodyTexts';

/** The numbers of any scale, typed in for one time; with `editAt`, those typed in for that time. */
export const ScaleReadingScreen = ({ navigation, route }: RouteProps<'ScaleReading'>) => {
  const { t, day, decimal } = useBodyTexts();
  const service = useBodyService();
  const now = useNow();
  const readings = useScaleReadings();
  // Held in state so that the selection is made once, at the first render. Later changes to the
  // readings, such as those from this screen's own save or delete, cannot switch the form between
  // editing and adding. Readings from other sources at the same time are left out.
  const [edited] = useState(() =>
    readings.filter((one) => one.source === 'manual' && one.measuredAt === route.params?.editAt),
  );
  // Taken from the readings found and not from the route, so a route time that matches no manual
  // reading gives undefined and the screen works as a new entry.
  const editAt = edited[0]?.measuredAt;
  const [{ when, values }, setForm] = useTodaysForm(
    () => ({
      when: editAt ? localDateParts(new Date(editAt)) : lastStep(now),
      values: Object.fromEntries(
        edited.map(({ metric, value }) => [metric, value]),
      ) as MetricValues,
    }),
    'minute',
  );
  const { errors, setErrors, saveOnce } = useSaving();
  const close = () => goBackOrHome(navigation);

  const today = dayOf(now);
  // Decides which metrics appear as buttons and also whether there is anything to save.
  const missing = MANUAL_METRICS.filter((metric) => values[metric] === undefined);
  // A metric is a button or a card, and the focus follows it from the one to the other.
  const [touched, setTouched] = useState<ManualMetric>();
  const place = useRef<View>(null);
  const placeOf = (metric: ManualMetric) => (metric === touched ? place : undefined);
  // The count changes when a metric is added or removed but not when its value moves, so turning a
  // picker does not pull the focus. `placeOf` puts the ref on the touched metric alone, in
  // whichever of its two forms is drawn.
  useFocusAfter(missing.length, place, 'control');
  // Undefined takes the metric out: its key stays in `values`, but `missing` tests the value and
  // so lists it as a button again. Earlier errors are cleared because they may no longer apply.
  const hold = (metric: ManualMetric, value: number | undefined) => {
    setForm((held) => ({ ...held, values: { ...held.values, [metric]: value } }));
    setTouched(metric);
    setErrors([]);
  };
  const save = () => {
    const chosen = instantOfForm(editAt, when.date, when.time);
    // An empty form is an error only when every metric is missing; one value is enough. The time
    // is checked against the service's clock at the press, as `now` comes from the last render.
    // Both kinds of error can show together.
    const found = [
      ...(missing.length === MANUAL_METRICS.length ? (['body.scale.nothing'] as const) : []),
      ...whenErrors(chosen, editAt ?? null, service.clock()),
    ];
    setErrors(found);
    if (found.length > 0) return;
    const at = new Date(chosen ?? now);
    // Replacing needs the old time as well as the new one, since the person may have moved the
    // reading to another time while editing.
    saveOnce(
      () =>
        editAt
          ? service.replaceScaleReading(editAt, at, values)
          : service.addScaleReading(at, values),
      close,
    );
  };

  return (
    <Screen
      testID="scale-reading-screen"
      footer={
        <FormFooter errors={errors}>
          <Button
            label={t(editAt ? 'body.scale.saveChanges' : 'body.scale.save')}
            onPress={save}
            testID="scale-save"
          />
        </FormFooter>
      }
    >
      <Title title={t('body.scale.title')} lead={t('body.scale.intro')} />
      <Card>
        <WhenPicker
          {...when}
          onChange={(change) => {
            // The picker may report just a part of the time, so the change is merged: picking
            // another date keeps the clock time.
            setForm((held) => ({ ...held, when: { ...held.when, ...change } }));
            setErrors([]);
          }}
          min={clampDay(addDays(today, -365), undefined, when.date)}
          max={today}
          today={today}
          dateLabel={t('body.scale.date')}
          timeLabel={t('body.scale.time')}
          formatDay={day}
          formatNumber={decimal}
          minuteStep={MINUTE_STEP}
          testID="scale-when"
        />
      </Card>
      {missing.length > 0 && (
        <Card>
          <Row>
            {missing.map((metric) => (
              <View key={metric} ref={placeOf(metric)} style={{ maxWidth: '100%' }}>
                <Button
                  kind="secondary"
                  size="small"
                  icon="plus"
                  label={t(`body.trends.metrics.${metric}`)}
                  accessibilityLabel={t('body.scale.add', {
                    metric: t(`body.trends.metrics.${metric}`),
                  })}
                  onPress={() => hold(metric, START_VALUES[metric])}
                  testID={`scale-add-${metric}`}
                />
              </View>
            ))}
          </Row>
        </Card>
      )}
      {MANUAL_METRICS.map((metric) => {
        // Zero would still get a card, because the test below is for undefined and not for truth.
        const value = values[metric];
        return (
          value !== undefined && (
            <View key={metric} ref={placeOf(metric)}>
              <MetricCard metric={metric} value={value} onChange={(next) => hold(metric, next)} />
            </View>
          )
        );
      })}
      <InfoNote>{t('body.trends.estimateNote')}</InfoNote>
      {editAt && (
        <Button
          kind="destructive"
          icon="trash"
          label={t('body.scale.delete')}
          onPress={() => saveOnce(() => service.removeManualReadingsAt(editAt), close)}
          testID="scale-delete"
        />
      )}
    </Screen>
  );
};

/**
 * Shared by the picker and `lastStep`, which have to agree. At 10:43 the start is 10 * 60 + 43 - 3
 * = 640 minutes, which is 10:40; rounding up would give a time that is still to come.
 */
const MINUTE_STEP = 5;

/**
 * Where a picker opens when its metric is added. The value counts as entered from that moment and
 * is saved even if the picker is not moved. The `Record` type demands a start for any metric added
 * to `ManualMetric`.
 */
const START_VALUES: Record<ManualMetric, number> = {
  body_fat_pct: 25,
  muscle_kg: 50,
  water_pct: 55,
  bone_kg: 3,
  visceral: 8,
  bmr_kcal: 1500,
};

/** The latest time that the picker's steps reach. */
const lastStep = (now: Date) => ({
  date: dayOf(now),
  time: clockText(now.getHours() * 60 + now.getMinutes() - (now.getMinutes() % MINUTE_STEP)),
});

type MetricCardProps = {
  metric: ManualMetric;
  value: number;
  /** Undefined leaves the metric out. */
  onChange: (value: number | undefined) => void;
};

/**
 * Moving the picker and removing the metric use the same `onChange`; removal passes undefined,
 * upon which the parent drops this card and offers the button again.
 */
const MetricCard = ({ metric, value, onChange }: MetricCardProps) => {
  const { t, decimal } = useBodyTexts();
  // The limits and the precision come from the metric's spec, so a new metric needs no change
  // here. The unit `index` stands for a bare number and gets no unit text.
  const { min, max, step, decimals, unit } = METRIC_SPECS[metric];
  const name = t(`body.trends.metrics.${metric}`);
  return (
    <Card>
      <ValuePicker
        value={value}
        onChange={onChange}
        min={min}
        max={max}
        step={step}
        majorEvery={step < 1 ? 10 : 50}
        format={(number) => decimal(number, decimals)}
        unit={unit === 'index' ? undefined : t(`body.trends.units.${unit}`)}
        label={name}
        caption={name}
        size="compact"
        testID={`scale-${metric}`}
      />
      <Button
        kind="ghost"
        size="small"
        icon="close"
        label={t('body.scale.removeMetric', { metric: name })}
        onPress={() => onChange(undefined)}
        testID={`scale-remove-${metric}`}
      />
    </Card>
  );
};
