import { memo, useId } from 'react';
import { Image, View } from 'react-native';
import { sameValue } from '@/data/sync';
import {
  AppText,
  createStyles,
  DottedLine,
  edgeLine,
  hairline,
  IconButton,
  MIN_TOUCH,
  radii,
  Touchable,
  useAppSize,
  useFontScale,
} from '@/ui';
import { layout } from '../components/layout';
import { FoodPicture, FoodPlate, usePhoto } from '../components/pictures';
import { usualPortion } from '../components/ranges';
import { type FoodText, useFoodText } from '../components/useFoodText';
import type { SearchCandidate } from '../foods/candidates';
import type { Food } from '../foods/food';
import { foodName, foodPhotoUrl, itemFromFood, portionGrams } from '../foods/portions';
import { useNutritionService } from '../hooks';
import type { FoodLogItem } from '../records';
import { RoundButton } from './controls';

/** Both stay the same functions while the method does: rows are drawn again only when they change. */
export type RowActions = {
  onAdd: (item: FoodLogItem, food: Food | null) => void;
  /** With the key of its entry, a food that is in the meal opens its portion there. */
  onOpen: (food: Food | null, entryKey?: string) => void;
};

type FoodRowProps = RowActions & {
  candidate: SearchCandidate;
  /** Of a food that is in the meal. */
  entryKey: string | undefined;
  /** Other rows of the list have a star, and the buttons at the end stand in one line. */
  keepsStarPlace: boolean;
};

/** For each letter typed the same foods are read anew; only what is another one is drawn again. */
const isUnchanged = (before: FoodRowProps, now: FoodRowProps): boolean =>
  (Object.keys(now) as (keyof FoodRowProps)[]).every((name) =>
    name === 'candidate' ? sameValue(before.candidate, now.candidate) : before[name] === now[name],
  );

export const FoodRow = memo(
  ({ candidate, entryKey, keepsStarPlace, onAdd, onOpen }: FoodRowProps) => {
    const text = useFoodText();
    const { t } = text;
    const styles = useStyles();
    const { setFavourite } = useNutritionService();
    const nameId = useId();
    const { food, item, portion } = offerOf(candidate, text);
    const { name } = item;
    const detail = [food?.brand, portion, text.energy(item.perPortion.energyKcal)]
      .filter(Boolean)
      .join(' · ');
    const { key, favourite, recent } = candidate;
    return (
      <View style={styles.row} testID="food-row">
        <Touchable
          label={t('nutrition.search.pickLabel', { name, detail })}
          onPress={() => (food || entryKey ? onOpen(food, entryKey) : onAdd(item, null))}
          style={(pressed) => [styles.main, pressed && styles.pressed]}
        >
          <FoodPicture food={food} name={name} size={48} />
          <View style={layout.grow}>
            <FoodName id={nameId} name={name} />
            <Detail>{detail}</Detail>
          </View>
        </Touchable>
        {recent ? (
          <IconButton
            icon="star"
            size="small"
            kind={favourite ? 'soft' : 'plain'}
            accessibilityLabel={t(
              favourite ? 'nutrition.search.unfavourite' : 'nutrition.search.makeFavourite',
            )}
            describedBy={nameId}
            onPress={() => setFavourite(key, !favourite)}
            testID="favourite"
          />
        ) : (
          keepsStarPlace && <View style={styles.starPlace} />
        )}
        <RoundButton
          icon={entryKey ? 'check' : 'plus'}
          hue={entryKey ? 'green' : 'coral'}
          label={t('nutrition.search.quickAdd', { name, portion })}
          onPress={() => onAdd(item, food)}
          testID="quick-add"
        />
      </View>
    );
  },
  isUnchanged,
);

/** It has no button that adds another one: that is done on its page, also once it is in the meal. */
export const FoodCard = memo(({ food, onOpen }: { food: Food } & Pick<RowActions, 'onOpen'>) => {
  const { t, language, energy } = useFoodText();
  const styles = useStyles();
  const photo = usePhoto(foodPhotoUrl(food));
  const name = foodName(food, language);
  const detail = t('nutrition.search.per100g', { energy: energy(food.per100g.energyKcal) });
  return (
    <Touchable
      label={t('nutrition.search.pickLabel', { name, detail })}
      onPress={() => onOpen(food)}
      testID="food-card"
      style={(pressed) => [styles.card, pressed && { opacity: 0.85 }]}
    >
      <View aria-hidden style={styles.square}>
        {photo ? (
          <Image {...photo} resizeMode="cover" style={layout.over} />
        ) : (
          <FoodPlate name={name} size={96} />
        )}
      </View>
      <View style={styles.cardTexts}>
        <FoodName name={name} />
        <AppText variant="caption" tone="muted">
          {detail}
        </AppText>
      </View>
    </Touchable>
  );
});

/** With large text two lines hold too little to tell one dish from the next. */
const FoodName = ({ id, name }: { id?: string; name: string }) => (
  <AppText id={id} weight="semibold" numberOfLines={useFontScale() > 1.2 ? 4 : 2}>
    {name}
  </AppText>
);

/** Each keystroke draws many rows, so the line is taken apart only where it may break. */
const Detail = ({ children }: { children: string }) => {
  const room = (useAppSize().width - BESIDE_DETAIL) / (LETTER_WIDTH * useFontScale());
  return children.length > room ? (
    <DottedLine tone="muted">{children}</DottedLine>
  ) : (
    <AppText variant="caption" tone="muted">
      {children}
    </AppText>
  );
};

/** The screen's margins, the picture, the button and the gaps. */
const BESIDE_DETAIL = 40 + 48 + 36 + 22;
const LETTER_WIDTH = 7;

/** What one tap on a row adds, and how its portion is called. */
const offerOf = (candidate: SearchCandidate, text: FoodText) => {
  if (candidate.kind === 'item')
    return { food: null, item: candidate.item, portion: text.amount(candidate.item) };
  const { food } = candidate;
  const usual = usualPortion(food);
  const portion =
    usual.kind === 'serving' ? text.serving(usual.option) : text.grams(portionGrams(usual));
  return { food, item: itemFromFood(food, text.language, usual), portion };
};

const useStyles = createStyles(({ line, surface, surfaceSunken }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: MIN_TOUCH,
    ...edgeLine('top', line),
  },
  main: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 8,
    borderRadius: radii.sm,
  },
  pressed: { backgroundColor: surfaceSunken },
  starPlace: { width: 36 },
  card: {
    flexBasis: '46%',
    flexGrow: 1,
    borderWidth: hairline(),
    borderColor: line,
    borderRadius: 18,
    backgroundColor: surface,
    overflow: 'hidden',
  },
  square: {
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: surfaceSunken,
  },
  cardTexts: { padding: 12, gap: 2 },
}));
