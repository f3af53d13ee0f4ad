import type { Context } from '../context';

/** True only when the team has said that it holds the request. */
export const passOn = async (
  { settings: { careCalls: team }, fetch, onFailure }: Context,
  key: string,
  body: string,
): Promise<boolean> => {
  if (!team) return false;
  // Told in words of our own: an error can quote what was sent.
  const failed = (reason: string) => {
    onFailure('Passing a care call on', new Error(reason));
    return false;
  };
  try {
    const reply = await fetch(team.url, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        'Idempotency-Key': key,
        ...(team.token && { Authorization: `Bearer ${team.token}` }),
      },
      body,
      redirect: 'manual',
      signal: AbortSignal.timeout(team.timeoutMs ?? TIMEOUT_MS),
    });
    reply.body?.cancel().catch(() => {});
    return reply.ok || failed(`the receiver answered ${reply.status}`);
  } catch {
    return failed('the receiver was not reached, or stayed silent');
  }
};

const TIMEOUT_MS = 10_000;
