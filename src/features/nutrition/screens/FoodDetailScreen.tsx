/*
 * Lets a person set the portion of one food and puts the result into the meal. The food arrives in
 * the route params and is parsed first; what cannot be parsed ends in an alert instead of the
 * detail view. Below that, the state is just a choice and an amount, and the portion, the log
 * item, its label and the nutrients shown are derived from them on every render. When the entry
 * key matches an entry of the draft, the view starts from that entry's portion and replaces it;
 * otherwise it adds a new item.
 */
import { useMemo, useState } from 'react';
import { Image, View } from 'react-native';
import { useTranslator } from '@/i18n';
import { openWebPage } from '@/platform/links';
import {
  AppText,
  Button,
  Card,
  FormFooter,
  InfoNote,
  OptionGroup,
  Screen,
  Section,
  Touchable,
  usePalette,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { PortionNutrients } from '../add/PortionNutrients';
import { useAddAndLeave } from '../add/useAddAndLeave';
import { layout } from '../components/layout';
import { Caption, OffAttribution } from '../components/lines';
import { AmountPicker } from '../components/pickers';
import { FoodPhoto, usePhoto } from '../components/pictures';
import { AMOUNT_START } from '../components/ranges';
import { useFoodText } from '../components/useFoodText';
import { type Food, type FoodImage, parseFood } from '../foods/food';
import {
  type FoodPortion,
  foodName,
  itemFromFood,
  itemInPortion,
  portionGrams,
} from '../foods/portions';
import { useDraft } from '../hooks';
import { type FoodLogItem, isMethod, type Method } from '../records';

/** One food: the person picks a portion, sees what it holds and adds it to the meal, or changes it there. */
export const FoodDetailScreen = ({ route: { params } }: RouteProps<'FoodDetail'>) => {
  const { t } = useTranslator();
  const food = useMemo(() => parseFood(params.food), [params.food]);
  // The key starts the detail view afresh for another food, since its picked portion is
  // initialised once and would otherwise carry over. A method that `isMethod` rejects, or a
  // missing one, counts as a search.
  return food ? (
    <FoodDetail
      key={food.id}
      food={food}
      method={isMethod(params.method) ? params.method : 'search'}
      entryKey={params.entryKey}
    />
  ) : (
    <Screen>
      <AppText role="alert">{t('nutrition.food_not_found')}</AppText>
    </Screen>
  );
};

type FoodDetailProps = { food: Food; method: Method; entryKey: string | undefined };

const FoodDetail = ({ food, method, entryKey }: FoodDetailProps) => {
  const { t, language, grams, serving } = useFoodText();
  const { surfaceSunken } = usePalette();
  const { errors, add, replace } = useAddAndLeave();
  // Whether an entry is found decides the whole mode of the screen: the icon, the label, the first
  // portion, and replace or add on pressing.
  const entry = useDraft().entries.find(({ key }) => key === entryKey);
  // Runs on the first render only, so later changes of the draft do not overwrite what the person
  // has picked. Without an entry, or when its weight is unknown, it starts at the first serving,
  // or at grams for a food that has no servings.
  const [{ choice, amount }, setPicked] = useState(
    () =>
      (entry && pickedOf(entry.item, food)) ?? pick(food.servingOptions.length > 0 ? '0' : GRAMS),
  );
  // The hook has to run on every render, so a food without an image passes undefined instead of
  // skipping the call.
  const hero = usePhoto(food.image?.url);
  // For grams, `Number('grams')` is NaN, which finds no option, so `option` is undefined and the
  // amount is read as a weight. The choice '1' finds the second serving, and the amount then
  // counts servings.
  const option = food.servingOptions[Number(choice)];
  const portion: FoodPortion = option
    ? { kind: 'serving', option, count: amount }
    : { kind: 'grams', grams: amount };
  const chosen = itemFromFood(food, language, portion);
  // An entry's own item goes in together with the newly built one; a new food is logged as built.
  const item = entry ? itemInPortion(entry.item, chosen) : chosen;
  const amountLabel = t(option ? 'nutrition.detail.servings' : 'nutrition.detail.gramsAmount');

  return (
    <Screen
      testID="food-detail-screen"
      footer={
        <FormFooter errors={errors}>
          <Button
            icon={entry ? 'check' : 'plus'}
            label={t(entry ? 'nutrition.manual.update' : 'nutrition.detail.add')}
            onPress={() => (entry ? replace(entry.key, item) : add([item], method, food))}
            testID="food-add"
          />
        </FormFooter>
      }
    >
      {hero && (
        <View
          aria-hidden
          style={{
            aspectRatio: 4 / 3,
            borderRadius: 20,
            overflow: 'hidden',
            backgroundColor: surfaceSunken,
          }}
        >
          <Image {...hero} resizeMode="cover" style={layout.over} />
        </View>
      )}
      <View style={layout.wideRow}>
        <View style={layout.grow}>
          <AppText variant="title" accessibilityRole="header">
            {foodName(food, language)}
          </AppText>
          {food.brand && (
            <AppText tone="muted" weight="medium">
              {food.brand}
            </AppText>
          )}
        </View>
        {!food.image && food.imageUrl && <FoodPhoto uri={food.imageUrl} size={96} />}
      </View>
      <Card>
        <OptionGroup
          label={t('nutrition.detail.portion')}
          options={[
            ...food.servingOptions.map((each, at) => ({ value: String(at), label: serving(each) })),
            { value: GRAMS, label: t('nutrition.detail.grams') },
          ]}
          selected={choice}
          onSelect={(next) => setPicked(pick(next))}
        />
        <AmountPicker
          unit={item.unit}
          value={amount}
          onChange={(amount) => setPicked({ choice, amount })}
          label={amountLabel}
          caption={amountLabel}
        />
        {option && <AppText tone="muted">{grams(portionGrams(portion))}</AppText>}
      </Card>
      <Section title={t('nutrition.detail.thisPortion')}>
        <PortionNutrients food={food} grams={portionGrams(portion)} totals={item.perPortion} />
      </Section>
      {food.incomplete && <InfoNote>{t('nutrition.detail.incomplete')}</InfoNote>}
      <Caption>{t(`nutrition.sources.${food.source}`)}</Caption>
      {food.image && <PhotoCredit {...food.image} />}
      <OffAttribution sources={[food.source]} />
    </Screen>
  );
};

/**
 * Shares the type of the serving choices but cannot collide with them, because those are indexes
 * written as digits.
 */
const GRAMS = 'grams';

/** `choice` is the place of a serving among the food's, or `GRAMS`. */
const pick = (choice: string) => ({
  choice,
  amount: AMOUNT_START[choice === GRAMS ? 'g' : 'serving'],
});

/** The portion in which a food is in the meal; null when its weight is not known. */
const pickedOf = ({ unit, amount, grams }: FoodLogItem, { servingOptions }: Food) => {
  // Zero is treated like a missing weight. The caller then falls back to the default portion.
  if (!grams) return null;
  // Each step in the meal has rounded the weight.
  const choice = servingOptions.findIndex((each) => Math.abs(each.grams * amount - grams) < 0.1);
  // Two servings of 30 g logged as 60.04 g differ by 0.04 and still match that serving. With
  // servings of equal weight the first one wins. An item logged in another unit stays out of this,
  // even if its numbers happen to fit.
  if (unit === 'serving' && choice >= 0) return { choice: String(choice), amount };
  // No serving fits, so the total weight is kept: two servings logged as 70 g, where the food
  // offers just 30 g, open as 70 in grams.
  return { choice: GRAMS, amount: grams };
};

const PhotoCredit = ({ author, licence, sourceUrl }: FoodImage) => {
  const { t } = useTranslator();
  // `||` rather than `??`, so that an empty author also becomes a dash.
  const credit = t('nutrition.detail.photoCredit', { author: author || '—', licence });
  // The spoken label adds that the link leads to the source; on screen just the credit is shown.
  const label = [credit, t('nutrition.detail.photoSource')].join(t('common.listSeparator'));
  return (
    <Touchable role="link" label={label} slop={14} onPress={() => openWebPage(sourceUrl)}>
      <Caption>{credit}</Caption>
    </Touchable>
  );
};
