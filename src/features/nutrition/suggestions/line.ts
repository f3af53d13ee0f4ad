// The server picks by the line that the phone shows, so it reads this file too.

export type RulesLine = 'afterInjection' | 'steady';

type DoseFacts = { med_type?: string | null; days_since_dose?: number | null };

export const rulesLineFor = ({ med_type, days_since_dose: days }: DoseFacts): RulesLine => {
  const isInjected = med_type === 'weekly_injection' || med_type === 'daily_injection';
  return isInjected && typeof days === 'number' && days >= 0 && days <= 3
    ? 'afterInjection'
    : 'steady';
};
