/*
 * Builds workout data for tests in two shapes: raw wire objects, and the parsed records made by
 * sending those objects through the real parsers. Overrides are spread last, so a test names just
 * the fields it cares about. Sessions skip the wire and are built directly as typed records.
 */
import { type Exercise, parseExercise } from './exercises/records';
import { parsePlan, type WorkoutPlan } from './plans/records';
import type { WorkoutSession } from './training/sessions';

type Fields = Record<string, unknown>;

export const wireExercise = (id: string, fields?: Fields) => ({
  id,
  title: id,
  title_en: id,
  difficulty: 'beginner',
  instructions: ['Stand tall.'],
  primary_muscles: ['quadriceps'],
  ...fields,
});

export const wireItem = (id: string, fields?: Fields, met?: number) => ({
  exercise: wireExercise(id, { met }),
  role: 'main',
  sets: 1,
  rest_s: 30,
  ...fields,
});

/** 325 seconds in the player: a warm-up, two rounds of two moves, a cool-down. */
export const WIRE_PLAN = {
  day_type: 'legs',
  rounds: 2,
  items: [
    wireItem('warm', { role: 'warmup', seconds: 20 }, 3),
    wireItem('a', { sets: 2, seconds: 30, rest_s: 15 }, 6),
    wireItem('b', { seconds: 20, sides: 2 }, 5),
    wireItem('cool', { role: 'cooldown', seconds: 30 }),
  ],
};

export const testExercise = (id: string, fields?: Fields) =>
  parseExercise(wireExercise(id, fields)) as Exercise;

/**
 * The merge is shallow: passing items replaces the whole list.
 */
export const testPlan = (fields?: Fields) => parsePlan({ ...WIRE_PLAN, ...fields }) as WorkoutPlan;

/**
 * The id is the date, so two sessions of one date need an id override to differ. The default has
 * 24 sets done in 28 minutes; at 70 kg, 12 × 3.8 × 120 = 5472 MET-seconds come to 106.4 kcal,
 * which kcalOf rounds to 105.
 */
export const testSession = (date: string, fields?: Partial<WorkoutSession>): WorkoutSession => ({
  id: date,
  startedAt: `${date}T10:00:00.000Z`,
  endedAt: `${date}T10:28:00.000Z`,
  localDate: date,
  dayType: 'full_body',
  source: 'rules',
  completed: true,
  title: null,
  programId: null,
  programDay: null,
  feel: null,
  left: null,
  exercises: Array.from({ length: 12 }, (_, index) => ({
    id: `move-${index}`,
    title: `Move ${index}`,
    met: 3.8,
    primaryMuscles: ['quadriceps'],
    setsPlanned: 2,
    setsDone: 2,
    activeSeconds: 120,
  })),
  ...fields,
});
