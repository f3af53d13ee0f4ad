import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useNow, usePreferences } from '@/app/services';
import {
  doseTitle,
  formatCountdown,
  formatNameAndDose,
  formatPastDose,
  formatWhen,
  type Intake,
  type NextDose,
  type OpenDose,
  useNextDose,
  useTodaysIntakes,
  weekdayLabel,
} from '@/features/medication';
import {
  type DatePreferences,
  formatDate,
  formatTime,
  keepNumbers,
  shapeDigits,
  type Translator,
  useTranslator,
} from '@/i18n';
import { weekdayOf } from '@/platform/time';
import {
  AppText,
  Button,
  Card,
  DottedLine,
  Icon,
  radii,
  spacing,
  Touchable,
  useFontScale,
  usePalette,
  VemuIcon,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';

/** The next dose of all medications, and the button that logs it. */
export const NextDoseCard = () => {
  const next = useNextDose();
  return (
    <Card tone="warm" testID="next-dose" style={{ padding: spacing.md }}>
      {next ? <Due next={next} /> : <NothingDue />}
    </Card>
  );
};

const Due = ({ next }: { next: NextDose }) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { medicationId, displayName, stillOpen, logScheduledFor, isLogWanted, cycle } = next;
  const intakes = useTodaysIntakes();
  const own = intakes.find((intake) => intake.medicationId === medicationId);
  const logThisDose = t('medication.nextDose.logDoseFor', { name: displayName });
  const logDose = () =>
    navigation.navigate('DoseLog', {
      medicationId,
      ...(logScheduledFor !== null && { scheduledFor: logScheduledFor }),
    });
  return (
    <>
      <View style={HEAD}>
        <VemuIcon name="dose" size={48} />
        <When next={next} />
        {(!next.countdown.due || next.day === 'today') && <TimeLeft next={next} />}
      </View>
      <Treatment cycle={cycle} week={next.week} />
      {stillOpen && <StillOpen scheduledFor={stillOpen} />}
      {own && <Taken {...own} />}
      <Button
        kind={isLogWanted ? 'primary' : 'secondary'}
        icon="syringe"
        // Whoever means the other one must see that this is not its button.
        label={next.openElsewhere.length > 0 ? logThisDose : t('medication.nextDose.logDose')}
        accessibilityLabel={logThisDose}
        onPress={logDose}
        testID="next-dose-log"
      />
      {next.openElsewhere.map((dose) => (
        <OpenElsewhere key={dose.medicationId} {...dose} />
      ))}
      <TakenOfOthers intakes={intakes.filter((intake) => intake !== own)} />
    </>
  );
};

const NothingDue = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const intakes = useTodaysIntakes();
  return (
    <>
      <View style={HEAD}>
        <VemuIcon name="dose" size={48} />
        <Words title={t('medication.nextDose.title')}>
          <AppText>{t('medication.nextDose.none')}</AppText>
        </Words>
      </View>
      <Button
        icon="plus"
        label={t('medication.nextDose.add')}
        onPress={() => navigation.navigate('MedicationEdit')}
        testID="next-dose-add"
      />
      <TakenOfOthers intakes={intakes} />
    </>
  );
};

const Words = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={[WORDS, { flexBasis: 120 * useFontScale() }]}>
    <AppText variant="caption" weight="bold" tone="warm" accessibilityRole="header">
      {title}
    </AppText>
    {children}
  </View>
);

const When = ({ next }: { next: NextDose }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useNow();
  const { displayName, doseAmount, doseUnit } = next;
  const at = new Date(next.at);
  const date = formatDate(at, preferences, t);
  const medication = keepNumbers(
    formatNameAndDose(displayName, doseAmount, doseUnit, preferences, t),
  );
  return (
    <Words title={doseTitle(at, now, t)}>
      <AppText variant="heading" testID="next-dose-day">
        {at > now ? dayAndTime(next, preferences, t) : formatWhen(at, now, preferences, t)}
      </AppText>
      <DottedLine tone="muted" testID="next-dose-when">
        {t('home.heroDate', { date, medication })}
      </DottedLine>
    </Words>
  );
};

const dayAndTime = ({ at, day }: NextDose, preferences: DatePreferences, t: Translator): string => {
  const date = new Date(at);
  const time = formatTime(date, preferences);
  return day === 'other'
    ? t('home.when.other', { weekday: weekdayLabel(weekdayOf(date), t), time })
    : t(`home.when.${day}`, { time });
};

/**
 * While an earlier dose waits for its entry, the button means that one. Said here, so that nobody
 * takes the days left until the next dose for a sign that today's was taken.
 */
const StillOpen = ({ scheduledFor }: { scheduledFor: string }) => (
  <DottedLine weight="bold" tone="warm" testID="next-dose-open">
    {useOpenSince()(scheduledFor)}
  </DottedLine>
);

const TakenOfOthers = ({ intakes }: { intakes: readonly Intake[] }) =>
  intakes.map((intake) => (
    <Taken key={intake.medicationId} name={intake.displayName} {...intake} />
  ));

/** Whether today's was taken, so that nobody takes it again or forgets it. Named beside another one. */
const Taken = ({ name, at, status, form }: Intake & { name?: string }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useNow();
  return (
    <View testID={`next-dose-${status}`}>
      {name && (
        <AppText variant="caption" weight="bold">
          {name}
        </AppText>
      )}
      <DottedLine weight="bold" tone={status === 'taken' ? 'primaryInk' : 'warm'}>
        {formatPastDose(new Date(at), status, now, preferences, t, form)}
      </DottedLine>
    </View>
  );
};

/** A tablet that comes sooner must not hide an injection that nobody has logged. */
const OpenElsewhere = ({ medicationId, displayName, scheduledFor }: OpenDose) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const openSince = useOpenSince();
  const { accentStrong } = usePalette();
  return (
    <Touchable
      label={[
        t('medication.nextDose.logDoseFor', { name: displayName }),
        openSince(scheduledFor),
      ].join(t('medication.metaSeparator'))}
      onPress={() => navigation.navigate('DoseLog', { medicationId, scheduledFor })}
      testID="next-dose-elsewhere"
      style={ELSEWHERE}
    >
      <View style={{ flex: 1 }}>
        <AppText variant="caption" weight="bold">
          {displayName}
        </AppText>
        <DottedLine weight="bold" tone="warm">
          {openSince(scheduledFor)}
        </DottedLine>
      </View>
      <Icon name="chevronForward" size={20} color={accentStrong} />
    </Touchable>
  );
};

const useOpenSince = (): ((scheduledFor: string) => string) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useNow();
  return (scheduledFor) => formatPastDose(new Date(scheduledFor), 'open', now, preferences, t);
};

const TimeLeft = ({ next: { countdown } }: { next: NextDose }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const { days, hours, minutes, due } = countdown;
  const figure = () => {
    if (due) return t('home.left.now');
    return days > 0 ? String(days) : `${hours}:${String(minutes).padStart(2, '0')}`;
  };
  return (
    <View
      role="img"
      aria-label={formatCountdown(countdown, t)}
      testID="next-dose-countdown"
      style={[LEFT, { backgroundColor: usePalette().surface }]}
    >
      <AppText variant="title" tone="warm">
        {shapeDigits(figure(), preferences.digits)}
      </AppText>
      {!due && (
        <AppText variant="micro" tone="muted">
          {days > 0 ? t('home.left.days', { count: days }) : t('home.left.hours')}
        </AppText>
      )}
    </View>
  );
};

/** How far it is. Each medication can be in another week. */
const Treatment = ({ cycle, week }: Pick<NextDose, 'cycle' | 'week'>) => {
  const { t } = useTranslator();
  if (!cycle && week === null) return null;
  return (
    <View testID="next-dose-cycle" style={{ gap: 6 }}>
      <View style={LABELS}>
        {cycle && (
          <AppText variant="caption" weight="bold">
            {t('home.cycleDay', cycle)}
          </AppText>
        )}
        {week !== null && (
          <AppText variant="caption" tone="muted">
            {t('home.week', { week })}
          </AppText>
        )}
      </View>
      {cycle && <Segments {...cycle} />}
    </View>
  );
};

const Segments = ({ length, day }: NonNullable<NextDose['cycle']>) => {
  const { accent, accentStrong, surface } = usePalette();
  const colorOf = (segment: number) => {
    if (segment === day) return accent;
    return segment < day ? accentStrong : surface;
  };
  return (
    <View aria-hidden style={SEGMENTS}>
      {Array.from({ length }, (_, index) => index + 1).map((segment) => (
        <View
          key={segment}
          style={[SEGMENT, segment === day && TODAY, { backgroundColor: colorOf(segment) }]}
        />
      ))}
    </View>
  );
};

// With large text the time left moves below the words and takes the width there.
const HEAD: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 };

const WORDS: ViewStyle = { flexGrow: 1000, flexShrink: 1, gap: 2 };

const LEFT: ViewStyle = {
  flexGrow: 1,
  alignItems: 'center',
  justifyContent: 'center',
  minWidth: 72,
  minHeight: 64,
  paddingHorizontal: 8,
  paddingVertical: 6,
  borderRadius: radii.md,
};

const ELSEWHERE: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 };

const LABELS: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'space-between',
  columnGap: 12,
};

const SEGMENTS: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 4, height: 14 };

const SEGMENT: ViewStyle = { flex: 1, height: 8, borderRadius: 4 };

// Told by its height as well: the two colours are close to each other in the dark.
const TODAY: ViewStyle = { height: 14, borderRadius: 7 };
