export { createReferralApi, type ReferralApi } from './api';
export { createReferralService, type ReferralService } from './service';
