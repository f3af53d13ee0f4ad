import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { Database } from '../database';
import type { HttpClient } from '../http';
import type { IdGenerator } from '../ids';
import { isObject, parseJson } from '../json';
import { getLocal, setLocal } from '../local-keys';
import type { SessionManager } from '../session';
import { type ConsentKeeper, createConsentKeeper } from './consent';
import { type AiOffers, type ConsentPurpose, PURPOSES } from './purposes';

/** What the server's models can do, and what the person has allowed them. */
export type AiService = {
  /** Moves with the offers and with every consent. */
  store: ObservableStore<{ revision: number }>;
  /** The server's last answer; nothing before the first. */
  offers: () => AiOffers;
  consents: Record<ConsentPurpose, ConsentKeeper>;
  /** Asks for the offers again. Never rejects. */
  refreshOffers: () => Promise<void>;
  resendWithdrawals: () => Promise<void>;
};

type Options = {
  db: Database;
  http: HttpClient;
  session: Pick<SessionManager, 'authorized' | 'isSignedIn' | 'scope'>;
  newId: IdGenerator;
};

const OFFERS_KEY = 'ai.offers';

export const createAiService = ({ db, http, session, newId }: Options): AiService => {
  const store = createObservableStore({ revision: 0 });
  const bump = () => store.setState(({ revision }) => ({ revision: revision + 1 }));
  const offers = () => parseOffers(parseJson(getLocal(db, OFFERS_KEY)));

  const refreshOffers = async () => {
    try {
      const reply = await http.request({ method: 'GET', path: '/v1/ai' });
      const answered = JSON.stringify(parseOffers(reply));
      // A network's own login page answers too, and says nothing about the server.
      if (!isObject(reply) || answered === JSON.stringify(offers())) return;
      setLocal(db, OFFERS_KEY, answered);
      bump();
    } catch {
      // The last answer stands.
    }
  };

  const keeperOf = (purpose: ConsentPurpose) => {
    const keeper = createConsentKeeper(purpose, { db, session, newId, offers });
    keeper.onChange((event) => {
      bump();
      if (event === 'refused') void refreshOffers();
    });
    return [purpose, keeper];
  };
  const consents = Object.fromEntries(PURPOSES.map(keeperOf)) as AiService['consents'];

  return {
    store,
    offers,
    consents,
    refreshOffers,
    resendWithdrawals: async () => {
      await Promise.all(PURPOSES.map((purpose) => consents[purpose].resendWithdrawal()));
    },
  };
};

const parseOffers = (value: unknown): AiOffers => ({
  text: isObject(value) && value.text === true,
  vision: isObject(value) && value.vision === true,
});
