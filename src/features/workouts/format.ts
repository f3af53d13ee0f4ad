/*
 * Builds the texts that workout screens share: numbers in the chosen digits, joined lists, the
 * amount of a set, the equipment summary and clock times. useOneSet gets its translator from a
 * hook, while equipmentLine takes one as an argument and can run outside a component.
 */
import { useDigits } from '@/app/services';
import { shapeDigits, type Translator, useTranslator } from '@/i18n';
import type { PlanItem } from './plans/records';
import type { WorkoutSettings } from './training/settings';

/** With what writes numbers and lists in the person's digits and language. */
export const useWorkoutTexts = () => {
  const { t, language } = useTranslator();
  const digits = useDigits();
  const number = (value: number | string) => shapeDigits(String(value), digits);
  const list = (...parts: string[]) => parts.join(t('common.listSeparator'));
  return { t, language, number, list };
};

/** Gives the amount of one set: "12 reps each side". */
export const useOneSet = () => {
  const { t } = useWorkoutTexts();
  return ({ reps, seconds, sides }: PlanItem): string => {
    // Null reps mark an item measured in time. With 30 seconds and two sides, the seconds text is
    // made first and then wrapped by the each-side text.
    const amount =
      reps === null
        ? t('workouts.day.seconds', { count: seconds ?? 0 })
        : t('workouts.day.reps', { count: reps });
    return sides === 2 ? t('workouts.day.eachSide', { amount }) : amount;
  };
};

export const equipmentLine = ({ place, equipment }: WorkoutSettings, t: Translator): string => {
  if (place === 'gym') return t('workouts.setup.places.gym');
  // No equipment joins to an empty text, which is falsy, so the no-equipment words take its place.
  const names = equipment.map((piece) => t(`workouts.equipment.${piece}`));
  return names.join(t('common.listSeparator')) || t('workouts.hub.noEquipment');
};

/** "1:05". */
export const minutesAndSeconds = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
