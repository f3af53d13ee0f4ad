/*
 * Shows one medication: its dose, the next dose due, a button to log one, recent doses, the level
 * chart and the ways to its other screens. The outer component resolves the id, and `Detail` reads
 * regimen, logs and time once and passes the same values down, so that banner, doses and chart
 * agree with each other. Other screens are given ids and at most a slot, never the records
 * themselves.
 */
import { View } from 'react-native';
import { usePreferences, useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, Button, InfoNote, ListRow, Screen } from '@/ui';
import { Later, type RouteProps, useNavigation } from '@/ui/navigation';
import { chartParams } from '../catalog';
import { LevelChart } from '../components/LevelChart';
import { MedicationIcon } from '../components/MedicationIcon';
import { MissingMedication } from '../components/MissingMedication';
import { NextDoseBanner } from '../components/NextDoseBanner';
import { RecentDoses } from '../components/RecentDoses';
import { formatDoseInline, regimenSummary } from '../format';
import {
  useCatalog,
  useCatalogRefresh,
  useDisplayName,
  useDoseLogs,
  useMedication,
  useMedicationNow,
  useRegimen,
} from '../hooks';
import type { DoseLogEntry, Medication, Regimen } from '../records';
import { currentDoses, logTarget } from '../schedule';

/**
 * Split from `Detail` so that the hooks there can count on a medication, while an unknown id ends
 * in the notice.
 */
export const MedicationDetailScreen = ({ route }: RouteProps<'MedicationDetail'>) => {
  useCatalogRefresh();
  const medication = useMedication(route.params.medicationId);
  return medication ? <Detail medication={medication} /> : <MissingMedication />;
};

/**
 * Works with or without a regimen: without one, the banner and the recent doses drop out, and the
 * log button and the links remain.
 */
const Detail = ({ medication }: { medication: Medication }) => {
  const { t } = useTranslator();
  const now = useMedicationNow();
  const regimen = useRegimen(medication.id);
  const logs = useDoseLogs(medication.id);
  // Empty for a medication without chart figures in the catalog, and then no chart is drawn.
  const params = chartParams(medication.catalogId, useCatalog());
  // Archived medications and those without a regimen have no next dose, hence no banner. The log
  // button does not depend on this, so a dose of an archived medication can still be entered.
  const next = medication.active && regimen ? currentDoses(regimen, logs, now) : null;
  return (
    <Screen testID="medication-detail">
      <Head medication={medication} />
      {!medication.active && <InfoNote>{t('medication.detail.archivedNote')}</InfoNote>}
      {next && <NextDoseBanner {...next} now={now} testID="detail-next-dose" />}
      <LogButton medicationId={medication.id} regimen={regimen} logs={logs} />
      {regimen && (
        <RecentDoses regimen={regimen} logs={logs} now={now} testID="detail-recent-doses" />
      )}
      <Later>
        <Ways medicationId={medication.id} regimen={regimen} now={now} />
        {params && <LevelChart medication={medication} params={params} logs={logs} now={now} />}
        <InfoNote>{t('medication.disclaimer')}</InfoNote>
      </Later>
    </Screen>
  );
};

const Head = ({ medication }: { medication: Medication }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  // The hook returns a function, which is called at once for this medication.
  const name = useDisplayName()(medication);
  const { doseAmount, doseUnit, form } = medication;
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 14 }}>
      <MedicationIcon medication={medication} size={52} />
      <View style={{ flex: 1 }}>
        <AppText variant="title" accessibilityRole="header">
          {name}
        </AppText>
        <AppText tone="muted">
          {t('medication.list.doseAndForm', {
            dose: formatDoseInline(doseAmount, doseUnit, preferences, t),
            form: t(`medication.forms.${form}`),
          })}
        </AppText>
      </View>
    </View>
  );
};

/**
 * `Ways` takes the same props without the logs, so a change here reaches both components.
 */
type LogButtonProps = {
  medicationId: string;
  regimen: Regimen | null;
  logs: readonly DoseLogEntry[];
};

const LogButton = ({ medicationId, regimen, logs }: LogButtonProps) => {
  const { t } = useTranslator();
  const { clock } = useServices();
  const navigation = useNavigation();
  // Works out the slot when pressed, from the clock and not from the `now` of the last render, so
  // a page that has been open for hours still aims at the dose that fits the moment of the tap.
  const logDose = () => {
    const scheduledFor = regimen && logTarget(regimen, logs, clock());
    // Spreading null adds nothing. Without a regimen, or without a slot to aim at, the parameters
    // are just `{ medicationId }`, and the dose log treats the entry as one without a scheduled
    // time.
    navigation.navigate('DoseLog', { medicationId, ...(scheduledFor && { scheduledFor }) });
  };
  return (
    <Button
      icon="syringe"
      label={t('medication.detail.logDose')}
      onPress={logDose}
      testID="detail-log-dose"
    />
  );
};

/** To everything else about a medication. */
const Ways = ({ medicationId, regimen, now }: Omit<LogButtonProps, 'logs'> & { now: Date }) => {
  // The regimen decides only the wording of the first row. Adding and changing a schedule both
  // open the same screen with the same parameter.
  const { t } = useTranslator();
  const preferences = usePreferences();
  const navigation = useNavigation();
  return (
    <View style={{ gap: 12 }}>
      <ListRow
        icon="calendar"
        title={t(regimen ? 'medication.detail.editSchedule' : 'medication.detail.addSchedule')}
        subtitle={
          regimen ? regimenSummary(regimen, now, preferences, t) : t('medication.list.noSchedule')
        }
        onPress={() => navigation.navigate('RegimenEdit', { medicationId })}
        testID="detail-schedule"
      />
      <ListRow
        icon="history"
        tint="warm"
        title={t('medication.detail.history')}
        subtitle={t('medication.detail.historyHint')}
        onPress={() => navigation.navigate('MedicationHistory', { medicationId })}
        testID="detail-history"
      />
      <ListRow
        icon="edit"
        title={t('medication.detail.edit')}
        subtitle={t('medication.detail.editHint')}
        onPress={() => navigation.navigate('MedicationEdit', { medicationId })}
        testID="detail-edit"
      />
    </View>
  );
};
