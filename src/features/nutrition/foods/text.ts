/** A text that is not blank, as it came; else null. */
export const presentText = (value: unknown): string | null =>
  typeof value === 'string' && value.trim() !== '' ? value : null;

/** Foods have English and Persian texts; each stands in for the other. */
export const textFor = (language: string, en: string | null, fa: string | null): string =>
  (language === 'fa' ? (fa ?? en) : (en ?? fa)) ?? '';

/** The wire name of a field: `vitaminB6Mg` travels as `vitamin_b6_mg`. */
export const snakeCase = (name: string): string =>
  name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
