import { foodCatalog } from '../../server/foods/search';
import { type BenchRow, median, timed } from './row';

const QUERIES = ['e', 'egg', 'rcie', 'chicken breast', 'قورمهسبزی', 'beef lean raw trimmed'];
const RUNS = 5;

export const foodSearchBench = async (): Promise<BenchRow[]> => {
  // Read before the clock runs.
  foodCatalog();
  const searches = QUERIES.map((query) =>
    median(Array.from({ length: RUNS }, () => timed(() => foodCatalog().search(query)))),
  );
  return [
    { name: 'the slowest of six searches', value: Math.max(...searches), unit: 'ms', limit: 50 },
  ];
};
