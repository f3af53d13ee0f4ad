/*
 * Draws one estimated food as a card on which its name, weight and nutrients can be corrected. The
 * card keeps no state: an edit builds a new `ReviewItem`, hands it to `onChange`, and shows up
 * only when the parent passes it back as `row`.
 */
import { View } from 'react-native';
import { AppText, Card, IconButton, TextField } from '@/ui';
import { layout } from '../components/layout';
import { EstimateChip } from '../components/lines';
import { NutrientBadge } from '../components/NutrientBadge';
import { AmountPicker, NutrientPicker, OptionalValue, ValueRow } from '../components/pickers';
import { AMOUNT_START, NUTRIENT_ORDER } from '../components/ranges';
import { useFoodText } from '../components/useFoodText';
import { NAME_MAX } from '../records';
import { type ReviewItem, regram, withNutrient } from './review';

type ReviewRowProps = {
  row: ReviewItem;
  /**
   * Receives the whole row, not just the changed field, so the parent has to put it in place of
   * the old one.
   */
  onChange: (row: ReviewItem) => void;
  /**
   * Carries no argument; the parent has to know which row it belongs to.
   */
  onRemove: () => void;
};

/**
 * A new name is simply copied over the row. Grams go through `regram` and nutrients through
 * `withNutrient`, so that the rules for changing an amount stay in `./review`.
 */
export const ReviewRow = ({ row, onChange, onRemove }: ReviewRowProps) => {
  const { t, energy, nutrientName } = useFoodText();
  // Grams may be null, and adding them starts from `AMOUNT_START.g`. The picker needs the same
  // fallback because its element is created even while the value is unset.
  return (
    <Card style={{ gap: 10 }} testID="review-row">
      <View style={layout.row}>
        <View style={[layout.row, layout.wrap, layout.grow]}>
          <EstimateChip />
          <AppText bold testID="review-energy">
            {energy(row.perPortion.energyKcal)}
          </AppText>
        </View>
        <IconButton
          icon="trash"
          kind="plain"
          accessibilityLabel={t('nutrition.add.remove', { name: row.name })}
          onPress={onRemove}
        />
      </View>
      <TextField
        inCard
        label={t('nutrition.manual.name')}
        value={row.name}
        onChangeText={(name) => onChange({ ...row, name })}
        maxLength={NAME_MAX}
        testID="review-name"
      />
      <OptionalValue
        label={t('nutrition.scan.grams')}
        isSet={row.grams !== null}
        onAdd={() => onChange(regram(row, AMOUNT_START.g))}
      >
        <View style={PORTION}>
          <AmountPicker
            unit="g"
            label={t('nutrition.scan.grams')}
            value={row.grams ?? AMOUNT_START.g}
            onChange={(grams) => onChange(regram(row, grams))}
          />
        </View>
      </OptionalValue>
      {NUTRIENT_ORDER.map((key) => (
        <ValueRow key={key} label={nutrientName(key)} leading={<NutrientBadge nutrient={key} />}>
          <NutrientPicker
            nutrient={key}
            value={row.perPortion[key]}
            onChange={(value) => onChange(withNutrient(row, key, value))}
          />
        </ValueRow>
      ))}
    </Card>
  );
};

/** The amounts to tap end higher than the scales of the nutrients do. */
const PORTION = { paddingBottom: 14 };
