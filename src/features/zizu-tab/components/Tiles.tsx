import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { useNextDose, usePrimaryMedicationId } from '@/features/medication';
import { useFoodToday, useQuickFoodLog } from '@/features/nutrition';
import { formatSleepDuration, useLastNightMinutes } from '@/features/sleep';
import { moodName, useTodaysMood } from '@/features/symptoms';
import { type PlainKey, useTranslator } from '@/i18n';
import type { VemuIconName } from '@/ui';
import { type Destination, useNavigation } from '@/ui/navigation';
import { ActionTile } from './ActionTile';

/** What can be logged. */
export const Tiles = () => (
  <View style={GRID}>
    <FoodTile />
    <DoseTile />
    <FeelingTile />
    <PlainTile
      to={['WeightLog']}
      icon="weight"
      label="quickLog.weight.title"
      hint="zizuTab.weightHint"
    />
    <SleepTile />
    <PlainTile
      to={['WorkoutHome']}
      icon="activity"
      label="zizuTab.workout"
      hint="zizuTab.workoutHint"
    />
  </View>
);

const GRID: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: 8 };

const SleepTile = () => {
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
      testID="zizu-to-SleepEntry"
    />
  );
};

/** Begins the meal of this hour. */
const FoodTile = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { meals } = useFoodToday();
  const { start } = useQuickFoodLog();
  return (
    <ActionTile
      icon="meal"
      label={t('quickLog.food.title')}
      hint={meals > 0 ? t('home.glance.mealCount', { count: meals }) : t('zizuTab.notYet')}
      onPress={() => navigation.navigate(start())}
      testID="zizu-to-FoodAdd"
    />
  );
};

/** Opens the log of the dose that is due, and for somebody without a medication the way to add one. */
const DoseTile = () => {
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
      testID="zizu-to-DoseLog"
    />
  );
};

const FeelingTile = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const mood = useTodaysMood();
  return (
    <ActionTile
      icon="feeling"
      label={t('zizuTab.feeling')}
      hint={mood ? moodName(mood, t) : t('zizuTab.notYet')}
      onPress={() => navigation.navigate('Checkin')}
      testID="zizu-to-Checkin"
    />
  );
};

type PlainTileProps = {
  to: Destination;
  icon: VemuIconName;
  label: PlainKey;
  hint: PlainKey;
};

/** For what has no state of its own today. */
const PlainTile = ({ to, icon, label, hint }: PlainTileProps) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  return (
    <ActionTile
      icon={icon}
      label={t(label)}
      hint={t(hint)}
      onPress={() => navigation.navigate(...to)}
      testID={`zizu-to-${to[0]}`}
    />
  );
};
