/*
 * Shows the doses of one medication as a list or a month, with totals above and a CSV export
 * below. To appear quickly, the first render builds the list from a few logs, and a deferred
 * render then builds it from all of them. Totals, calendar and export take the full logs from the
 * start, so the short cut never changes a number or a saved file.
 */
import { useDeferredValue, useMemo, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences, useServices } from '@/app/services';
import { ZizuSceneArt } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { saveTextFile } from '@/platform/share';
import { AppText, Button, createStyles, IconButton, radii, Screen } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { HistoryList } from '../components/HistoryList';
import { HistoryMonth } from '../components/HistoryMonth';
import { MissingMedication } from '../components/MissingMedication';
import { formatNumber } from '../format';
import { doseLogsToCsv } from '../history/csv';
import { useDisplayName, useDoseLogs, useMedication, useMedicationNow, useRegimen } from '../hooks';
import type { DoseLogEntry, Medication, Regimen } from '../records';
import { listHistory, regimenWeek } from '../schedule';

export const MedicationHistoryScreen = ({ route }: RouteProps<'MedicationHistory'>) => {
  const medication = useMedication(route.params.medicationId);
  return medication ? <History medication={medication} /> : <MissingMedication />;
};

const History = ({ medication }: { medication: Medication }) => {
  const { t } = useTranslator();
  // Local to the screen, so each visit starts with the list.
  const [view, setView] = useState<'list' | 'calendar'>('list');
  const now = useMedicationNow();
  const regimen = useRegimen(medication.id);
  const logs = useDoseLogs(medication.id);
  const name = useDisplayName()(medication);
  // False in the first render; React then renders again in the background with true, and it stays
  // true. While it is false the picture is still and the list is told that it holds only a
  // beginning.
  const isSettled = useDeferredValue(true, false);
  // With 3000 logs the first pass handles 40 and the second all 3000. The slice takes the front of
  // the array, so the order of the logs decides which are seen first. The memo avoids rebuilding
  // the entries when only the view is switched. `isComplete` covers what could not be listed and
  // brings up the alert.
  const { entries, isComplete } = useMemo(
    () => listHistory(regimen, isSettled ? logs : logs.slice(0, FIRST_LOGS), now),
    [regimen, logs, now, isSettled],
  );
  // The switch carries the icon and label of the view it leads to, not of the one on show.
  return (
    <Screen testID="medication-history" footer={<ExportButton logs={logs} name={name} />}>
      <View style={HEAD}>
        <View style={{ flex: 1 }}>
          <AppText variant="title" accessibilityRole="header">
            {t('medication.history.title')}
          </AppText>
          <AppText tone="muted">{name}</AppText>
        </View>
        <ZizuSceneArt scene="dose-history" size={96} still={!isSettled} />
        <IconButton
          kind="plain"
          icon={view === 'list' ? 'calendar' : 'history'}
          accessibilityLabel={t(
            view === 'list' ? 'medication.history.showCalendar' : 'medication.history.showList',
          )}
          onPress={() => setView(view === 'list' ? 'calendar' : 'list')}
          testID="history-view"
        />
      </View>
      <Figures regimen={regimen} logs={logs} now={now} />
      <AppText variant="caption" tone="muted">
        {t('medication.history.note')}
      </AppText>
      {!isComplete && <AppText role="alert">{t('medication.history.unavailable')}</AppText>}
      {view === 'list' ? (
        <HistoryList
          medication={medication}
          name={name}
          entries={entries}
          isBeginning={!isSettled}
        />
      ) : (
        <HistoryMonth medication={medication} regimen={regimen} logs={logs} now={now} />
      )}
    </Screen>
  );
};

type FiguresProps = { regimen: Regimen | null; logs: readonly DoseLogEntry[]; now: Date };

const Figures = ({ regimen, logs, now }: FiguresProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  // Entries with another status are left out: ten logs of which two were not taken give 8.
  const count = logs.filter(({ status }) => status === 'taken').length;
  // Null without a regimen, and also where no week can be given. The test below is against null,
  // so a week of 0 would still be shown.
  const week = regimen && regimenWeek(regimen, now);
  return (
    <View style={{ flexDirection: 'row', gap: 12 }}>
      <Figure
        value={formatNumber(count, preferences)}
        label={t('medication.history.takenCount', { count })}
      />
      {week !== null && (
        <Figure
          value={t('medication.history.weekValue', { week })}
          label={t('medication.history.weekLabel')}
        />
      )}
    </View>
  );
};

/**
 * Value and label are joined into one accessible name, so a screen reader says "8 doses taken" in
 * one go and not as two loose texts.
 */
const Figure = ({ value, label }: { value: string; label: string }) => (
  <View role="img" aria-label={`${value} ${label}`} style={useStyles().figure}>
    <AppText variant="title">{value}</AppText>
    <AppText variant="caption" tone="muted">
      {label}
    </AppText>
  </View>
);

type ExportButtonProps = { logs: readonly DoseLogEntry[]; name: string };

const ExportButton = ({ logs, name }: ExportButtonProps) => {
  const { t } = useTranslator();
  const { share } = useServices();
  // The CSV is built on the tap from all logs. The second argument returns the same name whatever
  // it is asked, which holds because the logs belong to one medication.
  const exportCsv = () => {
    const csv = doseLogsToCsv(logs, () => name);
    if (share.available) {
      // The catch keeps a rejected share from surfacing as an unhandled rejection; the history
      // itself is not touched by it.
      share.shareText(csv, t('medication.history.exportTitle')).catch(() => {});
    } else {
      // The way out where the platform has no sharing: the same text as a file under a fixed name.
      saveTextFile('dose-history.csv', csv, 'text/csv');
    }
  };
  return (
    <View style={{ flex: 1 }}>
      <Button
        kind="secondary"
        icon="download"
        label={t('medication.history.export')}
        onPress={exportCsv}
        testID="history-export"
      />
    </View>
  );
};

/** The first picture after the tap needs no more of them; a treatment has thousands. */
const FIRST_LOGS = 40;

const HEAD: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 12 };

/**
 * Made from the palette, so the border and background follow the theme; that is why `Figure` gets
 * it through a hook.
 */
const useStyles = createStyles(({ line, surface }) => ({
  figure: {
    flex: 1,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: line,
    borderRadius: radii.md,
    backgroundColor: surface,
  },
}));
