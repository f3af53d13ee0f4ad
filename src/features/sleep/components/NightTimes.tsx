import { type ReactNode, useRef } from 'react';
import { View } from 'react-native';
import { useNow, usePreferences, useServices } from '@/app/services';
import { formatDayMonth, shapeDigits, useTranslator } from '@/i18n';
import { addDays, clampDay, clockText, type DayKey, dateOfKey, dayOf } from '@/platform/time';
import {
  AppText,
  Button,
  Card,
  DayPicker,
  Icon,
  IconBadge,
  radii,
  useFocusAfter,
  usePalette,
  ValuePicker,
} from '@/ui';
import {
  bedRange,
  firstBedtime,
  localOf,
  proposeBedtime,
  RULER_STEP,
  type SleepForm,
  timesOf,
  turnWaking,
  wakeRange,
  wokeNow,
} from '../form';
import { useNightToRepeat, useSleepList } from '../hooks';
import type { SleepSpan } from '../records';
import { CardHead } from './CardHead';

const EARLIEST_DAYS_BACK = 365;

type NightTimesProps = { form: SleepForm; onChange: (part: Partial<SleepForm>) => void };

/** The morning, the bedtime and the wake-up time of a night. */
export const NightTimes = ({ form, onChange }: NightTimesProps) => {
  const { t } = useTranslator();
  const { clock } = useServices();
  const preferences = usePreferences();
  const today = dayOf(useNow());
  const lastNight = useNightToRepeat();
  const sleeps = useSleepList();
  const bedtime = useRef<View>(null);
  const { day, bed, wake } = form;
  useFocusAfter(bed === null, bedtime, 'control');
  const change = (part: Partial<SleepForm>) => onChange({ proposed: null, ...part });
  const earliest = addDays(today, -EARLIEST_DAYS_BACK);
  const dayText = (key: DayKey) => formatDayMonth(dateOfKey(key), preferences, t);
  const timeText = (minutes: number) => shapeDigits(clockText(minutes), preferences.digits);
  const ruler = { step: RULER_STEP, majorEvery: 12, format: timeText };
  return (
    <>
      {bed === null && lastNight && (
        <LikeLast night={lastNight} timeText={timeText} onChange={onChange} />
      )}
      <Card>
        <DayPicker
          label={t('sleep.entry.morning')}
          value={day}
          onChange={(picked) =>
            change({
              day: picked,
              // One that was not moved is proposed anew.
              bed: bed === wake ? firstBedtime({ day: picked, wake }, today) : bed,
            })
          }
          // What is shown is what is saved, also for a night from long ago or another time zone.
          min={clampDay(earliest, undefined, day)}
          max={clampDay(today, day)}
          today={today}
          format={dayText}
          testID="sleep-day"
        />
      </Card>
      <TimeCard
        icon={<IconBadge art="sleep" size={40} />}
        title={t('sleep.entry.start')}
        caption={bed === null ? undefined : dayText(localOf(day, bed).date)}
      >
        <View ref={bedtime} style={{ gap: 14 }}>
          {bed === null ? (
            <>
              <AppText tone="muted">{t('sleep.entry.startUnset')}</AppText>
              <Button
                kind="secondary"
                label={t('sleep.entry.setStart')}
                onPress={() => onChange(proposeBedtime(form, today, sleeps))}
                testID="sleep-set-bedtime"
              />
            </>
          ) : (
            <ValuePicker
              {...ruler}
              {...bedRange(bed, wake)}
              label={t('sleep.entry.start')}
              value={bed}
              onChange={(picked) => change({ bed: picked })}
              testID="sleep-bed"
            />
          )}
        </View>
      </TimeCard>
      <TimeCard icon={<Sunrise />} title={t('sleep.entry.end')} caption={dayText(day)}>
        <ValuePicker
          {...ruler}
          {...wakeRange(wake)}
          label={t('sleep.entry.end')}
          value={wake}
          onChange={(picked) => onChange(turnWaking(form, picked, today))}
          testID="sleep-wake"
        />
        <Button
          kind="secondary"
          label={t('sleep.entry.now')}
          onPress={() => change(wokeNow(clock(), form.proposed ?? bed))}
        />
      </TimeCard>
    </>
  );
};

type LikeLastProps = Pick<NightTimesProps, 'onChange'> & {
  night: SleepSpan;
  timeText: (minutes: number) => string;
};

const LikeLast = ({ night, timeText, onChange }: LikeLastProps) => {
  const { t } = useTranslator();
  const { bed, wake } = timesOf(night);
  return (
    <Button
      kind="secondary"
      icon="history"
      label={t('sleep.entry.likeLast', { bed: timeText(bed), wake: timeText(wake) })}
      onPress={() => onChange({ bed, wake })}
      testID="sleep-like-last"
    />
  );
};

type TimeCardProps = { icon: ReactNode; title: string; caption?: string; children: ReactNode };

const TimeCard = ({ icon, title, caption, children }: TimeCardProps) => (
  <Card>
    <CardHead icon={icon} title={title}>
      {caption && (
        <AppText variant="caption" tone="muted">
          {caption}
        </AppText>
      )}
    </CardHead>
    {children}
  </Card>
);

const Sunrise = () => {
  const { accentSoft, accentStrong } = usePalette();
  return (
    <View style={{ padding: 9, borderRadius: radii.pill, backgroundColor: accentSoft }}>
      <Icon
        d="M2 17h20M7 21h10M7 17a5 5 0 0 1 10 0M12 5v3M4.2 9.2l2 2M19.8 9.2l-2 2"
        color={accentStrong}
      />
    </View>
  );
};
