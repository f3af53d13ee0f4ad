import { memo, useDeferredValue } from 'react';
import { useTranslator } from '@/i18n';
import { Screen, ScreenLead } from '@/ui';
import { Later, WhenIdle } from '@/ui/navigation';
import { AddDrink, DrankGlass, useDrinks } from '../components/AddDrink';
import { ByDay, TodaysEntries } from '../components/DrinkLists';
import { TodayCard, TodayStats } from '../components/TodayCard';
import { type DiaryProps, DrinkMix, FiveWeeks, ThisWeek, Trend } from '../components/WeekCards';
import { useNutritionSettings, useWaterRange, useWaterToday } from '../hooks';

export const WaterScreen = () => {
  const { t } = useTranslator();
  const water = useWaterToday();
  const settings = useNutritionSettings();
  const { waterGoalMl, waterUnit } = settings;
  const drinks = useDrinks();
  return (
    <Screen testID="water-screen" footer={<DrankGlass drinks={drinks} />}>
      <ScreenLead title={t('hydration.title')} lead={t('hydration.intro')} />
      <TodayCard water={water} settings={settings} />
      <TodayStats water={water} settings={settings} />
      <Later>
        <AddDrink drinks={drinks} unit={waterUnit} canUndo={water.entries.length > 0} />
        <WhenIdle>
          <Diary today={water.today} goalMl={waterGoalMl} unit={waterUnit} />
        </WhenIdle>
      </Later>
    </Screen>
  );
};

/** A drink shows in today's ring first; the weeks below follow. */
const Diary = (props: Omit<DiaryProps, 'entries'>) => (
  <DiaryCards {...props} entries={useDeferredValue(useWaterRange(36))} />
);

const DiaryCards = memo((props: DiaryProps) => (
  <>
    <ThisWeek {...props} />
    <Trend {...props} />
    <DrinkMix {...props} />
    <FiveWeeks {...props} />
    <TodaysEntries {...props} />
    <ByDay {...props} />
  </>
));
