import { isU32 } from '../contract/codec';
import * as core from '../core';
import { type CoreResult, guarded, invalidArgument } from './result';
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
  if (!isU32(localHour)) return invalidArgument('local_hour');
  const known: core.CareEvent[] = [];
  for (const { at, kind: word } of events) {
    const kind = CARE_KINDS.get(word);
    if (!kind) return invalidArgument('kind');
    known.push({ at, kind });
  }
  return guarded(() => {
    const state = core.companionCare(known, now, localHour);
    return { ...state, mood: MOOD_WORDS[state.mood] };
  });
}
