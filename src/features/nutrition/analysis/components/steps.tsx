/*
 * Draws the lists a person corrects before the meal is analysed: matched foods, names without a
 * match, and the amounts with the cooking style. Nothing is kept in state here. The caller owns
 * the lines, names and style, and each edit hands back a whole new array through onChange, leaving
 * the old one untouched.
 */
import { View } from 'react-native';
import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, Card, IconButton, OptionGroup, SectionLabel, ValuePicker } from '@/ui';
import { layout } from '../../components/layout';
import { Caption, EstimateChip } from '../../components/lines';
import { useFoodText } from '../../components/useFoodText';
import { foodName } from '../../foods/portions';
import { decimalText } from '../../format';
import { analyseMeal } from '../engine';
import { type AnalysisLine, UNITS_RANGE } from '../lines';
import { COOKING_STYLES, type CookingStyle } from '../params';
import { ANALYSIS_PARAMS } from '../seed';

/**
 * Lines are told apart by object identity in the callbacks, so onChange must be given the same
 * objects that were passed in, apart from the edited one.
 */
type Lines = { lines: readonly AnalysisLine[]; onChange: (lines: readonly AnalysisLine[]) => void };

/** Each food with where its numbers come from. */
export const Origins = ({ lines, onChange }: Lines) => {
  const { t, language } = useTranslator();
  // The filter compares the line object and not the food, so when one food was added twice, only
  // the tapped entry goes. The key comes from a counter and differs between them too.
  return lines.map((line) => (
    <FoodCard
      key={line.key}
      name={foodName(line.source, language)}
      caption={
        line.closestTo
          ? t('nutrition.analysis.closest', { name: line.closestTo })
          : t(originOf(line))
      }
      isEstimate={line.closestTo !== undefined}
      onRemove={() => onChange(lines.filter((other) => other !== line))}
    />
  ));
};

type UnmatchedProps = { names: readonly string[]; onChange: (names: readonly string[]) => void };

/** What a photo shows and the catalog does not have, so that nobody misses it in the sums. */
export const Unmatched = ({ names, onChange }: UnmatchedProps) => {
  const { t } = useTranslator();
  // The name is both the key and what the filter compares, so each name should occur once:
  // removing one removes its equals as well.
  return names.map((name) => (
    <FoodCard
      key={name}
      name={name}
      caption={t('nutrition.analysis.unmatched')}
      onRemove={() => onChange(names.filter((other) => other !== name))}
    />
  ));
};

type FoodCardProps = { name: string; caption: string; isEstimate?: boolean; onRemove: () => void };

/**
 * The button's label includes the food's name, because a screen reader would otherwise announce
 * the same words on every card.
 */
const FoodCard = ({ name, caption, isEstimate = false, onRemove }: FoodCardProps) => {
  const { t } = useTranslator();
  return (
    <Card style={[layout.wideRow, { padding: 16 }]}>
      <View style={layout.grow}>
        <AppText bold>{name}</AppText>
        <Caption>{caption}</Caption>
        {isEstimate && <EstimateChip />}
      </View>
      <IconButton
        icon="trash"
        kind="plain"
        accessibilityLabel={t('nutrition.analysis.remove', { name })}
        onPress={onRemove}
      />
    </Card>
  );
};

type AdjustProps = Lines & { style: CookingStyle; onStyle: (style: CookingStyle) => void };

/**
 * Edits units and style without removing anything: UNITS_RANGE starts at 0.5, so a line does not
 * reach 0 by way of its range.
 */
export const Adjust = ({ lines, onChange, style, onStyle }: AdjustProps) => {
  const { t, language, digits, shape } = useFoodText();
  return (
    <>
      <View style={{ gap: 4 }}>
        <SectionLabel>{t('nutrition.analysis.style')}</SectionLabel>
        <Caption>{t('nutrition.analysis.styleHint')}</Caption>
      </View>
      <OptionGroup
        label={t('nutrition.analysis.style')}
        options={COOKING_STYLES.map((value) => ({
          value,
          label: t(`nutrition.analysis.styles.${value}`),
        }))}
        selected={style}
        onSelect={onStyle}
      />
      <SectionLabel>{t('nutrition.analysis.amounts')}</SectionLabel>
      {lines.map((line) => {
        const name = foodName(line.source, language);
        // The engine weighs this line alone, so the grams shown follow the same rule as the meal's
        // total: 1.5 units of 100 g show 150. The style does not change the weight. Without usable
        // parameters the result is null and 0 is shown.
        const value = Math.round(analyseMeal([line], style, ANALYSIS_PARAMS)?.weightG ?? 0);
        // An edit replaces the line by a copy with the same key, so React keeps this card and its
        // picker mounted while the value changes.
        return (
          <Card key={line.key}>
            <ValuePicker
              {...UNITS_RANGE}
              size="compact"
              label={name}
              caption={name}
              value={line.units}
              onChange={(units) =>
                onChange(lines.map((other) => (other === line ? { ...line, units } : other)))
              }
              format={(units) => decimalText(units, 1, digits)}
              unit={t(`nutrition.analysis.unitNames.${line.food.unit}`)}
            />
            <AppText variant="caption" tone="muted" style={layout.centredText}>
              {shape(t('nutrition.analysis.grams', { value: String(value) }))}
            </AppText>
          </Card>
        );
      })}
    </>
  );
};

/**
 * The food's source is tested before its basis, so a basis on a food from the first two sources
 * has no effect on the caption. For other foods a null basis, as with a food that has no household
 * measure, leads to the recipe caption.
 */
const originOf = ({ source: { source }, food }: AnalysisLine): PlainKey => {
  if (source === 'off') return 'nutrition.analysis.fromOff';
  if (source === 'usda') return 'nutrition.analysis.fromUsda';
  return food.basis ? 'nutrition.analysis.fromBasis' : 'nutrition.analysis.fromRecipe';
};
