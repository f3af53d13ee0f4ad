/** A text that is not blank, as it came; else null. */
export const presentText = (value: unknown): string | null =>
  typeof value === 'string' && value.trim() !== '' ? value : null;

/** At most `max` UTF-16 units. Half a surrogate pair could not be sent or encoded, so it goes too. */
export const cutText = (text: string, max: number): string =>
  text.length <= max ? text : text.slice(0, max).replace(/[\ud800-\udbff]$/, '');

/** Foods have English and Persian texts; each stands in for the other. */
export const textFor = (language: string, en: string | null, fa: string | null): string =>
  (language === 'fa' ? (fa ?? en) : (en ?? fa)) ?? '';

/** The wire name of a field: `vitaminB6Mg` travels as `vitamin_b6_mg`. */
export const snakeCase = (name: string): string =>
  name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
