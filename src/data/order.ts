/** By code units, the same in every language: for ids, and for instants and days in their one form. */
export const compareTexts = (a: string, b: string): number => Number(a > b) - Number(a < b);
