import { setMaxListeners } from 'node:events';
import type { Context } from '../context';
import { sendPush } from './push';
import {
  afterPush,
  afterTries,
  endOfPush,
  listDueEndpoints,
  type PushOutcome,
  readPhone,
  withoutExpired,
  writePhone,
} from './wakeups';

/** The table is asked, and no timer set for each instant: so a restart or a set clock changes nothing. */
const LOOK_EVERY_MS = 250;

/** Signing takes a moment each; between these the server answers its requests. */
const PUSHES_AT_ONCE = 100;

/** Sends each push at its instant. None waits for another. Gives the way to stop. */
export const keepWaking = (context: Context): (() => void) => {
  const { db, clock, onFailure } = context;
  const stopped = new AbortController();
  setMaxListeners(0, stopped.signal);
  const underWay = new Set<string>();
  let ended: { endpoint: string; sentAt: number; outcome: PushOutcome }[] = [];
  let timer: NodeJS.Timeout;

  // Together, since each commit waits for the disk.
  const noteEnded = () => {
    if (ended.length === 0) return;
    db.transaction(() => {
      for (const { endpoint, sentAt, outcome } of ended) {
        const phone = readPhone(db, endpoint);
        if (phone) writePhone(db, afterPush(phone, outcome, sentAt, clock().getTime()));
      }
    });
    for (const { endpoint } of ended) underWay.delete(endpoint);
    ended = [];
  };

  const wake = (endpoint: string, now: number) => {
    const stored = readPhone(db, endpoint);
    if (!stored) return;
    const phone = withoutExpired(stored, now);
    const latest = phone.instants.findLast((at) => at <= now);
    if (latest === undefined) return writePhone(db, afterTries(phone));
    underWay.add(endpoint);
    const keptMs = endOfPush(phone, latest) - now;
    void sendPush(context, endpoint, keptMs, stopped.signal).then((outcome) =>
      ended.push({ endpoint, sentAt: now, outcome }),
    );
  };

  const guarded = (work: () => void) => {
    try {
      work();
    } catch (error) {
      onFailure('Waking phones', error);
    }
  };

  const look = () => {
    let hasMore = false;
    // A full disk must not stop the pushes of those who are still to be woken.
    guarded(noteEnded);
    guarded(() => {
      const now = clock().getTime();
      const due = listDueEndpoints(db, now).filter((endpoint) => !underWay.has(endpoint));
      for (const endpoint of due.slice(0, PUSHES_AT_ONCE)) wake(endpoint, now);
      hasMore = due.length > PUSHES_AT_ONCE;
    });
    timer = setTimeout(look, hasMore ? 0 : LOOK_EVERY_MS);
  };

  look();
  return () => {
    clearTimeout(timer);
    guarded(noteEnded);
    stopped.abort();
  };
};
