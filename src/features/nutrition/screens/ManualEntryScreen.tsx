/*
 * Edits a form for one food by hand and turns it into a log item. The form is filled once, from
 * the entry that the route's key finds in the draft or as a blank one, and the field handlers
 * change it through one function that also clears the errors. Saving converts the form to an item
 * and either replaces the entry or adds a new item under the method 'manual'.
 */
import { useState } from 'react';
import {
  Button,
  Card,
  FormFooter,
  InfoNote,
  OptionGroup,
  Screen,
  ScreenHeader,
  TextField,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { formOf, itemOf, withAmount, withUnit } from '../add/manual-form';
import { useAddAndLeave } from '../add/useAddAndLeave';
import { Caption, EstimateChip } from '../components/lines';
import { NutrientBadge } from '../components/NutrientBadge';
import { AmountPicker, NutrientPicker, OptionalValue } from '../components/pickers';
import { NUTRIENT_ORDER } from '../components/ranges';
import { useFoodText } from '../components/useFoodText';
import { useDraft } from '../hooks';
import { NAME_MAX, type NutrientKey, UNITS } from '../records';

/** Types one food into the meal, or corrects one that is in it. */
export const ManualEntryScreen = ({ route }: RouteProps<'FoodManual'>) => {
  const { t, nutrientName } = useFoodText();
  // The params are optional here: without them the screen is for a new food.
  const entry = useDraft().entries.find(({ key }) => key === route.params?.entryKey);
  const edited = entry?.item;
  // The initialiser runs once, so typing is not overwritten when the draft renders this screen
  // again.
  const [form, setForm] = useState(() => formOf(edited));
  const { errors, setErrors, add, replace } = useAddAndLeave();
  // Edits must come through here. It takes an updater, so two changes in a row build on each
  // other, and it clears the messages of the last attempt, including the invalid mark on the name.
  const change = (next: (old: typeof form) => typeof form) => {
    setForm(next);
    setErrors([]);
  };
  // Undefined means not given and 0 is a real value, and the form keeps them apart. Adding a
  // nutrient sets 0, which opens its picker; clearing calls this without a value, which closes it
  // again.
  const setNutrient = (key: NutrientKey, value?: number) =>
    change((old) => ({ ...old, nutrients: { ...old.nutrients, [key]: value } }));
  // A correction also hands over the item it started from, while a new food is built from the form
  // alone.
  const save = () =>
    entry ? replace(entry.key, itemOf(form, edited)) : add([itemOf(form)], 'manual');

  // Behind the nutrients of a new food: with its name alone it would look complete, and have no energy.
  const saving = (
    <FormFooter errors={errors}>
      <Button
        icon={entry ? 'check' : 'plus'}
        label={t(entry ? 'nutrition.manual.update' : 'nutrition.manual.add')}
        onPress={save}
        testID="manual-save"
      />
    </FormFooter>
  );

  // The same button has two places: in the footer for an entry being corrected, and after the
  // nutrient card for a new food. The two conditions exclude each other, so it is rendered once.
  return (
    <Screen testID="manual-screen" footer={entry && saving}>
      <ScreenHeader title={t(entry ? 'nutrition.manual.editTitle' : 'nutrition.manual.title')} />
      {edited?.estimate && (
        <>
          <EstimateChip />
          <InfoNote>{t('nutrition.scan.reviewHint')}</InfoNote>
        </>
      )}
      <Card>
        <TextField
          label={t('nutrition.manual.name')}
          value={form.name}
          onChangeText={(name) => change((old) => ({ ...old, name }))}
          maxLength={NAME_MAX}
          invalid={errors.includes('nutrition.errors.name')}
          inCard
          testID="manual-name"
        />
        <OptionGroup
          label={t('nutrition.manual.unit')}
          options={UNITS.map((value) => ({ value, label: t(`nutrition.manual.units.${value}`) }))}
          selected={form.unit}
          onSelect={(unit) => change((old) => withUnit(old, unit))}
        />
        <AmountPicker
          unit={form.unit}
          value={form.amount}
          onChange={(amount) => change((old) => withAmount(old, amount, entry?.isTyped))}
          label={t('nutrition.manual.amount')}
          caption={t('nutrition.manual.amount')}
        />
      </Card>
      <Card style={{ gap: 10 }}>
        <Caption>{t('nutrition.manual.nutrientsHint')}</Caption>
        {NUTRIENT_ORDER.map((key) => (
          <OptionalValue
            key={key}
            label={nutrientName(key)}
            leading={<NutrientBadge nutrient={key} />}
            isSet={form.nutrients[key] !== undefined}
            onAdd={() => setNutrient(key, 0)}
            onClear={() => setNutrient(key)}
          >
            <NutrientPicker
              nutrient={key}
              value={form.nutrients[key] ?? 0}
              onChange={(value) => setNutrient(key, value)}
            />
          </OptionalValue>
        ))}
      </Card>
      {!entry && saving}
    </Screen>
  );
};
