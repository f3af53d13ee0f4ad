/*
 * Asks for the first schedule of a medication during onboarding and saves it as a regimen before
 * going on. The answers are kept apart, and everything else is derived from them on each render:
 * the frequency, the time, the first answer still missing and whether the button is enabled. The
 * catalog limits the frequencies on offer; when none of them fits this screen, it shows a text
 * that puts the schedule off and lets the user pass. A schedule that fails validation does not
 * hold the user here either.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { saveErrors, useDigits, usePreferences, useServices } from '@/app/services';
import { JourneyHeader, SceneAbove, StepScreen } from '@/features/onboarding';
import { shapeDigits, type TextKey, useTranslator, weekOf } from '@/i18n';
import { dayOf } from '@/platform/time';
import { deviceTimeZone } from '@/platform/time-zone';
import {
  AppText,
  Button,
  Card,
  Choices,
  FootNote,
  StatTile,
  spacing,
  useAnswerInSight,
  useFocusAfter,
  VemuIcon,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { findRecord } from '../catalog';
import { BrandHeader } from '../components/brands/BrandHeader';
import { MedicationIcon } from '../components/MedicationIcon';
import { MissingMedication } from '../components/MissingMedication';
import {
  DAY_PARTS,
  type DayPart,
  dayPartTime,
  isSimple,
  type SimpleFrequency,
} from '../components/regimen/day-part';
import { ReminderTimeHint } from '../components/regimen/ReminderTimeHint';
import { TextLink } from '../components/TextLink';
import { formatDose, weekdayLabel } from '../format';
import { useCatalog, useDisplayName, useMedication, useMedicationService } from '../hooks';
import {
  DEFAULT_REMINDER_TIME,
  type Medication,
  type RecurrenceKind,
  type Weekday,
} from '../records';
import { ValidationError } from '../records/errors';

type ScheduleProps = RouteProps<'OnboardingSchedule'>;

/**
 * `FirstSchedule` is mounted only once the medication is found, so its state and hooks need no
 * empty case.
 */
export const OnboardingScheduleScreen = ({ navigation, route }: ScheduleProps) => {
  const medication = useMedication(route.params.medicationId);
  return medication ? (
    <FirstSchedule medication={medication} navigation={navigation} route={route} />
  ) : (
    <MissingMedication />
  );
};

const FirstSchedule = ({
  medication,
  navigation,
  route,
}: ScheduleProps & { medication: Medication }) => {
  const { t } = useTranslator();
  const { clock } = useServices();
  const service = useMedicationService();
  const { digits, calendar } = usePreferences();
  // Empty for a medication that is not in the catalog. Both simple frequencies are then offered,
  // and a plain card replaces the brand header.
  const record = findRecord(useCatalog(), medication.catalogId);
  // Kinds of recurrence that this screen cannot ask about are filtered out. If a record allows no
  // others, the list is empty, no question is shown and nothing is saved.
  const offered = (record?.allowedRecurrences ?? BOTH).filter(isSimple);
  const [chosen, setFrequency] = useState<SimpleFrequency | null>(null);
  const [weekday, setWeekday] = useState<Weekday | null>(null);
  const [dayPart, setDayPart] = useState<DayPart | null>(null);
  // Matters only where the time is optional: it opens the question about the time of day and takes
  // away the button that asked for it.
  const [wantsTime, setWantsTime] = useState(false);
  const [errors, setErrors] = useState<readonly TextKey[]>([]);
  const dayParts = useRef<View>(null);
  useFocusAfter(wantsTime, dayParts, 'control');

  // A single offer counts as answered and its question is not shown. With only weekly on offer,
  // the weekday question is there at once. Deriving this, instead of storing it, keeps it right if
  // the catalog changes while the screen is open.
  const frequency = offered.length === 1 ? (offered[0] ?? null) : chosen;
  const isWeekly = frequency === 'weekly';
  // A weekly injection can go on with the default reminder time. For the rest a part of the day
  // must be chosen, see `needsTime`, so the default is never saved there without being asked
  // about.
  const isTimeOptional = isWeekly && medication.form === 'injectable';
  const timeOfDay = dayPart ? dayPartTime(dayPart, route.params.wake) : DEFAULT_REMINDER_TIME;
  const needsTime = !isTimeOptional && dayPart === null;
  // The first gap in the order of the questions, or null when there is none. A weekly tablet with
  // nothing answered goes from 'weekday' to 'time' to null; a weekly injection goes from 'weekday'
  // straight to null. The word is also the end of the text key for the note above the button, so a
  // new one needs its own text.
  const missing =
    (!frequency && 'frequency') ||
    (isWeekly && !weekday && 'weekday') ||
    (needsTime && 'time') ||
    null;
  // With nothing on offer 'frequency' stays missing for good, so the length test is what keeps the
  // button usable.
  const isWaiting = offered.length > 0 && missing !== null;
  const { scroller, answer } = useAnswerInSight(missing === null);

  // Saves and goes on, or goes on without saving in two cases: no frequency is on offer, or an
  // earlier press failed validation and the text about doing it later is already on screen. That
  // second press is the user's way past an error that cannot be mended here.
  const goOn = () => {
    if (offered.length > 0 && !errors.includes(LATER)) {
      if (missing) return;
      try {
        // A weekly answer has its weekday by this point, so only a frequency that is not weekly
        // reaches the daily branch. Start date and time zone are read at the press, not at the
        // render, so a screen left open past midnight starts on the new day.
        service.saveRegimen(medication.id, {
          recurrence:
            isWeekly && weekday ? { kind: 'weekly', weekdays: [weekday] } : { kind: 'daily' },
          timeOfDay,
          timeZone: deviceTimeZone(),
          startDate: dayOf(clock()),
          remindersEnabled: true,
          reminderShowsName: false,
        });
      } catch (error) {
        // Nothing on this screen mends a time zone that nobody knows, and nobody is kept here by it.
        setErrors(error instanceof ValidationError ? [LATER] : saveErrors(error));
        // Stays here with the errors in view. After a validation error the next press skips
        // saving; after any other error it tries to save again.
        return;
      }
    }
    // This screen stays in the stack below the next one. Cleared errors mean that someone who
    // comes back sees no old message and that the next press saves again.
    setErrors([]);
    navigation.navigate('OnboardingSex');
  };

  return (
    <StepScreen
      testID="onboarding-schedule"
      scrollRef={scroller}
      errors={errors}
      onward={
        <>
          {isWaiting && <FootNote>{t(`medication.journey.missing.${missing}`)}</FootNote>}
          <Button
            label={t('medication.journey.confirm')}
            disabled={isWaiting}
            onPress={goOn}
            testID="schedule-continue"
          />
        </>
      }
    >
      <JourneyHeader here="OnboardingSchedule" />
      <SceneAbove scene="calendar" size={180} />
      <View style={{ gap: spacing.sm }}>
        <AppText variant="title" accessibilityRole="header">
          {t('medication.journey.title')}
        </AppText>
        <AppText tone="muted">{t('medication.journey.lead')}</AppText>
      </View>
      {record ? <BrandHeader record={record} /> : <OwnMedicationCard medication={medication} />}
      <View style={{ gap: 14 }}>
        <View style={{ flexDirection: 'row', gap: 12 }}>
          <StatTile
            label={t('medication.journey.dose')}
            value={formatDose(medication.doseAmount, medication.doseUnit, { digits }, t)}
          />
          <StatTile
            label={t('medication.journey.frequency')}
            value={t(
              frequency
                ? `medication.journey.frequencies.${frequency}`
                : 'medication.journey.choose',
            )}
          />
        </View>
        <TextLink
          label={t('medication.journey.change')}
          onPress={() => navigation.navigate('MedicationEdit', { medicationId: medication.id })}
        />
      </View>
      {offered.length > 1 && (
        <Choices
          label={t('medication.journey.howOften')}
          look="pill"
          options={offered.map((value) => ({
            value,
            label: t(`medication.journey.frequencies.${value}`),
          }))}
          selected={frequency ? [frequency] : []}
          onSelect={setFrequency}
        />
      )}
      {offered.length === 0 && <AppText tone="muted">{t(LATER)}</AppText>}
      {isWeekly && (
        <Question text={t('medication.journey.whichDay')}>
          <Choices
            label={t('medication.journey.whichDay')}
            look="pill"
            options={weekOf(calendar).map((value) => ({
              value,
              label: weekdayLabel(value, t),
              accessibilityLabel: t(`calendar.weekdays.${value}`),
            }))}
            selected={weekday ? [weekday] : []}
            onSelect={setWeekday}
          />
        </Question>
      )}
      {isTimeOptional && (
        <View ref={answer}>
          <Card>
            <ReminderTimeHint
              time={timeOfDay}
              onChangeTime={wantsTime ? undefined : () => setWantsTime(true)}
            />
          </Card>
        </View>
      )}
      {frequency && (!isTimeOptional || wantsTime) && (
        <Question text={isTimeOptional ? undefined : t('medication.journey.whatTime')}>
          <View ref={dayParts}>
            <DayPartChoice chosen={dayPart} onChoose={setDayPart} wake={route.params.wake} />
          </View>
        </Question>
      )}
      <Card tone="warm" style={{ flexDirection: 'row', alignItems: 'center', padding: 16 }}>
        <VemuIcon name="shield" size={28} />
        <AppText style={{ flex: 1 }}>{t('medication.journey.doctor')}</AppText>
      </Card>
    </StepScreen>
  );
};

/**
 * Both a text to show and a mark: finding it among the errors tells `goOn` that saving has already
 * failed validation.
 */
const LATER = 'medication.journey.later';

/**
 * The order is that of the choices on screen, weekly first.
 */
const BOTH: readonly RecurrenceKind[] = ['weekly', 'daily'];

const OwnMedicationCard = ({ medication }: { medication: Medication }) => {
  const { t } = useTranslator();
  const nameOf = useDisplayName();
  return (
    <Card style={{ flexDirection: 'row', alignItems: 'center' }}>
      <MedicationIcon medication={medication} />
      <View style={{ flex: 1 }}>
        <AppText variant="heading">{nameOf(medication)}</AppText>
        <AppText variant="caption" tone="muted">
          {t(`medication.forms.${medication.form}`)}
        </AppText>
      </View>
    </Card>
  );
};

/**
 * The text is left out when the user opened the question from the reminder card, which has already
 * introduced it.
 */
const Question = ({ text, children }: { text?: string; children: React.ReactNode }) => (
  <View style={{ gap: 10 }}>
    {text && <AppText bold>{text}</AppText>}
    {children}
  </View>
);

/**
 * `wake` comes from the route and may be absent; it is passed on as it is, and `dayPartTime` works
 * out the time with or without it.
 */
type DayPartChoiceProps = {
  chosen: DayPart | null;
  onChoose: (part: DayPart) => void;
  wake?: string;
};

const DayPartChoice = ({ chosen, onChoose, wake }: DayPartChoiceProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  return (
    <Choices
      label={t('medication.journey.whatTime')}
      columns={DAY_PARTS.length}
      options={DAY_PARTS.map((value) => {
        // The same function and the same `wake` give the time that is saved, so the tile and the
        // reminder agree. Digits are shaped for display only.
        const time = shapeDigits(dayPartTime(value, wake), digits);
        const text = t(`medication.journey.parts.${value}`, { time });
        // Narrow tiles would break the line beside the dot and leave it hanging.
        const label = text.replace(t('medication.metaSeparator'), '\n');
        // The tile shows two lines while a screen reader gets the text in one. With " · " as
        // separator, "Morning · 08:00" becomes "Morning" over "08:00". Only the first separator is
        // replaced, and a translation without one stays on a single line.
        return { value, label, accessibilityLabel: text };
      })}
      selected={chosen ? [chosen] : []}
      onSelect={onChoose}
    />
  );
};
