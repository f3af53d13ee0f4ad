/**
 * Zizu's hint of the day and his word on the charts, and the coarse facts from which a model writes
 * them. Nothing here reads another feature, so that all of them can import it: `read-facts.ts`
 * does, and is loaded by the container.
 */
export { HINT_CONSENT_PURPOSE, HINT_PATHS, tidyText, withoutUnknown } from './api';
export type { HintFacts, ReadFacts } from './facts';
export { NOT_SYMPTOMS, refreshKeyOf } from './keys';
export type { HintService } from './service';
