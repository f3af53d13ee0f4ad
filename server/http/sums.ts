/** A whole number for each of many, and none for whoever is back at zero. */
export const createSums = () => {
  const sums = new Map<string, number>();
  return {
    of: (who: string): number => sums.get(who) ?? 0,
    add: (who: string, change: number): void => {
      const sum = (sums.get(who) ?? 0) + change;
      if (sum === 0) sums.delete(who);
      else sums.set(who, sum);
    },
  };
};
