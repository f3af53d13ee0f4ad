import { useCallback, useEffect, useRef, useState } from 'react';
import { type ScrollView, View } from 'react-native';
import { useNow } from '@/app/services';
import { onCareAction } from '@/data/care-actions';
import { isIsoDate } from '@/data/values';
import { keepNumbers, type PlainKey, useTranslator } from '@/i18n';
import { useCamera } from '@/platform/camera';
import { addDays, clampDay, type DayKey, dayOf } from '@/platform/time';
import {
  AppText,
  Button,
  Icon,
  IconButton,
  ListRow,
  Screen,
  ScreenHeader,
  sizes,
  useFontScale,
  useMoveFocus,
  usePalette,
} from '@/ui';
import { Later, type RouteProps, useNavigation } from '@/ui/navigation';
import { BARCODE_ICON, type Glyph } from '../components/glyphs';
import { layout } from '../components/layout';
import { OffAttribution } from '../components/lines';
import { DayStrip, useLongDate } from '../diary/components/DayStrip';
import { MacroRingsCard } from '../diary/components/MacroRingsCard';
import { MealBarCard } from '../diary/components/MealBarCard';
import { MealSection } from '../diary/components/MealSection';
import { PastDays } from '../diary/components/PastDays';
import { TodayCard, type Way } from '../diary/components/TodayCard';
import { WaterArcCard } from '../diary/components/WaterArcCard';
import { WeekCard } from '../diary/components/WeekCard';
import { itemsOf } from '../diary/day';
import {
  mealsLogged,
  useDiary,
  useLoggedDates,
  useNutritionService,
  useQuickFoodLog,
} from '../hooks';
import { usePhotoRoute } from '../photo/hooks';
import { hasMealBegun, isMeal } from '../records';
import { useTargets } from '../targets/hooks';

/** One day of food at a time, and every way of logging it. */
export const DiaryScreen = ({ navigation, route }: RouteProps<'NutritionDiary'>) => {
  const { t } = useTranslator();
  const service = useNutritionService();
  const today = dayOf(useNow());
  const { date, meal } = route.params ?? {};
  // Null is today, also once the next day has begun: this morning's breakfast is none of yesterday.
  const [picked, setPicked] = useState(isIsoDate(date) && date < today ? date : null);
  const show = useCallback(
    (day: DayKey) => setPicked(day < dayOf(service.clock()) ? day : null),
    [service],
  );
  // After a flight to the west, the day that was picked can lie ahead.
  const selected = clampDay(picked ?? today, undefined, today);
  const isToday = selected === today;
  const diary = useDiary(selected);
  const logged = useLoggedDates();
  const ways = useWays(selected);
  const hasTargets = useTargets().visible;
  const scroll = useRef<ScrollView>(null);
  // The row of a past day is gone once that day is shown.
  const [head, moveFocus] = useMoveFocus('title');
  const half = { flexGrow: 1, flexShrink: 1, flexBasis: HALF_CARD_WIDTH * useFontScale() };
  const choice = { selected, today, logged };
  const select = (day: DayKey) => day <= today && show(day);

  // A meal that was begun above this screen in the evening may be one of the next day.
  useEffect(
    () =>
      onCareAction((kind, saved) => kind === 'food' && saved?.localDate && show(saved.localDate)),
    [show],
  );

  useEffect(() => {
    if (!isMeal(meal)) return;
    navigation.setParams({ meal: undefined });
    const now = service.clock();
    // Last evening's reminder, pressed in the morning, is not about tonight's dinner.
    const isOver = isIsoDate(date) && date < dayOf(now) && !hasMealBegun(meal, now.getHours());
    const day = isOver ? date : dayOf(now);
    show(day);
    service.openDraft(meal, day);
    navigation.navigate('FoodAdd');
  }, [meal, date, navigation, service, show]);

  return (
    <Screen testID="diary-screen" scrollRef={scroll}>
      <View ref={head}>
        <ScreenHeader title={t('nutrition.diary.title')} />
        <DateLine selected={selected} today={today} onSelect={select} />
      </View>
      <DayStrip {...choice} onSelect={select} />
      <TodayCard
        title={t(isToday ? 'nutrition.diary.todayFood' : 'nutrition.diary.dayFood')}
        totals={diary.totals}
        mealsLogged={mealsLogged(diary)}
        hasEstimate={diary.hasEstimate}
        action={
          hasTargets && (
            <Button
              kind="ghost"
              size="small"
              label={t('nutrition.targets.open')}
              onPress={() => navigation.navigate('NutritionTargets')}
              testID="diary-targets"
            />
          )
        }
        ways={ways}
      />
      {isToday && (
        <Button
          kind="ghost"
          size="small"
          icon="sparkle"
          label={t('mealSuggestions.suggest')}
          onPress={() => navigation.navigate('MealSuggestions')}
          testID="diary-suggest"
        />
      )}
      <Later>
        <MealBarCard diary={diary} />
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
          <MacroRingsCard diary={diary} style={half} />
          {isToday && <WaterArcCard style={half} />}
        </View>
        <WeekCard selected={selected} onSelect={select} />
        {diary.meals.map((entry) => (
          <MealSection key={entry.meal} day={selected} {...entry} />
        ))}
        <OffAttribution
          sources={diary.meals.flatMap(({ logs }) => itemsOf(logs).map(({ source }) => source))}
        />
        {!isToday && (
          <ListRow
            icon="droplet"
            title={t('hydration.home.open')}
            subtitle={t('nutrition.diary.waterSubtitle')}
            onPress={() => navigation.navigate('Water')}
          />
        )}
        <PastDays
          {...choice}
          onSelect={(day) => {
            select(day);
            // Down here nothing would show which day it is now.
            scroll.current?.scrollTo({ y: 0, animated: false });
            moveFocus();
          }}
        />
      </Later>
    </Screen>
  );
};

type DateLineProps = { selected: DayKey; today: DayKey; onSelect: (day: DayKey) => void };

const DateLine = ({ selected, today, onSelect }: DateLineProps) => {
  const { t } = useTranslator();
  const { inkMuted } = usePalette();
  const date = useLongDate()(selected);
  // The button that leads to today is gone when it has done so.
  const [place, moveFocus] = useMoveFocus('control');
  const isToday = selected === today;
  const goOn = () => {
    const next = addDays(selected, 1);
    onSelect(next);
    if (next === today) moveFocus();
  };
  return (
    <View ref={place} style={layout.row}>
      <AppText
        tone="muted"
        weight="medium"
        aria-live="polite"
        style={layout.grow}
        testID="diary-date"
      >
        {keepNumbers(isToday ? t('nutrition.diary.today', { date }) : date)}
      </AppText>
      <IconButton
        icon="chevronBack"
        kind="plain"
        accessibilityLabel={t('nutrition.diary.previousDay')}
        onPress={() => onSelect(addDays(selected, -1))}
        testID="diary-previous"
      />
      {isToday ? (
        // Keeps the other button in its place, so that a second tap on it goes back a second day.
        // The faint arrow tells the pair from the button that leaves the screen.
        <View style={[layout.centre, { width: sizes.touch, opacity: 0.45 }]}>
          <Icon name="chevronForward" color={inkMuted} />
        </View>
      ) : (
        <IconButton
          icon="chevronForward"
          kind="plain"
          accessibilityLabel={t('nutrition.diary.nextDay')}
          onPress={goOn}
          testID="diary-next"
        />
      )}
    </View>
  );
};

/** Each begins the meal of this hour on the day shown, and opens its screen above the meal's. */
const useWays = (day: DayKey): Way[] => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { start } = useQuickFoodLog();
  const { isPresent } = useCamera(useNutritionService().device.camera);
  const photoRoute = usePhotoRoute();
  const photo: typeof WAYS = photoRoute
    ? [{ name: 'photo', icon: { name: 'camera' }, label: 'quickLog.food.photo', to: photoRoute }]
    : [];
  return [...photo, ...WAYS]
    .filter(({ to }) => isPresent || to !== 'FoodBarcode')
    .map(({ name, icon, label, to }) => ({
      key: `diary-log-${name}`,
      icon,
      label: t(label),
      onPress: () => {
        navigation.navigate(start(day));
        if (to) navigation.navigate(to);
      },
    }));
};

const WAYS: readonly {
  name: string;
  icon: Glyph;
  label: PlainKey;
  to?: 'FoodScan' | 'FoodScanConsent' | 'FoodBarcode' | 'FoodManual' | 'MealAnalysis';
}[] = [
  {
    name: 'barcode',
    icon: BARCODE_ICON,
    label: 'nutrition.add.methods.barcode',
    to: 'FoodBarcode',
  },
  { name: 'manual', icon: { name: 'edit' }, label: 'nutrition.manual.open', to: 'FoodManual' },
  {
    name: 'analysis',
    icon: { name: 'sparkle' },
    label: 'nutrition.add.methods.analysis',
    to: 'MealAnalysis',
  },
  { name: 'search', icon: { name: 'search' }, label: 'quickLog.food.search' },
];

/** Two fit into a row of a small phone; with large text each has a row of its own. */
const HALF_CARD_WIDTH = 150;
