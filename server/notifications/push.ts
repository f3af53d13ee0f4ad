import webPush from 'web-push';
import { realTimers, within } from '@/platform/time';
import type { Context } from '../context';
import { publicOrigin } from '../settings';
import type { PushOutcome } from './wakeups';

const SILENCE_MS = 10_000;

/** A push that still waits at the push service is replaced by the next. */
const TOPIC = 'reminder';

/**
 * Sends an empty push, kept for so long while the phone is offline. It never fails, so that no error can
 * carry the endpoint into a log.
 */
export const sendPush = (
  { fetch, keys, settings }: Pick<Context, 'fetch' | 'keys' | 'settings'>,
  endpoint: string,
  keptMs: number,
  stopped: AbortSignal,
): Promise<PushOutcome> => {
  const exchange = async (signal: AbortSignal) => {
    const { method, headers } = webPush.generateRequestDetails(
      // Only a push with content needs the subscription's keys.
      { endpoint } as webPush.PushSubscription,
      undefined,
      {
        vapidDetails: { subject: publicOrigin(settings), ...keys.vapid },
        TTL: Math.round(keptMs / 1000),
        urgency: 'high',
        topic: TOPIC,
      },
    );
    const reply = await fetch(endpoint, { method, headers, redirect: 'manual', signal });
    reply.body?.cancel().catch(() => {});
    return outcomeOf(reply);
  };
  return within(exchange, SILENCE_MS, realTimers, stopped).catch(() => ({ kind: 'again' }));
};

const outcomeOf = ({ ok, status, headers }: Response): PushOutcome => {
  if (ok) return { kind: 'taken' };
  if (status === 404 || status === 410) return { kind: 'gone' };
  if (status !== 429 && status < 500) return { kind: 'refused' };
  return { kind: 'again', afterMs: Number(headers.get('Retry-After')) * 1000 || 0 };
};
