import { translation } from '../translation';

export const coreSpike = translation('coreSpike', {
  heading: 'Ortak çekirdek kontrolü',
  demoSchedule:
    '{count, plural, one {Örnek plan: haftada # gün tekrarlanır} other {Örnek plan: haftada # gün tekrarlanır}}',
  nextDemoReminder: 'Sonraki örnek hatırlatıcı (UTC): {instant}',
  error: 'Ortak çekirdek örnek planı hesaplayamadı ({code}).',
});
