import type { Database } from '@/data/database';
import { DOSE_LATE_MS, OTHER_LATE_MS } from '@/platform/notifications/lateness';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/platform/time';

// When each phone wants to be woken. Nothing here knows whose phone it is, or why.

export const MAX_INSTANTS = 100;
export const HORIZON_MS = 31 * DAY_MS;
export const UNHEARD_KEPT_MS = 32 * DAY_MS;
export const MAX_PUSHES_A_DAY = 100;

const FIRST_RETRY_MS = 2000;
const LONGEST_RETRY_MS = 10 * MINUTE_MS;

export type Phone = {
  endpoint: string;
  /** By the server's clock, earliest first. One stays until its push is taken. */
  instants: number[];
  /** The pushes before it are brief. */
  lastingFrom: number;
  /** How the last push went; "gone" when the push service knows the endpoint no more. */
  state: 'delivering' | 'failing' | 'gone';
  retries: number;
  notBefore: number;
  /** The pushes of the 24 hours from `countedFrom`. */
  pushes: number;
  countedFrom: number;
  heardAt: number;
};

export type PushOutcome =
  { kind: 'taken' | 'refused' | 'gone' } | { kind: 'again'; afterMs?: number };

export const readPhone = (db: Database, endpoint: string): Phone | null =>
  db.all<Row>(`${SELECT} WHERE endpoint = ?`, [endpoint]).map(phoneOf)[0] ?? null;

export const listDueEndpoints = (db: Database, now: number): string[] =>
  db
    .all<{ endpoint: string }>('SELECT endpoint FROM wakeups WHERE due_at <= ? ORDER BY due_at', [
      now,
    ])
    .map(({ endpoint }) => endpoint);

export const writePhone = (db: Database, phone: Phone): void => {
  const [first] = phone.instants;
  db.run(
    `INSERT OR REPLACE INTO wakeups
       (endpoint, instants, lasting_from, state, retries, not_before, pushes, counted_from, heard_at,
        due_at)
     VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
    [
      phone.endpoint,
      JSON.stringify(phone.instants),
      phone.lastingFrom,
      phone.state,
      phone.retries,
      phone.notBefore,
      phone.pushes,
      phone.countedFrom,
      phone.heardAt,
      first === undefined ? null : Math.max(first, phone.notBefore),
    ],
  );
};

export const forgetUnheardPhones = (db: Database, now: number) =>
  db.run('DELETE FROM wakeups WHERE heard_at <= ?', [now - UNHEARD_KEPT_MS]);

export const newPhone = (endpoint: string): Phone => ({
  endpoint,
  instants: [],
  lastingFrom: 0,
  state: 'delivering',
  retries: 0,
  notBefore: 0,
  pushes: 0,
  countedFrom: 0,
  heardAt: 0,
});

/** The instants are by the phone's clock, which read `sent.now` when the server's reads `now`. */
export const withList = (
  phone: Phone,
  sent: { now: number; instants: readonly number[]; lastingFrom: number | null },
  now: number,
): Phone => ({
  ...afterTries(phone),
  // None lasts longer than a day, unless the server's clock was ahead when it was noted.
  notBefore: phone.notBefore > now + DAY_MS ? 0 : phone.notBefore,
  heardAt: now,
  instants: [...new Set(sent.instants)]
    .map((at) => at - sent.now)
    .filter((ahead) => ahead > 0 && ahead <= HORIZON_MS)
    .sort((a, b) => a - b)
    .slice(0, MAX_INSTANTS)
    .map((ahead) => now + ahead),
  lastingFrom: now + (sent.lastingFrom === null ? HORIZON_MS : sent.lastingFrom - sent.now),
});

/**
 * Of a phone whose due push is given up: expired, or replaced by a new list. One says nothing of the next;
 * after a second one, with none that arrived between them, the phone stays "failing".
 */
export const afterTries = (phone: Phone): Phone =>
  phone.retries > 0 && phone.pushes > 0
    ? { ...phone, state: 'delivering', retries: 0, pushes: 0 }
    : { ...phone, retries: 0 };

export const withoutExpired = (phone: Phone, now: number): Phone => ({
  ...phone,
  instants: phone.instants.filter((at) => endOfPush(phone, at) > now),
});

/** Until when a push is tried, and kept by its push service for a phone that is offline. */
export const endOfPush = ({ lastingFrom }: Phone, at: number): number =>
  at + (at < lastingFrom ? OTHER_LATE_MS : DOSE_LATE_MS);

/** One push stands for all that was due at `sentAt`. The list may have been replaced since. */
export const afterPush = (
  phone: Phone,
  outcome: PushOutcome,
  sentAt: number,
  now: number,
): Phone => {
  if (outcome.kind === 'gone') return { ...phone, state: 'gone', instants: [] };
  if (outcome.kind === 'again') {
    const backOff = Math.min(FIRST_RETRY_MS * 2 ** phone.retries, LONGEST_RETRY_MS);
    const wait = Math.max(backOff, Math.min(outcome.afterMs ?? 0, HOUR_MS));
    return { ...phone, state: 'failing', retries: phone.retries + 1, notBefore: now + wait };
  }
  // Ahead by a day or more, it comes from a clock that has been set right since.
  const isNewDay = Math.abs(now - phone.countedFrom) >= DAY_MS;
  const countedFrom = isNewDay ? now : phone.countedFrom;
  const pushes = isNewDay ? 1 : phone.pushes + 1;
  return {
    ...phone,
    instants: phone.instants.filter((at) => at > sentAt),
    state: outcome.kind === 'taken' ? 'delivering' : 'failing',
    retries: 0,
    notBefore: pushes >= MAX_PUSHES_A_DAY ? countedFrom + DAY_MS : 0,
    pushes,
    countedFrom,
  };
};

export const isDelivering = ({ state, notBefore }: Phone, now: number): boolean =>
  state === 'delivering' && notBefore <= now;

type Row = Omit<Phone, 'instants'> & { instants: string };

const SELECT = `SELECT endpoint, instants, lasting_from AS lastingFrom, state, retries,
  not_before AS notBefore, pushes, counted_from AS countedFrom, heard_at AS heardAt FROM wakeups`;

const phoneOf = (row: Row): Phone => ({ ...row, instants: JSON.parse(row.instants) });
