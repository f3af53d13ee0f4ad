import { Fragment, useCallback, useId, useMemo } from 'react';
import { View } from 'react-native';
import { usePreferences } from '@/app/services';
import { EmptyState } from '@/features/companion';
import { formatDate, formatDateTime, formatTime, type Translator, useTranslator } from '@/i18n';
import { localDay, weekdayOf } from '@/platform/time';
import {
  AppText,
  createStyles,
  Icon,
  LongList,
  radii,
  Touchable,
  useFontScale,
  usePalette,
  withAlpha,
} from '@/ui';
import { Later, useNavigation } from '@/ui/navigation';
import { doseStateLabel, formatDose, weekdayLabel } from '../format';
import { groupByDay, type HistoryDay } from '../history/view';
import { placeLabel } from '../injection-sites/places';
import type { Medication } from '../records';
import type { HistoryEntry } from '../schedule';

type HistoryListProps = {
  medication: Medication;
  name: string;
  /** Newest first. */
  entries: readonly HistoryEntry[];
  /** The older entries are still to come. */
  isBeginning: boolean;
};

/** All doses, by day. */
export const HistoryList = ({ medication, name, entries, isBeginning }: HistoryListProps) => {
  const { t } = useTranslator();
  const days = useMemo(() => groupByDay(entries), [entries]);
  const { id, form } = medication;
  const renderDay = useCallback(
    (day: HistoryDay) => <Day day={day} medication={{ id, form, name }} />,
    [id, form, name],
  );
  if (days.length === 0) return <EmptyState pose="note" text={t('medication.history.empty')} />;
  return (
    <>
      {days.slice(0, FIRST_DAYS).map((day) => (
        <Fragment key={keyOf(day)}>{renderDay(day)}</Fragment>
      ))}
      {!isBeginning && (
        <Later>
          <LongList
            items={days.slice(FIRST_DAYS)}
            keyOf={keyOf}
            renderItem={renderDay}
            rowHeight={DAY_HEIGHT}
            gap={18}
          />
        </Later>
      )}
    </>
  );
};

type Named = Pick<Medication, 'id' | 'form'> & { name: string };

const Day = ({ day, medication }: { day: HistoryDay; medication: Named }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const styles = useStyles();
  const date = day.date === null ? null : localDay(day.date);
  return (
    <View style={styles.day}>
      <View style={styles.dayHead}>
        <AppText variant="caption" tone="muted" weight="bold" accessibilityRole="header">
          {date
            ? t('medication.history.dayLabel', {
                weekday: weekdayLabel(weekdayOf(date), t),
                date: formatDate(date, preferences, t),
              })
            : t('medication.history.extra')}
        </AppText>
        <View style={styles.rule} />
      </View>
      {day.entries.map((entry) => (
        <Entry key={rowKey(entry)} entry={entry} medication={medication} />
      ))}
    </View>
  );
};

const Entry = ({ entry, medication }: { entry: HistoryEntry; medication: Named }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const navigation = useNavigation();
  const styles = useStyles();
  const fontScale = useFontScale();
  const { primary, inkMuted, lineStrong } = usePalette();
  const detailsId = useId();
  const { at, log, scheduledFor } = entry;
  const { id: medicationId, name } = medication;
  const state = stateText(entry, medication, t);
  const when = entry.isExtra ? (log?.takenAt ?? null) : scheduledFor;
  const bars = { taken: primary, upcoming: withAlpha(primary, 0x4d / 0xff) } as const;
  // No line begins with the dot.
  const separator = t('medication.metaSeparator').replace(/^ /, '\u00A0');
  const dose = log && formatDose(log.doseAmount, log.doseUnit, preferences, t);
  const details = [
    at && formatTime(new Date(at), preferences),
    log?.injectionSite && placeLabel(t, log.injectionSite),
  ].filter(Boolean);
  return (
    <Touchable
      label={
        when === null
          ? state
          : t('medication.history.entry', { when: formatDateTime(when, preferences, t), state })
      }
      describedBy={log ? detailsId : undefined}
      onPress={() =>
        navigation.navigate('DoseLog', {
          medicationId,
          ...(log
            ? { logId: log.id }
            : { scheduledFor: scheduledFor ?? undefined, isChosen: true }),
        })
      }
      testID={`history-entry-${entry.state}`}
      style={(pressed) => [styles.entry, pressed && styles.pressed]}
    >
      <View
        style={[
          styles.bar,
          { backgroundColor: bars[entry.state as keyof typeof bars] ?? lineStrong },
        ]}
      />
      <View style={styles.wordsAndDose}>
        <View style={[styles.words, { flexBasis: 100 * fontScale }]}>
          <AppText weight="bold">{name}</AppText>
          <AppText variant="caption" tone="muted">
            {[state, ...details].join(separator)}
          </AppText>
        </View>
        {log && (
          <AppText variant="label" tone="accent">
            {dose}
          </AppText>
        )}
      </View>
      <Icon name={log ? 'edit' : 'chevronForward'} size={18} color={log ? primary : inkMuted} />
      {log && (
        <AppText id={detailsId} style={styles.spoken}>
          {[dose, ...details].join(t('common.listSeparator'))}
        </AppText>
      )}
    </Touchable>
  );
};

const stateText = (
  { state, isExtra }: HistoryEntry,
  { form }: Pick<Medication, 'form'>,
  t: Translator,
): string => {
  const label = doseStateLabel(state, form, t);
  return isExtra ? t('medication.history.extraState', { state: label }) : label;
};

/** A dose keeps its row, and with it the focus, when it is logged. */
const rowKey = ({ isExtra, scheduledFor, log }: HistoryEntry): string | undefined =>
  (!isExtra && scheduledFor) || log?.id;

const keyOf = ({ date }: HistoryDay): string => date ?? '';

/** They fill the first picture of a tall phone. */
const FIRST_DAYS = 6;

/** Of a day with one dose. */
const DAY_HEIGHT = 100;

const useStyles = createStyles(({ line, surface, surfaceSunken }) => ({
  day: { gap: 8 },
  dayHead: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  rule: { flex: 1, height: 1, backgroundColor: line },
  entry: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 72,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: line,
    borderRadius: radii.md,
    backgroundColor: surface,
  },
  pressed: { backgroundColor: surfaceSunken },
  bar: { width: 4, height: 36, borderRadius: 2 },
  wordsAndDose: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 12,
    rowGap: 2,
  },
  words: { flexGrow: 1, flexShrink: 1, gap: 2 },
  spoken: { display: 'none' },
}));
