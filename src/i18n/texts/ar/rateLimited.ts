import { translation } from '../translation';

export const rateLimited = translation(
  'rate_limited',
  'محاولات كثيرة جدًا. يُرجى الانتظار قليلًا ثم المحاولة مرة أخرى.',
);
