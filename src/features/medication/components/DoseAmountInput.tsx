import { useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { useDigits } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, Choices, spacing, useFontScale, useShowOpened, ValuePicker } from '@/ui';
import type { DoseOption } from '../catalog';
import { amountForUnit, choiceIndex, doseLadder, nearestIndex } from '../catalog/dose-amounts';
import { formatDose, formatNumber } from '../format';
import { DOSE_UNITS, type DoseUnit } from '../records';

export type DoseAmountInputProps = {
  /** The doses of a product from the catalog; null for a medication of the person's own. */
  choices: readonly DoseOption[] | null;
  amount: number | null;
  unit: DoseUnit | null;
  /** Doses in use, which stay selectable wherever they lie. */
  keep?: readonly DoseOption[];
  onChange: (amount: number, unit: DoseUnit) => void;
  /** It sits on a card or panel, not on the screen's ground. */
  onPaper?: boolean;
  testID: string;
};

/** A dose is chosen, never typed: a slipped decimal point would be a tenfold dose. */
export const DoseAmountInput = ({
  choices,
  amount,
  unit,
  keep = NONE,
  onChange,
  onPaper,
  testID,
}: DoseAmountInputProps) => {
  const { t } = useTranslator();
  const isLargeText = useFontScale() > 1.2;
  const scale = useRef<View>(null);
  // The person's choice alone: another device may change the unit while somebody types below.
  const [chosen, setChosen] = useState({ unit, amount, from: { unit, amount } });
  useShowOpened(chosen.unit, scale);
  const chooseUnit = (next: DoseUnit) => {
    // Not every unit reaches as far. Back from a slip to one, the dose is the one from before.
    const isUnchanged = chosen.unit === unit && chosen.amount === amount;
    const from = isUnchanged ? chosen.from : { unit, amount };
    const wanted = next === from.unit ? from.amount : amount;
    const nearest = amountForUnit(wanted, next, amountsOf(keep, next));
    setChosen({ unit: next, amount: nearest, from });
    onChange(nearest, next);
  };
  if (choices) {
    return (
      <DoseChoices
        choices={choices}
        amount={amount}
        unit={unit}
        onSelect={(dose) => onChange(dose.amount, dose.unit)}
        label={t('medication.edit.doseOptions')}
        testID={`${testID}-choices`}
      />
    );
  }
  return (
    <View style={{ gap: spacing.md }}>
      <View testID={`${testID}-unit`}>
        <Choices
          label={t('medication.edit.unit')}
          columns={isLargeText ? 2 : DOSE_UNITS.length}
          onPaper={onPaper}
          options={DOSE_UNITS.map((value) => ({ value, label: t(`medication.units.${value}`) }))}
          selected={unit ? [unit] : []}
          onSelect={chooseUnit}
        />
      </View>
      {amount === null || unit === null ? (
        <AppText variant="caption" tone="muted" testID={`${testID}-unit-first`}>
          {t('medication.edit.unitFirst')}
        </AppText>
      ) : (
        <View ref={scale}>
          <DoseAmountPicker
            amount={amount}
            unit={unit}
            keep={keep}
            onChange={(next) => {
              setChosen({ ...chosen, from: { unit, amount: next } });
              onChange(next, unit);
            }}
            label={t('medication.edit.amount')}
            testID={`${testID}-amount`}
          />
        </View>
      )}
    </View>
  );
};

type DoseChoicesProps = {
  choices: readonly DoseOption[];
  amount: number | null;
  unit: DoseUnit | null;
  onSelect: (dose: DoseOption) => void;
  label: string;
  testID: string;
};

export const DoseChoices = ({
  choices,
  amount,
  unit,
  onSelect,
  label,
  testID,
}: DoseChoicesProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  return (
    <View testID={testID}>
      <Choices
        label={label}
        look="pill"
        options={choices.map((dose, position) => ({
          value: String(position),
          label: formatDose(dose.amount, dose.unit, { digits }, t),
        }))}
        selected={[String(choiceIndex(choices, amount, unit))]}
        onSelect={(position) => {
          const dose = choices[Number(position)];
          if (dose) onSelect(dose);
        }}
      />
    </View>
  );
};

type DoseAmountPickerProps = {
  amount: number;
  unit: DoseUnit;
  keep?: readonly DoseOption[];
  onChange: (amount: number) => void;
  label: string;
  testID: string;
};

export const DoseAmountPicker = ({
  amount,
  unit,
  keep = NONE,
  onChange,
  label,
  testID,
}: DoseAmountPickerProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  // As text, so that a list made anew with the same amounts does not build the ladder again.
  const kept = JSON.stringify(amountsOf(keep, unit));
  const ladder = useMemo(() => doseLadder(unit, JSON.parse(kept)), [unit, kept]);
  return (
    <ValuePicker
      size="compact"
      min={0}
      max={ladder.length - 1}
      step={1}
      value={nearestIndex(ladder, amount)}
      onChange={(position) => {
        const next = ladder[position];
        if (next !== undefined) onChange(next);
      }}
      format={(position) => formatNumber(ladder[position] ?? 0, { digits })}
      unit={t(`medication.units.${unit}`)}
      label={label}
      testID={testID}
    />
  );
};

const NONE: readonly DoseOption[] = [];

const amountsOf = (doses: readonly DoseOption[], unit: DoseUnit): number[] =>
  doses.flatMap((dose) => (dose.unit === unit ? [dose.amount] : []));
