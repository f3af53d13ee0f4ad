// Whether a query means a text in spite of typing errors. Both come normalised.

/** Insertions, deletions, changes and swaps of neighbours; no stretch is edited twice. */
export const editDistance = (a: string, b: string): number =>
  distancesToPrefixes(a, b)[b.length] ?? 0;

export const typosAllowed = (word: string): number => [3, 6].filter((n) => word.length >= n).length;

/** Anywhere in the text as it was typed, or with errors at the beginning of one of its words. */
export const wordMatches = (text: string, word: string): boolean => {
  if (text.includes(word)) return true;
  const typos = typosAllowed(word);
  const shortest = word.length - typos;
  return (
    typos > 0 &&
    text.split(' ').some(
      (other) =>
        other.length >= shortest &&
        distancesToPrefixes(word, other.slice(0, word.length + typos))
          .slice(shortest)
          .some((distance) => distance <= typos),
    )
  );
};

/** Every word of the query, in any order. */
export const matchesQuery = (text: string, query: string): boolean => {
  const words = query.split(' ').filter(Boolean);
  return words.length > 0 && words.every((word) => wordMatches(text, word));
};

/** The last row of the table of distances: from `a` to each beginning of `b`, by its length. */
export const distancesToPrefixes = (a: string, b: string): number[] => {
  let twoAbove: number[] = [];
  let above = [0];
  for (let j = 1; j <= b.length; j++) above.push(j);
  for (let i = 1; i <= a.length; i++) {
    const row = [i];
    for (let j = 1; j <= b.length; j++) {
      const swapped = i > 1 && j > 1 && a[i - 1] === b[j - 2] && a[i - 2] === b[j - 1];
      row.push(
        Math.min(
          (above[j] as number) + 1,
          (row[j - 1] as number) + 1,
          (above[j - 1] as number) + (a[i - 1] === b[j - 1] ? 0 : 1),
          swapped ? (twoAbove[j - 2] as number) + 1 : Number.POSITIVE_INFINITY,
        ),
      );
    }
    twoAbove = above;
    above = row;
  }
  return above;
};
