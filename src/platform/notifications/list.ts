import {
  type ClockText,
  DAY_MS,
  dayOf,
  HOUR_MS,
  localDateParts,
  minutesOfDay,
} from '@/platform/time';
import { closeShown } from './closing';
import { type Host, ICONS, type ShownNotification } from './host';
import { DOSE_LATE_MS, OTHER_LATE_MS } from './lateness';

/**
 * A notification that waits for its instant. A worker reads what an older page wrote: a field may be
 * added as an optional one, and none may change its meaning.
 */
export type Entry = {
  id: string;
  at: number;
  /** The time that the phone's clocks are to show at `at`. Where they show another, it is dropped. */
  clock?: ClockText;
  title: string;
  body: string;
  link: string;
  /** Tells whoever scheduled it whether it is still what they want. */
  fp: string;
  /** Stays on the screen until it is answered, and is worth showing hours late. */
  isDose?: boolean;
  /** Said instead once it comes late, on another day: the other words speak of today. */
  nextDay?: { title: string; body: string };
  /** The id of the reminder after which this one asks again. */
  follows?: string;
  /** Of one series, a new reminder takes the earlier ones off the screen, and what followed them. */
  series?: string;
  silent?: boolean;
  action?: { action: string; title: string };
};

export const QUIET_FROM_HOUR = 22;
export const QUIET_TO_HOUR = 8;

/** A follow-up asks for a moment: the reminder of its dose is still on the screen. */
export const isOfUseForHours = ({ isDose, follows }: Entry): boolean => isDose === true && !follows;

/** By the wall clock, also on a day when the clocks change. */
export const isQuietTime = (ms: number): boolean => {
  const hour = minutesOfDay(ms) / 60;
  return hour >= QUIET_FROM_HOUR || hour < QUIET_TO_HOUR;
};

/** Earliest first. */
export const listPending = async (host: Host): Promise<Entry[]> =>
  (await readList(host)).filter(isPending);

/** Each replaces a pending one of its id. What was shown is not scheduled again. */
export const addEntries = (host: Host, entries: readonly Entry[]): Promise<void> =>
  change(host, (list) => {
    // A mark this far ahead was made by a clock that has since been put back.
    const latestMark = host.clock().getTime() + HOUR_MS;
    const byId = new Map(list.map((item) => [item.id, item]));
    for (const entry of entries) {
      const known = byId.get(entry.id);
      if (!known || isPending(known) || known.at > latestMark) byId.set(entry.id, entry);
    }
    return [...byId.values()];
  });

export const cancelEntries = (host: Host, ids: readonly string[]): Promise<void> =>
  change(host, (list) => list.filter((item) => !isPending(item) || !ids.includes(item.id)));

/** Planned in another time zone: a nudge of the afternoon would come in the night. */
export const isForOtherClocks = ({ at, clock }: Entry): boolean =>
  clock !== undefined && clock !== localDateParts(new Date(at)).time;

/** Never while one is being shown: a browser that is asked just then can forget it. */
export const listShown = (host: Host) => host.lock(LOCK, host.listShown);

export const dismissShown = (host: Host, matches: (shown: ShownNotification) => boolean) =>
  host.lock(LOCK, () => closeShown(host, matches));

export const emptyList = (host: Host): Promise<void> => change(host, () => []);

/**
 * Shows what is due at `now` or within `aheadMs`, once, whoever else does so at the same time.
 * Answers what is still pending: that includes what could not be shown, until it is too late for it.
 */
export const showDue = (host: Host, now: number, aheadMs = 0): Promise<Entry[]> =>
  host.lock(LOCK, async () => {
    let list = await readList(host);
    const due = list.filter(isPending).filter(({ at }) => at <= now + aheadMs);
    for (const entry of due) {
      if (!isPointless(entry, due, now) && !(await tryToShow(host, entry))) continue;
      // Marked only now: whatever ends between the two, the same tag replaces its own notification.
      list = list.map((item) => (item === entry ? { id: entry.id, at: entry.at } : item));
      await host.write(KEY, list);
    }
    return list.filter(isPending);
  });

/** All that is left of an entry that was shown or dropped. */
type Mark = Pick<Entry, 'id' | 'at'>;

const KEY = 'list';
const LOCK = 'list';

/** Far longer than anything is shown late. */
const MARKS_KEPT_MS = 7 * DAY_MS;

const isPending = (item: Entry | Mark): item is Entry => 'title' in item;

const isPointless = (entry: Entry, due: readonly Entry[], now: number): boolean => {
  const { at, follows } = entry;
  if (isForOtherClocks(entry)) return true;
  if (now - at >= (isOfUseForHours(entry) ? DOSE_LATE_MS : OTHER_LATE_MS)) return true;
  if (!follows) return false;
  return isQuietTime(Math.max(now, at)) || due.some(({ id }) => id === follows);
};

const tryToShow = async (host: Host, entry: Entry): Promise<boolean> => {
  try {
    const { title, body } = wordsAt(entry, host.clock().getTime());
    await host.show(title, {
      ...ICONS,
      body,
      tag: entry.id,
      timestamp: entry.at,
      requireInteraction: entry.isDose === true,
      ...(entry.silent && { silent: true }),
      actions: entry.action ? [entry.action] : [],
      data: { link: entry.link, series: entry.series },
    });
  } catch {
    return false;
  }
  await closeEarlier(host, entry).catch(() => {});
  return true;
};

const wordsAt = (entry: Entry, now: number) => {
  const isLate =
    now - entry.at >= OTHER_LATE_MS && dayOf(new Date(now)) !== dayOf(new Date(entry.at));
  return (isLate && entry.nextDay) || entry;
};

/** Beside today's reminder, yesterday's would read as a second dose, or ask the same thing twice. */
const closeEarlier = async (host: Host, { id, series, follows }: Entry) => {
  if (!series || follows) return;
  await closeShown(host, (shown) => shown.data?.series === series && shown.tag !== id);
};

const readList = async (host: Host): Promise<(Entry | Mark)[]> => {
  const stored = await host.read(KEY);
  return (Array.isArray(stored) ? stored : []).filter(
    (item) => typeof item?.id === 'string' && Number.isFinite(item.at),
  );
};

const change = (host: Host, edit: (list: (Entry | Mark)[]) => (Entry | Mark)[]): Promise<void> =>
  host.lock(LOCK, async () => {
    const oldest = host.clock().getTime() - MARKS_KEPT_MS;
    const list = edit(await readList(host)).filter((item) => isPending(item) || item.at > oldest);
    await host.write(
      KEY,
      list.sort((a, b) => a.at - b.at),
    );
  });
