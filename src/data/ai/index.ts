export type { ConsentEvent, ConsentKeeper } from './consent';
export type { ConsentRecord } from './consent-api';
export { createDayCache } from './day-cache';
export { type AiOffers, CONSENT_PURPOSES, type ConsentPurpose } from './purposes';
export { type AiService, createAiService } from './service';
export { createSharedRequests } from './shared-requests';
