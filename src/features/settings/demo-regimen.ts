import type { DoseRegimen } from '@native/gelto-core-rn';

export const DEMO_WEEKDAYS = ['mon', 'thu'] as const;

export const DEMO_REGIMEN: DoseRegimen = {
  recurrence: { kind: 'weekly', weekdays: [...DEMO_WEEKDAYS] },
  timeOfDay: '09:00',
  timeZone: 'Asia/Tehran',
  startDate: '2024-01-01',
};
