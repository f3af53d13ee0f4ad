import { useStore } from 'zustand';
import type { ConsentPurpose } from '@/data/ai';
import { useAuthState, useServices } from './context';

/** One consent as a screen shows it, read again when it, the offers or the session change. */
export const useConsent = (purpose: ConsentPurpose) => {
  const { ai } = useServices();
  useStore(ai.store, (state) => state.revision);
  const isSignedIn = useAuthState().status === 'signed_in';
  const keeper = ai.consents[purpose];
  const consent = keeper.current();
  return {
    keeper,
    consent,
    isSignedIn,
    isOffered: keeper.isOffered(),
    isAllowed: isSignedIn && consent !== null,
  };
};
