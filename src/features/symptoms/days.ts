import type { DoseMarker } from '@/features/medication';
import { type DayKey, dayOf, startOfDay } from '@/platform/time';
import type { Checkin, Mood } from './records';
import { SYMPTOM_KEYS, type SymptomKey } from './scores';

/** `date` is the day's local midnight. */
export type StripDay = { key: DayKey; date: Date };

export type MoodDay = StripDay & {
  mood: Mood | null;
  energy: number | null;
  logged: boolean;
  dose: boolean;
};

export type RecordedSymptom = (
  | { kind: 'symptom'; key: SymptomKey }
  | { kind: 'custom'; id: string }
) & {
  /** On how many days it was rated. */
  days: number;
  lastAt: string;
};

export type Night = { startAt: string; endAt: string };

export type Entries = {
  checkins: readonly Checkin[];
  doses: readonly DoseMarker[];
  nights: readonly Night[];
};

export const MARK_KINDS = ['checkin', 'dose', 'sleep'] as const;

export type MarkKind = (typeof MARK_KINDS)[number];

/** Up to today, oldest first. */
export const lastDays = (now: Date, count: number): StripDay[] =>
  Array.from({ length: count }, (_, index) => {
    const date = startOfDay(now, index + 1 - count);
    return { key: dayOf(date), date };
  });

/** Where the phone is now. A check-in keeps the day under which it was stored. */
export const doseDay = ({ at }: DoseMarker): DayKey => dayOf(new Date(at));

export const sleepDay = ({ endAt }: Night): DayKey => dayOf(new Date(endAt));

/** Only days with an entry are in it, their marks in the order of `MARK_KINDS`. */
export const dayMarks = ({ checkins, doses, nights }: Entries): Map<DayKey, MarkKind[]> => {
  const days: Record<MarkKind, DayKey[]> = {
    checkin: checkins.map(({ localDate }) => localDate),
    dose: doses.map(doseDay),
    sleep: nights.map(sleepDay),
  };
  const marks = new Map<DayKey, MarkKind[]>();
  for (const kind of MARK_KINDS) {
    for (const day of new Set(days[kind])) marks.set(day, [...(marks.get(day) ?? []), kind]);
  }
  return marks;
};

/** Each list earliest first. */
export const entriesOn = (day: DayKey, { checkins, doses, nights }: Entries): Entries => ({
  checkins: byTime(
    checkins.filter(({ localDate }) => localDate === day),
    ({ loggedAt }) => loggedAt,
  ),
  doses: byTime(
    doses.filter((dose) => doseDay(dose) === day),
    ({ at }) => at,
  ),
  nights: byTime(
    nights.filter((night) => sleepDay(night) === day),
    ({ startAt }) => startAt,
  ),
});

/** Takes the check-ins newest first. Mood and energy can come from different ones of a day. */
export const moodDays = (
  checkins: readonly Checkin[],
  days: readonly StripDay[],
  doseDays: ReadonlySet<DayKey>,
): MoodDay[] =>
  days.map((day) => {
    const own = checkins.filter(({ localDate }) => localDate === day.key);
    return {
      ...day,
      mood: own.find(({ mood }) => mood !== null)?.mood ?? null,
      energy: own.find(({ scores }) => scores.energy !== undefined)?.scores.energy ?? null,
      logged: own.length > 0,
      dose: doseDays.has(day.key),
    };
  });

/** What these check-ins rated, the latest first. Energy is left to the chart. */
export const recordedSymptoms = (checkins: readonly Checkin[]): RecordedSymptom[] => {
  const keys = checkins.flatMap(({ scores }) =>
    SYMPTOM_KEYS.filter((key) => key !== 'energy' && key in scores),
  );
  const ids = checkins.flatMap(({ customScores }) =>
    customScores.map(({ symptomId }) => symptomId),
  );
  const figures = (rated: (checkin: Checkin) => boolean) => {
    const own = byTime(checkins.filter(rated), ({ loggedAt }) => loggedAt);
    return {
      days: new Set(own.map(({ localDate }) => localDate)).size,
      lastAt: own.at(-1)?.loggedAt ?? '',
    };
  };
  const recorded: RecordedSymptom[] = [
    ...[...new Set(keys)].map((key) => ({
      kind: 'symptom' as const,
      key,
      ...figures(({ scores }) => key in scores),
    })),
    ...[...new Set(ids)].map((id) => ({
      kind: 'custom' as const,
      id,
      ...figures(({ customScores }) => customScores.some(({ symptomId }) => symptomId === id)),
    })),
  ];
  return recorded.sort((a, b) => Date.parse(b.lastAt) - Date.parse(a.lastAt));
};

const byTime = <Item>(items: Item[], at: (item: Item) => string): Item[] =>
  items.sort((a, b) => Date.parse(at(a)) - Date.parse(at(b)));
