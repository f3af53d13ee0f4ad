/** The colour with that opacity, in place of any that it had. */
export const withAlpha = (color: string, alpha: number): string => {
  const byte = Math.round(Math.min(Math.max(alpha, 0), 1) * 255);
  return color.slice(0, 7) + byte.toString(16).toUpperCase().padStart(2, '0');
};
