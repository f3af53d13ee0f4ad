import { translation } from '../translation';

export const rateLimited = translation(
  'rate_limited',
  'Çok fazla deneme yapıldı. Lütfen biraz bekleyip tekrar dene.',
);
