import { useState } from 'react';
import { View } from 'react-native';
import { useDigits } from '@/app/services';
import { ConsentRow } from '@/features/hints/components';
import {
  type AmountPick,
  amountGrid,
  ENERGY_UNITS,
  formatWater,
  fromDisplayAmount,
  nearestOnGrid,
  shownPick,
  useHydrationService,
  useNutritionSettings,
  WATER_GOAL_MAX_ML,
  WATER_GOAL_MIN_ML,
  WATER_UNITS,
} from '@/features/hydration';
import { shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  ChoiceItem,
  OptionGroup,
  RowBlock,
  RowGroup,
  SettingsGroup,
  useMoveFocus,
  ValuePicker,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { MealRemindersEditor } from './MealRemindersEditor';

export const NutritionSettingsSection = () => {
  const { t } = useTranslator();
  const { setSettings } = useHydrationService();
  const navigation = useNavigation();
  const settings = useNutritionSettings();
  return (
    <>
      <MealRemindersEditor />
      <SettingsGroup label={t('hydration.settings.title')}>
        <RowGroup>
          <UnitChoice
            label={t('hydration.settings.waterUnit')}
            units={WATER_UNITS}
            selected={settings.waterUnit}
            onSelect={(waterUnit) => setSettings({ waterUnit })}
          />
          <UnitChoice
            label={t('hydration.settings.energyUnit')}
            units={ENERGY_UNITS}
            selected={settings.energyUnit}
            onSelect={(energyUnit) => setSettings({ energyUnit })}
          />
          <WaterGoalField />
        </RowGroup>
      </SettingsGroup>
      <ConsentRow
        purpose="ai_food_scan"
        texts={{
          label: 'nutrition.scan.title',
          title: 'nutrition.scan.consent.title',
          on: 'nutrition.scan.consent.on',
          off: 'nutrition.scan.consent.off',
        }}
        onOpen={() => navigation.navigate('FoodScanConsent', { fromSettings: true })}
        testID="settings-photos"
      />
    </>
  );
};

type UnitChoiceProps<Unit> = {
  label: string;
  units: readonly Unit[];
  selected: Unit;
  onSelect: (unit: Unit) => void;
};

const UnitChoice = <Unit extends 'ml' | 'oz' | 'kcal' | 'kj'>({
  units,
  ...choice
}: UnitChoiceProps<Unit>) => {
  const { t } = useTranslator();
  const nameOf = (unit: 'ml' | 'oz' | 'kcal' | 'kj') => t(`hydration.settings.${unit}`);
  return (
    <ChoiceItem label={choice.label}>
      <OptionGroup {...choice} options={units.map((value) => ({ value, label: nameOf(value) }))} />
    </ChoiceItem>
  );
};

const WaterGoalField = () => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { setSettings } = useHydrationService();
  const { waterGoalMl: goalMl, waterUnit: unit } = useNutritionSettings();
  const [pick, setPick] = useState<AmountPick | null>(null);
  const grid = amountGrid(WATER_GOAL_MIN_ML, WATER_GOAL_MAX_ML, unit, 50);
  const value = pick
    ? shownPick(pick, unit, grid)
    : nearestOnGrid(goalMl ?? WATER_GOAL_MIN_ML, unit, grid);
  const [picker, moveFocus] = useMoveFocus('control');
  const pickedMl = fromDisplayAmount(value, unit);
  return (
    <RowBlock>
      <AppText tone="muted" aria-live="polite" testID="water-goal-current">
        {goalMl === null
          ? t('hydration.settings.goalNone')
          : t('hydration.settings.goalCurrent', { goal: formatWater(goalMl, unit, digits, t) })}
      </AppText>
      <View ref={picker}>
        <ValuePicker
          {...grid}
          size="compact"
          value={value}
          onChange={(picked) => setPick({ unit, value: picked })}
          format={(amount) => shapeDigits(String(amount), digits)}
          unit={t(`hydration.unitName.${unit}`)}
          label={t('hydration.settings.goalPicker')}
          caption={t('hydration.settings.goalPicker')}
          testID="water-goal"
        />
      </View>
      <AppText variant="caption" tone="muted">
        {t('hydration.settings.goalHint')}
      </AppText>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        <Button
          size="small"
          label={t('hydration.settings.goalSave')}
          disabled={pickedMl === goalMl}
          onPress={() => setSettings({ waterGoalMl: pickedMl })}
          testID="water-goal-save"
        />
        {goalMl !== null && (
          <Button
            size="small"
            kind="secondary"
            label={t('hydration.settings.goalClear')}
            onPress={() => {
              setSettings({ waterGoalMl: null });
              moveFocus();
            }}
            testID="water-goal-clear"
          />
        )}
      </View>
    </RowBlock>
  );
};
