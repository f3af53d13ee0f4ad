/*
 * Defines the choices a person can make about training and turns stored text back into them.
 * Parsing checks each field against the lists of allowed values, then normalizes, so equal choices
 * come out in one form whatever order they were stored in.
 */
import { isObject, parseJson } from '@/data/json';
import { listOf, uniqueAscending, wholeOrNull, wordOrNull } from '../wire';

export const HOME_EQUIPMENT = ['dumbbell', 'band', 'kettlebell', 'pullup_bar', 'bench'] as const;
/**
 * Body weight is kept out of the home list, so it can't be stored as a choice; requestEquipment
 * adds it.
 */
export const EQUIPMENT = ['body_weight', ...HOME_EQUIPMENT] as const;
export const WORKOUT_MINUTES = [15, 20, 30, 45, 60] as const;
export const PLACES = ['home', 'gym'] as const;

export type HomeEquipment = (typeof HOME_EQUIPMENT)[number];
export type Equipment = (typeof EQUIPMENT)[number];
export type Place = (typeof PLACES)[number];

export type WorkoutSettings = {
  /** Monday is 0, Sunday 6. */
  days: number[];
  minutes: number;
  place: Place;
  equipment: HomeEquipment[];
};

export const DEFAULT_WORKOUT_SETTINGS: WorkoutSettings = {
  days: [0, 2, 4],
  minutes: 30,
  place: 'home',
  equipment: [],
};

/** Null counts as not set up. */
export const parseWorkoutSettings = (text: string | null): WorkoutSettings | null => {
  const stored = parseJson(text);
  if (!isObject(stored)) return null;
  const days = listOf(stored.days, (day) => wholeOrNull(day, 0, 6));
  // Compared strictly: a stored 25 or the text "30" matches nothing, and the settings then count
  // as not set up.
  const minutes = WORKOUT_MINUTES.find((choice) => choice === stored.minutes);
  const place = wordOrNull(PLACES, stored.place);
  const equipment = listOf(stored.equipment, (piece) => wordOrNull(HOME_EQUIPMENT, piece));
  // An empty equipment list is valid, as one can train without any; days, minutes and place are
  // required.
  if (days.length === 0 || !minutes || !place) return null;
  return normalizeSettings({ days, minutes, place, equipment });
};

/**
 * Filtering the fixed list gives its order and drops duplicates: bench, dumbbell becomes dumbbell,
 * bench. The today card builds a key from the settings as JSON, where another order would look
 * like a change.
 */
export const normalizeSettings = (settings: WorkoutSettings): WorkoutSettings => ({
  days: uniqueAscending(settings.days),
  minutes: settings.minutes,
  place: settings.place,
  equipment: HOME_EQUIPMENT.filter((piece) => settings.equipment.includes(piece)),
});

/**
 * A gym counts as having everything, so the stored pieces are ignored there. At home, a band gives
 * body_weight, band.
 */
export const requestEquipment = ({ place, equipment }: WorkoutSettings): Equipment[] =>
  place === 'gym' ? [...EQUIPMENT] : ['body_weight', ...equipment];
