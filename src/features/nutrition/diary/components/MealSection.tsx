/*
 * Shows one meal of one day: a header that adds food, the logged items, and an offer to repeat the
 * day before while nothing is logged. Adding and editing both prepare a draft in the nutrition
 * service and then open the same FoodAdd screen, which is given no parameters. Repeating skips
 * that screen and copies the meal straight through the service.
 */
import { View } from 'react-native';
import { useSaving } from '@/app/services';
import { addDays, type DayKey } from '@/platform/time';
import {
  AppText,
  Button,
  Card,
  Errors,
  Icon,
  IconButton,
  type IconName,
  radii,
  Touchable,
  useMoveFocus,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useFoodColors } from '../../components/colors';
import { layout } from '../../components/layout';
import { Caption, ItemLine } from '../../components/lines';
import { useFoodText } from '../../components/useFoodText';
import { mealLabel } from '../../format';
import { useDiary, useNutritionService } from '../../hooks';
import type { FoodLog, Meal } from '../../records';
import { loggedAtFor } from '../dates';
import { type DiaryMeal, itemsOf } from '../day';

export const MealSection = ({ day, meal, logs, totals }: DiaryMeal & { day: DayKey }) => {
  const { t, energy } = useFoodText();
  const service = useNutritionService();
  const navigation = useNavigation();
  const { soft, solid } = useFoodColors().meal(meal);
  // The repeat button goes away once the meal has a log, and focus would be lost with it. The ref
  // on the header row gives focus a place that remains.
  const [place, moveFocus] = useMoveFocus('control');
  const name = mealLabel(meal, t);
  const label = t('nutrition.diary.add', { meal: name });

  // The draft is opened first, so that it is ready with this meal and day when the screen appears.
  const add = () => {
    service.openDraft(meal, day);
    navigation.navigate('FoodAdd');
  };
  // A draft covers a whole log, so tapping any one of its items opens all the items logged
  // together with it.
  const edit = (log: FoodLog) => {
    service.editDraft(log);
    navigation.navigate('FoodAdd');
  };

  return (
    <Card testID={`meal-${meal}`} style={{ gap: 10 }}>
      <View ref={place} style={layout.row}>
        {/* Does what the round button does, which is the one that the tab key reaches. */}
        <Touchable label={label} onPress={add} tabIndex={-1} style={[layout.wideRow, layout.grow]}>
          <View
            style={[
              layout.centre,
              { width: 48, height: 48, borderRadius: radii.pill, backgroundColor: soft },
            ]}
          >
            <Icon name={MEAL_ICONS[meal]} size={24} color={solid} />
          </View>
          <View style={layout.grow}>
            <AppText variant="heading" accessibilityRole="header">
              {name}
            </AppText>
            <Caption>
              {logs.length > 0 ? energy(totals.energyKcal) : t('nutrition.diary.nothingYet')}
            </Caption>
          </View>
        </Touchable>
        <IconButton
          icon="plus"
          kind="primary"
          accessibilityLabel={label}
          onPress={add}
          testID={`add-${meal}`}
        />
      </View>
      {logs.length === 0 && <RepeatOffer key={day} day={day} meal={meal} onRepeated={moveFocus} />}
      {logs.map((log) => (
        <View key={log.id}>
          {log.items.map((item, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a meal may hold the same food twice
            <ItemLine key={at} item={item} onPress={() => edit(log)} />
          ))}
        </View>
      ))}
    </Card>
  );
};

/**
 * The caller keys this by day, so errors from a failed copy do not linger when another day is
 * chosen.
 */
const RepeatOffer = ({
  day,
  meal,
  onRepeated,
}: {
  day: DayKey;
  meal: Meal;
  onRepeated: () => void;
}) => {
  const { t } = useFoodText();
  const service = useNutritionService();
  const { errors, save } = useSaving();
  const before = useDiary(addDays(day, -1));
  // A meal missing from the day before counts as empty, and then nothing is offered.
  const items = itemsOf(before.meals.find((entry) => entry.meal === meal)?.logs ?? []);
  if (items.length === 0) return null;

  // Only the label stops at three names. With five items two go unnamed, but the copy below goes
  // by meal and day and does not use this list.
  const foods = items
    .slice(0, 3)
    .map(({ name }) => name)
    .join(t('common.listSeparator'));
  // The time of logging is worked out when the button is pressed, from the target day and the
  // service's clock, not when the offer was drawn.
  const repeat = () =>
    save(
      () => service.copyMeal(meal, before.localDate, day, loggedAtFor(day, service.clock())),
      onRepeated,
    );
  return (
    <>
      <Button
        kind="secondary"
        size="small"
        icon="history"
        label={t('nutrition.diary.repeat', { foods })}
        onPress={repeat}
        testID={`repeat-${meal}`}
      />
      <Errors keys={errors} />
    </>
  );
};

/**
 * Typed by Meal, so a new meal does not compile until it has an icon.
 */
const MEAL_ICONS: Record<Meal, IconName> = {
  breakfast: 'cup',
  lunch: 'food',
  dinner: 'moon',
  snack: 'heart',
};
