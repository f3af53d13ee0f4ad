import type { Database } from '../database';
import { ApiError } from '../http';
import type { IdGenerator } from '../ids';
import { isObject, parseJson } from '../json';
import { deleteLocal, getLocal, type LocalKey, setLocal } from '../local-keys';
import type { SessionManager } from '../session';
import { createSignal } from '../signal';
import { type ConsentRecord, createConsentApi } from './consent-api';
import { type AiOffers, CONSENT_PURPOSES, type ConsentPurpose } from './purposes';

/** `changed`: a refresh found that it has come or gone. `refreshed`: it found what was known. */
export type ConsentEvent = 'granted' | 'revoked' | 'refused' | 'changed' | 'refreshed';

/** The phone's copy of one consent. The server holds the one that counts. */
export type ConsentKeeper = {
  current: () => ConsentRecord | null;
  /** The server has the model that this purpose needs. */
  isOffered: () => boolean;
  /** Signed in, and the consent is held. */
  isAllowed: () => boolean;
  /**
   * Take it before a request. What it gives says whether the answer may still be used: the same
   * person is signed in, holds the consent, and has neither granted nor withdrawn meanwhile.
   */
  guard: () => () => boolean;
  /** These three reject with an `ApiError`. */
  refresh: () => Promise<ConsentRecord | null>;
  grant: () => Promise<void>;
  /** Off on this phone at once. If the server cannot be told now, it is told later. */
  revoke: () => Promise<void>;
  /** After a 403: forgets the consent without telling the server. */
  refused: () => void;
  /** Told after the phone's copy was written: the time to drop what was kept under the consent. */
  onChange: (listener: (event: ConsentEvent) => void) => () => void;
  /** Sends a withdrawal that the server has not confirmed. False when it could not be told. */
  resendWithdrawal: () => Promise<boolean>;
};

type Options = {
  db: Database;
  session: Pick<SessionManager, 'authorized' | 'isSignedIn' | 'scope'>;
  newId: IdGenerator;
  offers: () => AiOffers;
};

export const createConsentKeeper = (
  purpose: ConsentPurpose,
  { db, session, newId, offers }: Options,
): ConsentKeeper => {
  const { version, needs, key } = CONSENT_PURPOSES[purpose];
  const api = createConsentApi(purpose, session, newId);
  const changes = createSignal<[ConsentEvent]>();
  /** Stands from a withdrawal until the server has confirmed it, through changes of account. */
  const markOf = (userId: string) => `ai.withdrawn.${purpose}.${userId}` as const;
  let generation = 0;
  let queue: Promise<unknown> = Promise.resolve();

  const current = (): ConsentRecord | null => {
    const stored = parseJson(getLocal(db, key));
    if (!isObject(stored) || stored.version !== version) return null;
    return { version, grantedAt: typeof stored.grantedAt === 'string' ? stored.grantedAt : '' };
  };
  const keep = (record: ConsentRecord | null) =>
    setLocal(db, key, record ? JSON.stringify(record) : '');
  const isAllowed = () => session.isSignedIn() && current() !== null;

  /** Tells whether the person and their last word are still what they were at this call. */
  const watch = () => {
    const [noted, scope] = [generation, session.scope()];
    return () => generation === noted && scope?.isCurrent() === true;
  };

  /** One after the other, so that the server hears the person's last word last. */
  const inTurn = (send: (mark: LocalKey) => Promise<void>): Promise<void> => {
    const scope = session.scope();
    const sent = queue.then(() => {
      if (!scope?.isCurrent()) throw new ApiError('auth.failed', 401);
      return send(markOf(scope.userId));
    });
    queue = sent.catch(() => {});
    return sent;
  };

  const sendWithdrawal = () =>
    inTurn(async (mark) => {
      const sent = getLocal(db, mark);
      if (sent === null) return;
      await api.revoke();
      // A withdrawal made meanwhile keeps its own mark: a grant may be waiting before it.
      if (getLocal(db, mark) === sent) deleteLocal(db, mark);
    });

  return {
    current,
    isOffered: () => offers()[needs],
    isAllowed,
    guard: () => {
      const stands = watch();
      return () => stands() && isAllowed();
    },
    refresh: async () => {
      const stands = watch();
      // Fails while the withdrawal cannot be sent, so the server's old "granted" is never read.
      await sendWithdrawal();
      const record = await api.read();
      if (!stands()) return current();
      const wasHeld = current() !== null;
      keep(record);
      changes.emit(wasHeld === (record !== null) ? 'refreshed' : 'changed');
      return record;
    },
    grant: () => {
      generation += 1;
      const stands = watch();
      return inTurn(async (mark) => {
        const record = await api.grant();
        if (!stands()) return;
        db.transaction(() => {
          keep(record);
          deleteLocal(db, mark);
        });
        changes.emit('granted');
      });
    },
    revoke: async () => {
      generation += 1;
      const scope = session.scope();
      db.transaction(() => {
        keep(null);
        if (scope) setLocal(db, markOf(scope.userId), newId());
      });
      changes.emit('revoked');
      await sendWithdrawal();
    },
    refused: () => {
      keep(null);
      changes.emit('refused');
    },
    onChange: changes.on,
    resendWithdrawal: () =>
      sendWithdrawal().then(
        () => true,
        () => false,
      ),
  };
};
