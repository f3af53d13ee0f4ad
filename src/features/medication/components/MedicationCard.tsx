/*
 * Draws one medication as a card that is pressed as a whole: picture, name, status line and three
 * tiles of facts. Status and facts are worked out once and used twice, as visible text and in a
 * hidden text that describes the card to a screen reader. The helpers below choose between cases,
 * such as a brand picture or a plain icon, and a last injection site or the form.
 */
import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { type DatePreferences, type Translator, useTranslator } from '@/i18n';
import {
  AppText,
  createStyles,
  radii,
  StatTile,
  shadows,
  Touchable,
  useFontScale,
  webStyle,
} from '@/ui';
import { findRecord } from '../catalog';
import { doseTile, formatDose, regimenSummary } from '../format';
import { useCatalog, useDisplayName } from '../hooks';
import { lastInjectionSite, placeLabel } from '../injection-sites/places';
import type { DoseLogEntry, Medication, Regimen } from '../records';
import { currentDose } from '../schedule';
import { BrandRowMark } from './brands/BrandMark';
import { MedicationIcon } from './MedicationIcon';

type MedicationCardProps = {
  medication: Medication;
  /**
   * With null the status says that there is no schedule, and the tile for the next dose is built
   * from null.
   */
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
  // Ties the card to its hidden description. A generated id keeps the cards of a list apart, where
  // a fixed one would occur several times.
  const factsId = useId();
  // Widens the basis of the words along with the type, from 96 to 144 at a scale of 1.5, so that
  // large text wraps below the picture instead of being squeezed beside it.
  const scale = useFontScale();
  // An archived medication has no next dose here, even if its regimen is still there.
  const next = medication.active && regimen ? currentDose(regimen, logs, now) : null;
  const status = statusOf(medication, regimen, now, preferences, t);
  // The labels double as React keys, so the three must differ in every language. The hidden
  // description lists the facts in this same order.
  const facts = [
    {
      label: t('medication.card.dose'),
      value: formatDose(medication.doseAmount, medication.doseUnit, preferences, t),
    },
    siteOrForm(medication, logs, t),
    doseTile(next, now, preferences, t),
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
      </View>
      <View style={FACTS}>
        {facts.map(({ label, value }) => (
          <View key={label} style={FACT}>
            <StatTile label={label} value={value} />
          </View>
        ))}
      </View>
      <AppText id={factsId} style={{ display: 'none' }}>
        {[status, ...facts.map(({ label, value }) => `${label}: ${value}`)].join(
          t('common.listSeparator'),
        )}
      </AppText>
    </Touchable>
  );
};

/**
 * A medication found in the catalog gets its brand picture, any other the icon for its form. Both
 * are given the medication's own colour.
 */
const Mark = ({ medication }: { medication: Medication }) => {
  const record = findRecord(useCatalog(), medication.catalogId);
  return record ? (
    <BrandRowMark record={record} color={medication.color} />
  ) : (
    <MedicationIcon medication={medication} />
  );
};

/**
 * Archived is checked first, so an archived medication that still has a regimen is not described
 * by its schedule.
 */
const statusOf = (
  { active }: Medication,
  regimen: Regimen | null,
  now: Date,
  preferences: DatePreferences,
  t: Translator,
): string => {
  if (!active) return t('medication.list.archived');
  return regimen ? regimenSummary(regimen, now, preferences, t) : t('medication.list.noSchedule');
};

/**
 * The logs are searched for injectables alone. An injectable for which no site is found falls back
 * to its form, so the tile is never left out and the row keeps three.
 */
const siteOrForm = ({ form }: Medication, logs: readonly DoseLogEntry[], t: Translator) => {
  const site = form === 'injectable' ? lastInjectionSite(logs) : null;
  return site
    ? { label: t('medication.card.lastSite'), value: placeLabel(t, site) }
    : { label: t('medication.card.form'), value: t(`medication.forms.${form}`) };
};

/**
 * The pressed style comes after the card style in the list, so its background wins while the
 * finger is down.
 */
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

/**
 * The basis is missing here because it depends on the font scale and is added where the style is
 * used.
 */
const WORDS: ViewStyle = { flexGrow: 1, flexShrink: 1, gap: 2 };

/**
 * Three tiles with a basis of 84 and two gaps of 8 need at least 268 to share a row. With less
 * room they wrap, and those in a row grow to fill it.
 */
const FACTS: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: 8 };

// As many in a row as fit without cutting a word.
const FACT = webStyle({
  flexDirection: 'row',
  flexGrow: 1,
  flexBasis: 84,
  minWidth: 'min-content',
});
