import { useState } from 'react';
import { useNow } from '@/app/services';
import { useTranslator } from '@/i18n';
import { openWebPage } from '@/platform/links';
import { dayOf } from '@/platform/time';
import {
  AppText,
  Button,
  Card,
  Group,
  InfoNote,
  OptionGroup,
  Screen,
  ScreenHeader,
  SectionLabel,
  ValuePicker,
  type ValuePickerProps,
} from '@/ui';
import { EstimateChip } from '../components/lines';
import { OptionalValue } from '../components/pickers';
import { useFoodText } from '../components/useFoodText';
import { displayToKg, kgToDisplay, type NutritionSettings, roundTo } from '../facade';
import { useDiary, useNutritionService } from '../hooks';
import {
  ACTIVITY_VALUES,
  ageFromBirthYear,
  ageRange,
  clampWeeklyChange,
  HEIGHT_RANGE,
  SEX_VALUES,
  TARGETS_START,
  targetsFor,
  weeklyChangeStep,
  weightRange,
} from '../targets/calculation';
import { TargetCards } from '../targets/components/TargetCards';
import { WeeklyChangeControl } from '../targets/components/WeeklyChangeControl';
import { useTargets } from '../targets/hooks';
import type { ReleasedNutritionParams } from '../targets/params';

/** A calculator of daily targets. It saves nothing. */
export const TargetsScreen = () => {
  const { t } = useTranslator();
  const { released, settings, visible } = useTargets();
  return (
    <Screen testID="targets-screen">
      <ScreenHeader title={t('nutrition.targets.title')} />
      {visible && released ? (
        <Calculator released={released} settings={settings} />
      ) : (
        <AppText role="alert">{t('nutrition.targets.unavailable')}</AppText>
      )}
    </Screen>
  );
};

type CalculatorProps = { released: ReleasedNutritionParams; settings: NutritionSettings };

const Calculator = ({
  released: { params, sourceUrl },
  settings: { profile, weeklyChangeKg: saved },
}: CalculatorProps) => {
  const { t, shape } = useFoodText();
  const now = useNow();
  const year = now.getFullYear();
  const eatenKcal = useDiary(dayOf(now)).totals.energyKcal;
  const [body] = useState(useNutritionService().bodyFacts);
  const [inputs, setInputs] = useState({
    sex: profile?.sex ?? body.sex ?? 'female',
    activity: profile?.activity ?? 'sedentary',
    birthYear: profile?.birthYear ?? null,
    heightCm: profile?.heightCm ?? body.heightCm,
    weightKg: body.latestWeightKg,
    weeklyChangeKg: clampWeeklyChange(saved ?? 0, params.weeklyChangeKg),
  });
  const change = (some: Partial<typeof inputs>) => setInputs((old) => ({ ...old, ...some }));
  const { birthYear, heightCm, weightKg } = inputs;
  const isFilledIn = birthYear !== null && heightCm !== null && weightKg !== null;
  const targets =
    isFilledIn && targetsFor({ ...inputs, birthYear, heightCm, weightKg }, params, now);
  const age = birthYear === null ? null : ageFromBirthYear(birthYear, now);
  const unit = body.weightUnit;

  return (
    <>
      <AppText tone="muted">{t('nutrition.targets.intro')}</AppText>
      <EstimateChip />
      <SectionLabel>{t('nutrition.targets.daily')}</SectionLabel>
      {!isFilledIn && <AppText tone="muted">{t('nutrition.targets.fillIn')}</AppText>}
      {targets === null && <AppText role="alert">{t('nutrition.targets.notComputed')}</AppText>}
      {targets && <TargetCards targets={targets} eatenKcal={eatenKcal} />}
      <SectionLabel>{t('nutrition.targets.inputs')}</SectionLabel>
      <Card>
        <Group label={t('nutrition.targets.sex')}>
          <OptionGroup
            label={t('nutrition.targets.sex')}
            options={SEX_VALUES.map((value) => ({
              value,
              label: t(`nutrition.targets.sexes.${value}`),
            }))}
            selected={inputs.sex}
            onSelect={(sex) => change({ sex })}
          />
        </Group>
        <Measure
          {...ageRange(year)}
          label={t('nutrition.targets.age')}
          value={age}
          start={TARGETS_START.ageYears}
          onChange={(years) => change({ birthYear: year - years })}
          format={shape}
          unit={t('nutrition.picker.years', { count: age ?? 0 })}
          testID="targets-age"
        />
        <Measure
          {...HEIGHT_RANGE}
          label={t('nutrition.targets.height')}
          value={heightCm}
          start={TARGETS_START.heightCm}
          onChange={(heightCm) => change({ heightCm })}
          format={(cm) => shape(roundTo(cm, 1))}
          unit={t('nutrition.picker.cm')}
          testID="targets-height"
        />
        <Measure
          {...weightRange(unit)}
          label={t('nutrition.targets.weight')}
          value={weightKg && kgToDisplay(weightKg, unit)}
          start={kgToDisplay(TARGETS_START.weightKg, unit)}
          onChange={(picked) => change({ weightKg: displayToKg(picked, unit) })}
          format={(weight) => shape(roundTo(weight, 1).toFixed(1))}
          unit={t(`nutrition.picker.${unit}`)}
          testID="targets-weight"
        />
        <Group label={t('nutrition.targets.activity')}>
          <OptionGroup
            label={t('nutrition.targets.activity')}
            options={ACTIVITY_VALUES.map((value) => ({
              value,
              label: t(`nutrition.targets.activities.${value}`),
            }))}
            selected={inputs.activity}
            onSelect={(activity) => change({ activity })}
          />
        </Group>
        <Group label={t('nutrition.targets.weekly')}>
          <WeeklyChangeControl
            {...params.weeklyChangeKg}
            value={inputs.weeklyChangeKg}
            step={weeklyChangeStep(params.weeklyChangeKg)}
            onChange={(weeklyChangeKg) => change({ weeklyChangeKg })}
          />
        </Group>
      </Card>
      <InfoNote>{t('nutrition.targets.disclaimer')}</InfoNote>
      <Button
        kind="secondary"
        label={t('nutrition.targets.sources')}
        onPress={() => openWebPage(sourceUrl)}
      />
    </>
  );
};

type MeasureProps = Omit<ValuePickerProps, 'value'> & { value: number | null; start: number };

/** Nothing is assumed about a person: the picker comes when they add the value. */
const Measure = ({ value, start, ...picker }: MeasureProps) => (
  <OptionalValue label={picker.label} isSet={value !== null} onAdd={() => picker.onChange(start)}>
    <ValuePicker {...picker} size="compact" value={value ?? start} />
  </OptionalValue>
);
