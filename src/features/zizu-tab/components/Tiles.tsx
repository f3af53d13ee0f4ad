import type { ComponentType } from 'react';
import { useDigits, usePreferences } from '@/app/services';
import { useNextDose, usePrimaryMedicationId } from '@/features/medication';
import { useFoodToday, useQuickFoodLog } from '@/features/nutrition';
import { formatSleepDuration, useLastNightMinutes } from '@/features/sleep';
import { moodName, useTodaysMood } from '@/features/symptoms';
import { type PlainKey, shapeDigits, useTranslator } from '@/i18n';
import type { VemuIconName } from '@/ui';
import { type Destination, type RouteName, useNavigation } from '@/ui/navigation';
import { ActionTile } from './components/ActionTile';

/** Shown once the screen that it leads to exists. */
export type Tile = { to: RouteName; Tile: ComponentType<TileProps> };

type TileProps = { isAlone: boolean };

type Places<Name extends string> = Record<Name, Tile | null>;

const WeightTile = (props: TileProps) => (
  <PlainTile
    {...props}
    to={['WeightLog']}
    icon="weight"
    label="quickLog.weight.title"
    hint="zizuTab.weightHint"
  />
);

const SleepTile = ({ isAlone }: TileProps) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const preferences = usePreferences();
  const minutes = useLastNightMinutes();
  return (
    <ActionTile
      icon="sleep"
      label={t('zizuTab.sleep.title')}
      hint={minutes === null ? t('zizuTab.notYet') : formatSleepDuration(minutes, preferences, t)}
      onPress={() => navigation.navigate('SleepEntry')}
      isAlone={isAlone}
      testID="zizu-to-SleepEntry"
    />
  );
};

const WorkoutTile = (props: TileProps) => (
  <PlainTile
    {...props}
    to={['WorkoutHome']}
    icon="activity"
    label="zizuTab.workout"
    hint="zizuTab.workoutHint"
  />
);

/** Begins the meal of this hour. */
const FoodTile = ({ isAlone }: TileProps) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const digits = useDigits();
  const { meals } = useFoodToday();
  const { start } = useQuickFoodLog();
  return (
    <ActionTile
      icon="meal"
      label={t('quickLog.food.title')}
      hint={
        meals > 0
          ? shapeDigits(t('home.glance.mealCount', { count: meals }), digits)
          : t('zizuTab.notYet')
      }
      onPress={() => navigation.navigate(start())}
      isAlone={isAlone}
      testID="zizu-to-FoodAdd"
    />
  );
};

/** Opens the log of the dose that is due, and for somebody without a medication the way to add one. */
const DoseTile = ({ isAlone }: TileProps) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const next = useNextDose();
  const medicationId = usePrimaryMedicationId();
  const open = () => {
    if (medicationId === null) navigation.navigate('MedicationEdit');
    else {
      const scheduledFor = next?.logScheduledFor;
      navigation.navigate('DoseLog', { medicationId, ...(scheduledFor && { scheduledFor }) });
    }
  };
  return (
    <ActionTile
      icon="dose"
      label={t('quickLog.dose.title')}
      hint={next?.displayName ?? t('quickLog.dose.none')}
      onPress={open}
      isAlone={isAlone}
      testID="zizu-to-DoseLog"
    />
  );
};

const FeelingTile = ({ isAlone }: TileProps) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const mood = useTodaysMood();
  return (
    <ActionTile
      icon="feeling"
      label={t('zizuTab.feeling')}
      hint={mood ? moodName(mood, t) : t('zizuTab.notYet')}
      onPress={() => navigation.navigate('Checkin')}
      isAlone={isAlone}
      testID="zizu-to-Checkin"
    />
  );
};

const FIRST_ROW: Places<'food' | 'dose' | 'feeling'> = {
  food: { to: 'FoodAdd', Tile: FoodTile },
  dose: { to: 'DoseLog', Tile: DoseTile },
  feeling: { to: 'Checkin', Tile: FeelingTile },
};

const SECOND_ROW: Places<'weight' | 'sleep' | 'workout'> = {
  weight: { to: 'WeightLog', Tile: WeightTile },
  sleep: { to: 'SleepEntry', Tile: SleepTile },
  workout: { to: 'WorkoutHome', Tile: WorkoutTile },
};

/** What can be logged. A feature puts its tile in the place that waits for it; the order stays. */
export const TILE_ROWS: readonly (readonly Tile[])[] = [FIRST_ROW, SECOND_ROW].map((places) =>
  Object.values(places).filter((tile) => tile !== null),
);

type PlainTileProps = TileProps & {
  to: Destination;
  icon: VemuIconName;
  label: PlainKey;
  hint: PlainKey;
};

/** For what has no state of its own today. */
const PlainTile = ({ to, icon, label, hint, isAlone }: PlainTileProps) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  return (
    <ActionTile
      icon={icon}
      label={t(label)}
      hint={t(hint)}
      onPress={() => navigation.navigate(...to)}
      isAlone={isAlone}
      testID={`zizu-to-${to[0]}`}
    />
  );
};
