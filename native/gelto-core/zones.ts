import { CoreError } from '../gelto-core-rn/contract/error';
import { DAY_MS } from './instants';

/** How a zone's clocks ran, in milliseconds; an offset is wall clock minus UTC. */
export type Zone = {
  offsetAt: (instant: number) => number;
  /**
   * The instant at which the zone's clocks show a wall-clock time, itself given as if it were UTC.
   * A time that the clocks skip moves forward by what they skip; of a time that they show twice,
   * the first counts.
   */
  instantOf: (wall: number) => number;
};

/** A zone by its IANA name, in any case. */
export function findZone(name: string): Zone {
  const key = name.toLowerCase();
  let zone = zones.get(key);
  if (!zone) {
    zone = createZone(openFormatter(name));
    zones.set(key, zone);
  }
  return zone;
}

/** From `from` on, until the next change, the clocks run at `offset`. */
type Change = { readonly from: number; readonly offset: number };

// Asking the platform for one offset costs about a microsecond, so each zone keeps the changes of
// the years that were asked for. No zone has changed its clocks twice within five days since 1970.
const PROBE_MS = 5 * DAY_MS;
const YEAR_MS = 73 * PROBE_MS;

const zones = new Map<string, Zone>();

function openFormatter(name: string): Intl.DateTimeFormat {
  // Some platforms also take offsets such as "+03:30", which are no zones: they know no clock change.
  if (/^[a-z]/i.test(name)) {
    try {
      return new Intl.DateTimeFormat('en-US', {
        timeZone: name,
        hourCycle: 'h23',
        year: 'numeric',
        month: 'numeric',
        day: 'numeric',
        hour: 'numeric',
        minute: 'numeric',
        second: 'numeric',
      });
    } catch (error) {
      if (!(error instanceof RangeError)) throw error;
    }
  }
  throw new CoreError({ variant: 'UnknownTimeZone', zone: name });
}

function createZone(formatter: Intl.DateTimeFormat): Zone {
  const years = new Map<number, readonly Change[]>();

  function offsetAt(instant: number): number {
    const year = Math.floor(instant / YEAR_MS);
    let changes = years.get(year);
    if (!changes) {
      changes = findChanges(formatter, year * YEAR_MS, (year + 1) * YEAR_MS);
      years.set(year, changes);
    }
    let last = changes.length - 1;
    while (changes[last]!.from > instant) last--;
    return changes[last]!.offset;
  }

  function instantOf(wall: number): number {
    const offsetBefore = offsetAt(wall - DAY_MS);
    const offsetAfter = offsetAt(wall + DAY_MS);
    const early = wall - offsetBefore;
    if (offsetBefore === offsetAfter || offsetAt(early) === offsetBefore) return early;
    const late = wall - offsetAfter;
    return offsetAt(late) === offsetAfter ? late : early;
  }

  return { offsetAt, instantOf };
}

function findChanges(formatter: Intl.DateTimeFormat, start: number, end: number): Change[] {
  let offset = readOffset(formatter, start);
  const changes = [{ from: start, offset }];
  for (let probe = start + PROBE_MS; probe <= end; probe += PROBE_MS) {
    const next = readOffset(formatter, probe);
    if (next === offset) continue;
    changes.push({ from: findChange(formatter, probe - PROBE_MS, probe, offset), offset: next });
    offset = next;
  }
  return changes;
}

/** The first whole second in a stretch at which the offset is no longer the one at its start. */
function findChange(
  formatter: Intl.DateTimeFormat,
  start: number,
  end: number,
  offset: number,
): number {
  let before = start / 1000;
  let after = end / 1000;
  while (after - before > 1) {
    const middle = Math.floor((before + after) / 2);
    if (readOffset(formatter, middle * 1000) === offset) before = middle;
    else after = middle;
  }
  return after * 1000;
}

/** Only for whole seconds, as the formatted text holds no fractions. */
function readOffset(formatter: Intl.DateTimeFormat, instant: number): number {
  const [month, day, year, hour, minute, second] = formatter
    .format(instant)
    .match(/\d+/g)!
    .map(Number);
  return Date.UTC(year!, month! - 1, day, hour, minute, second) - instant;
}
