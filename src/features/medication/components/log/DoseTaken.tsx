/*
 * Shows the amount taken as a single folded row, and as an editor once it is pressed or when the
 * last taken dose differs from the medication's own. The amount and unit belong to the parent's
 * form and go back through onChange; only the folding is kept here. A caption below names the last
 * dose, the usual one or both, so the person can see where the proposed amount comes from.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { usePreferences } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, InfoRow, Panel, SectionLabel, useFocusAfter } from '@/ui';
import { findRecord } from '../../catalog';
import { doseChoices } from '../../catalog/dose-amounts';
import { formatDose, formatDoseInline } from '../../format';
import { useCatalog } from '../../hooks';
import { type DoseLogEntry, isSameDose, type Medication } from '../../records';
import { DoseAmountInput } from '../DoseAmountInput';
import { type DoseForm, doseOf } from './form';

type DoseTakenProps = {
  form: DoseForm;
  medication: Medication;
  log: DoseLogEntry | null;
  lastTaken: DoseLogEntry | null;
  /** The last taken one, unless the medication's dose was changed since. */
  proposed: DoseLogEntry | null;
  /**
   * Amount and unit change together, so an amount is not left with the unit of another dose.
   */
  onChange: (change: Pick<DoseForm, 'amount' | 'unit'>) => void;
};

/** How much was taken. The usual dose needs no press at all. */
export const DoseTaken = ({
  form,
  medication,
  log,
  lastTaken,
  proposed,
  onChange,
}: DoseTakenProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  // Neither a new dose nor one beside the medication's own must go unnoticed.
  const hasChanged = lastTaken !== null && !isSameDose(lastTaken, medication);
  // Keeps the first answer. If a sync makes the doses equal while the form is open, the editor
  // does not fold away under the person's hands.
  const [opensUnfolded] = useState(hasChanged);
  // Nothing sets this back, so the editor stays open once pressed. Focus follows the press only; a
  // panel that opens unfolded does not claim it.
  const [isPressed, setPressed] = useState(false);
  const isOpen = opensUnfolded || hasChanged || isPressed;
  const editor = useRef<View>(null);
  useFocusAfter(isPressed, editor, 'control');
  const record = findRecord(useCatalog(), medication.catalogId);
  // The doses of the edited entry, the last taken one and the medication, without those that are
  // null. They are passed on as doses to keep, so that one in use can be offered even if the
  // catalog does not list it.
  const inUse = [log, lastTaken, medication].flatMap((each) => (each ? [doseOf(each)] : []));
  const inline = ({ doseAmount, doseUnit }: Medication | DoseLogEntry) => ({
    dose: formatDoseInline(doseAmount, doseUnit, preferences, t),
  });
  return (
    <Panel style={!isOpen && CLOSED}>
      {isOpen ? (
        <>
          <SectionLabel>{t('medication.log.dose')}</SectionLabel>
          <AppText variant="caption" tone="muted">
            {t('medication.log.doseHint')}
          </AppText>
          <View ref={editor}>
            <DoseAmountInput
              choices={
                medication.catalogId === null ? null : doseChoices(record?.doseOptions ?? [], inUse)
              }
              keep={inUse}
              amount={form.amount}
              unit={form.unit}
              onChange={(amount, unit) => onChange({ amount, unit })}
              onPaper
              testID="dose"
            />
          </View>
        </>
      ) : (
        <InfoRow
          label={t('medication.log.dose')}
          value={formatDose(form.amount, form.unit, preferences, t)}
          icon="edit"
          expanded={false}
          onPress={() => setPressed(true)}
        />
      )}
      <View style={!isOpen && BELOW_ROW} testID="dose-origin">
        {proposed && (
          <AppText variant="caption" tone="muted">
            {t('medication.log.sameAsLast', inline(proposed))}
          </AppText>
        )}
        {(!proposed || hasChanged) && (
          <AppText variant="caption" tone={hasChanged ? 'default' : 'muted'} bold={hasChanged}>
            {t('medication.log.usualDose', inline(medication))}
          </AppText>
        )}
      </View>
    </Panel>
  );
};

// The row brings its own space, and shows its press from edge to edge.
const CLOSED = { gap: 0, padding: 0, overflow: 'hidden' } as const;

/**
 * The folded panel has no padding, so the caption brings its own. When open, the panel's padding
 * serves and this style is left out.
 */
const BELOW_ROW = { paddingHorizontal: 16, paddingBottom: 14 } as const;
