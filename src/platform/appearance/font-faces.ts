/**
 * Brings font files in before the first text needs them. It ends at the deadline at the latest and
 * never fails: a text without its letters is shown in others by the browser.
 */
export const loadFontFaces = async (
  families: readonly string[],
  sample: string,
  deadlineMs: number,
): Promise<void> => {
  if (typeof document === 'undefined' || !document.fonts) return;
  const loading = families.map((family) => document.fonts.load(`16px "${family}"`, sample));
  const deadline = new Promise((resolve) => setTimeout(resolve, deadlineMs));
  await Promise.race([Promise.allSettled(loading), deadline]);
};
