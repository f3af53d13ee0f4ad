import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import {
  type DatePreferences,
  formatDayMonth,
  formatTime,
  type Translator,
  useTranslator,
} from '@/i18n';
import { dayOffset, weekdayOf } from '@/platform/time';
import {
  AppText,
  Chip,
  createStyles,
  radii,
  StatTile,
  shadows,
  Touchable,
  useFontScale,
  webStyle,
} from '@/ui';
import { findRecord } from '../catalog';
import { formatDose, regimenSummary, weekdayLabel } from '../format';
import { useCatalog, useDisplayName } from '../hooks';
import { lastInjectionSite, placeLabel } from '../injection-sites/places';
import type { DoseLogEntry, Medication, Regimen } from '../records';
import { currentDose } from '../schedule';
import { BrandRowMark } from './brands/BrandMark';
import { MedicationIcon } from './MedicationIcon';

type MedicationCardProps = {
  medication: Medication;
  regimen: Regimen | null;
  /** Of this medication alone, newest first. */
  logs: readonly DoseLogEntry[];
  now: Date;
  onPress: () => void;
};

export const MedicationCard = ({
  medication,
  regimen,
  logs,
  now,
  onPress,
}: MedicationCardProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const styles = useStyles();
  const name = useDisplayName()(medication);
  const factsId = useId();
  const scale = useFontScale();
  const next = medication.active && regimen ? currentDose(regimen, logs, now) : null;
  const at = next === null ? null : new Date(next);
  const day = at && dayLabel(at, now, preferences, t);
  const status = statusOf(medication, regimen, preferences, t);
  const facts = [
    {
      label: t('medication.card.dose'),
      value: formatDose(medication.doseAmount, medication.doseUnit, preferences, t),
    },
    siteOrForm(medication, logs, t),
    {
      label: t('medication.card.next'),
      value: at ? formatTime(at, preferences) : t('medication.card.notSet'),
    },
  ];
  return (
    <Touchable
      label={name}
      describedBy={factsId}
      onPress={onPress}
      testID={`medication-${medication.id}`}
      style={(pressed) => [styles.card, pressed && styles.pressed]}
    >
      <View style={HEAD}>
        <Mark medication={medication} />
        <View style={[WORDS, { flexBasis: 96 * scale }]}>
          <AppText variant="heading">{name}</AppText>
          <AppText variant="caption" tone="muted">
            {status}
          </AppText>
        </View>
        {day && <Chip label={day} />}
      </View>
      <View style={FACTS}>
        {facts.map(({ label, value }) => (
          <View key={label} style={FACT}>
            <StatTile label={label} value={value} />
          </View>
        ))}
      </View>
      <AppText id={factsId} style={{ display: 'none' }}>
        {[status, ...facts.map(({ label, value }) => `${label}: ${value}`), day]
          .filter(Boolean)
          .join(t('common.listSeparator'))}
      </AppText>
    </Touchable>
  );
};

const Mark = ({ medication }: { medication: Medication }) => {
  const record = findRecord(useCatalog(), medication.catalogId);
  return record ? (
    <BrandRowMark record={record} color={medication.color} />
  ) : (
    <MedicationIcon medication={medication} />
  );
};

const statusOf = (
  { active }: Medication,
  regimen: Regimen | null,
  preferences: DatePreferences,
  t: Translator,
): string => {
  if (!active) return t('medication.list.archived');
  return regimen ? regimenSummary(regimen, preferences, t) : t('medication.list.noSchedule');
};

const siteOrForm = ({ form }: Medication, logs: readonly DoseLogEntry[], t: Translator) => {
  const site = form === 'injectable' ? lastInjectionSite(logs) : null;
  return site
    ? { label: t('medication.card.lastSite'), value: placeLabel(t, site) }
    : { label: t('medication.card.form'), value: t(`medication.forms.${form}`) };
};

const dayLabel = (at: Date, now: Date, preferences: DatePreferences, t: Translator): string => {
  const days = dayOffset(at, now);
  if (days === 0) return t('medication.card.today');
  if (days === 1) return t('medication.card.tomorrow');
  return Math.abs(days) < 7 ? weekdayLabel(weekdayOf(at), t) : formatDayMonth(at, preferences, t);
};

const useStyles = createStyles(({ line, surface, surfaceSunken }) => ({
  card: {
    gap: 14,
    padding: 16,
    borderWidth: 1,
    borderColor: line,
    borderRadius: radii.lg,
    backgroundColor: surface,
    ...shadows.sm,
  },
  pressed: { backgroundColor: surfaceSunken },
}));

const HEAD: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 };

const WORDS: ViewStyle = { flexGrow: 1, flexShrink: 1, gap: 2 };

const FACTS: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: 8 };

// As many in a row as fit without cutting a word.
const FACT = webStyle({
  flexDirection: 'row',
  flexGrow: 1,
  flexBasis: 84,
  minWidth: 'min-content',
});
