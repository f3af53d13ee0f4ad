import * as core from '../core';
import { type CoreResult, guarded, readWord, requireU32 } from './result';
import { CARE_KINDS, MOOD_WORDS } from './words';

export type CareEvent = { readonly at: string; readonly kind: string };

export type CareMood = (typeof MOOD_WORDS)[core.CareMood];

export type CareState = Omit<core.CareState, 'mood'> & { readonly mood: CareMood };

/** How the companion fares after the care events up to `now`, at this hour of the local day. */
export function companionCare(
  events: readonly CareEvent[],
  now: string,
  localHour: number,
): CoreResult<CareState> {
  return guarded(() => {
    requireU32(localHour, 'local_hour');
    const known = events.map(({ at, kind }) => ({ at, kind: readWord(CARE_KINDS, kind, 'kind') }));
    const state = core.companionCare(known, now, localHour);
    return { ...state, mood: MOOD_WORDS[state.mood] };
  });
}
