import type { CareEvent, CareKind, CareMood, CareState } from '../gelto-core-rn/contract/records';
import { invalidArgument } from './errors';
import { HOUR_MS, readInstant } from './instants';

const NIGHT_FROM_HOUR = 22;
const NIGHT_UNTIL_HOUR = 6;
const COZY_HOURS = 3;
const HAPPY_HOURS = 2;

const RESTFUL: readonly CareKind[] = ['Sleep', 'Breathing'];
const CARING: readonly CareKind[] = ['Water', 'Food', 'Dose', 'Checkin', 'Weight', 'Measurement'];

export function companionCare(
  events: readonly CareEvent[],
  now: string,
  localHour: number,
): CareState {
  if (localHour > 23) throw invalidArgument('local_hour', 'must be from 0 to 23');
  const hoursSince = findLatest(events, readInstant(now, 'now'));
  const sinceRest = hoursSince(RESTFUL);
  const sinceCare = hoursSince(CARING);
  return {
    rest: fade(sinceRest, 12),
    hydration: fade(hoursSince(['Water']), 4),
    energy: fade(hoursSince(['Food']), 6),
    joy: fade(Math.min(sinceRest, sinceCare), 8),
    mood: chooseMood(localHour, sinceRest, sinceCare),
  };
}

function chooseMood(localHour: number, sinceRest: number, sinceCare: number): CareMood {
  if (localHour >= NIGHT_FROM_HOUR || localHour < NIGHT_UNTIL_HOUR) return 'Sleepy';
  if (sinceRest <= COZY_HOURS) return 'Cozy';
  return sinceCare <= HAPPY_HOURS ? 'Happy' : 'Idle';
}

/** Hours since the latest event of some kinds, infinite when there is none. */
function findLatest(events: readonly CareEvent[], now: number) {
  const latest = new Map<CareKind, number>();
  for (const { at, kind } of events) {
    const instant = readInstant(at, 'events');
    // An event that lies ahead was stored while the clock was wrong.
    if (instant <= now && instant > (latest.get(kind) ?? Number.NEGATIVE_INFINITY)) {
      latest.set(kind, instant);
    }
  }
  return (kinds: readonly CareKind[]): number =>
    Math.min(
      ...kinds.map((kind) => (now - (latest.get(kind) ?? Number.NEGATIVE_INFINITY)) / HOUR_MS),
    );
}

/** 1 right after the event, half of it gone with every half-life. */
function fade(hours: number, halfLifeHours: number): number {
  return 2 ** (-hours / halfLifeHours);
}
