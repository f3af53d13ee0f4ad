import { useRef, useState } from 'react';
import { View } from 'react-native';
import {
  AppText,
  Card,
  DottedLine,
  Icon,
  radii,
  Touchable,
  useFocusAfter,
  useFontScale,
  usePalette,
} from '@/ui';
import { useFoodColors } from '../components/colors';
import { layout } from '../components/layout';
import { Caption } from '../components/lines';
import { FoodPicture } from '../components/pictures';
import { usualPortion } from '../components/ranges';
import { useFoodText } from '../components/useFoodText';
import { foodName, itemFromFood, servingLabel } from '../foods/portions';
import { mealLabel } from '../format';
import type { SuggestedFood } from './service';

type MealCardProps = SuggestedFood & { isAdded: boolean; onOpen: () => void; onAdd: () => void };

export const MealCard = ({ meal, food, isAdded, onOpen, onAdd }: MealCardProps) => {
  const { t, language, energy, grams, serving } = useFoodText();
  const { solid } = useFoodColors().hue(isAdded ? 'green' : 'coral');
  const { inkInverse } = usePalette();
  const isLargeText = useFontScale() > 1.2;
  const place = useRef<View>(null);
  // The button that adds is switched off once it has done so.
  const [wasPressed, setPressed] = useState(false);
  useFocusAfter(isAdded && wasPressed, place, 'control');
  const name = foodName(food, language);
  const usual = usualPortion(food);
  const item = itemFromFood(food, language, usual);
  const portion =
    usual.kind === 'serving' && servingLabel(usual.option, language)
      ? serving(usual.option)
      : grams(item.grams ?? 0);
  const separator = t('mealSuggestions.card.separator');
  const protein = t('mealSuggestions.card.protein', { amount: grams(item.perPortion.proteinG) });
  const facts = energy(item.perPortion.energyKcal) + separator + protein;
  const label = t('nutrition.search.pickLabel', { name, detail: portion + separator + facts });
  return (
    <Card style={{ gap: 6, padding: 16 }} testID={`suggestion-${meal}`}>
      <Caption>{mealLabel(meal, t)}</Caption>
      <View ref={place} style={layout.wideRow}>
        <Touchable
          label={`${label}. ${t('mealSuggestions.card.openHint')}`}
          onPress={onOpen}
          testID={`suggestion-open-${meal}`}
          style={(pressed) => [layout.wideRow, layout.grow, pressed && { opacity: 0.8 }]}
        >
          <FoodPicture food={food} name={name} size={64} />
          <View style={layout.grow}>
            <AppText bold numberOfLines={isLargeText ? undefined : 2}>
              {name}
            </AppText>
            <Caption>{portion}</Caption>
            <DottedLine tone="muted">{facts}</DottedLine>
          </View>
        </Touchable>
        <Touchable
          label={t(`mealSuggestions.card.${isAdded ? 'added' : 'add'}`, {
            food: name,
            meal: mealLabel(meal, t),
          })}
          onPress={() => {
            setPressed(true);
            onAdd();
          }}
          disabled={isAdded}
          slop={2}
          testID={`suggestion-add-${meal}`}
          style={(pressed) => [
            layout.centre,
            { width: 44, height: 44, borderRadius: radii.pill, backgroundColor: solid },
            pressed && { opacity: 0.8 },
          ]}
        >
          <Icon name={isAdded ? 'check' : 'plus'} size={22} strokeWidth={2.4} color={inkInverse} />
        </Touchable>
      </View>
    </Card>
  );
};
