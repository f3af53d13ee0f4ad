import { translation } from '../translation';

export const rateLimited = translation(
  'rate_limited',
  'تلاش‌ها بیش از حد بود. کمی صبر کن و دوباره امتحان کن.',
);
