/*
 * Lists the periods in which a dose was taken, with the weights that fall in each. A hook reads
 * the taken doses from the medication database, joins them with the weight entries and lets the
 * native core work out the periods. The screen then tells three outcomes apart: null for a
 * refusal, an empty list, and periods to show as cards. The cards only format what the core
 * returned.
 */
import { type DosePeriod, dosePeriods } from '@native/gelto-core-rn';
import { useMemo } from 'react';
import { usePreferences, useServices, useSteadyNow } from '@/app/services';
import { EmptyState } from '@/features/companion';
import {
  type DoseUnit,
  formatDoseInline,
  readTakenDoses,
  useDisplayName,
  useMedications,
} from '@/features/medication';
import { keepNumbers } from '@/i18n';
import { AppText, Card, Chip, InfoNote, Screen } from '@/ui';
import { Caption, Heading, Title } from '../components/texts';
import { useWeightEntries } from '../hooks';
import { useBodyTexts } from '../useBodyTexts';
import { weightPointsOf } from '../weights/chart';

/** The weights that were logged while each dose was taken. It explains nothing, and says so. */
export const DosePeriodsScreen = () => {
  const { t } = useBodyTexts();
  const periods = useDosePeriods();
  const nameOf = useDisplayName();
  // Maps medication ids to display names. A period whose medication is not in the list gets
  // undefined, and its card falls back to a general name.
  const names = new Map(useMedications().map((each) => [each.id, nameOf(each)]));
  // The key joins medication, start, amount and unit, so two medications that start at the same
  // moment stay apart, and so do two doses of one medication.
  return (
    <Screen testID="dose-periods-screen">
      <Title title={t('body.report.title')} />
      <InfoNote testID="report-disclaimer">{t('body.report.disclaimer')}</InfoNote>
      {periods === null && (
        <AppText tone="muted" testID="report-unavailable">
          {t('body.report.unavailable')}
        </AppText>
      )}
      {periods?.length === 0 && <EmptyState pose="calm" text={t('body.report.empty')} />}
      {periods?.map((period) => (
        <PeriodCard
          key={`${period.medicationId} ${period.from} ${period.amount} ${period.unit}`}
          period={period}
          name={names.get(period.medicationId)}
        />
      ))}
    </Screen>
  );
};

/** A dose may be logged a moment ahead of the clock. */
const AHEAD_MS = 60_000;

/** Null when the core refuses. */
const useDosePeriods = () => {
  const { medication } = useServices();
  const now = useSteadyNow(medication);
  const entries = useWeightEntries();
  // The database read happens inside the memo, so it is repeated when the medication service, the
  // steady time or the weight entries change, and not on every render.
  return useMemo(() => {
    const { db } = medication;
    // At 12:00:00 the range ends at 12:01:00, so a dose stamped 12:00:40 still counts. The start
    // is the epoch, which takes in the whole dose history and not just a recent stretch.
    const until = new Date(now.getTime() + AHEAD_MS).toISOString();
    const doses = readTakenDoses(db, new Date(0).toISOString(), until);
    const result = dosePeriods(doses, weightPointsOf(entries));
    // Keeps a refusal apart from an empty result: null leads to the unavailable text, an empty
    // list to the empty state.
    return result.ok ? result.value : null;
  }, [medication, now, entries]);
};

/**
 * Shows the change only with both end weights, a change that is not null and at least two
 * weigh-ins, because a single weight has nothing to be compared with. A change of 0 passes the
 * null test and is shown.
 */
const PeriodCard = ({ period, name }: { period: DosePeriod; name: string | undefined }) => {
  const { t, instantDay, weight, weightDifference } = useBodyTexts();
  const preferences = usePreferences();
  const { amount, unit, from, to, weeks, weighIns, firstWeight, lastWeight, changeKg } = period;
  // An empty name falls back like a missing one. Weeks are rounded and kept from going below zero:
  // 2.4 gives 2, and -0.6 rounds to -1 and then becomes 0.
  return (
    <Card style={{ gap: 8 }} testID="report-period">
      <Heading>
        {t('body.report.dose', {
          medication: name || t('body.report.medicationFallback'),
          dose: formatDoseInline(amount, unit as DoseUnit, preferences, t),
        })}
      </Heading>
      <Caption>
        {keepNumbers(t('body.report.dates', { from: instantDay(from), to: instantDay(to) }))}
      </Caption>
      <Chip
        tone="soft"
        label={t('body.report.span', { weeks: Math.max(0, Math.round(weeks)), count: weighIns })}
      />
      {firstWeight && lastWeight && changeKg !== null && weighIns >= 2 ? (
        <>
          <AppText variant="callout">
            {t('body.report.firstLast', {
              first: weight(firstWeight.kg),
              last: weight(lastWeight.kg),
            })}
          </AppText>
          <AppText bold testID="report-change">
            {t('body.report.change', { change: weightDifference(changeKg) })}
          </AppText>
        </>
      ) : (
        <AppText variant="callout" tone="muted">
          {t('body.report.noWeights')}
        </AppText>
      )}
    </Card>
  );
};
