import { foodCatalog } from '../../server/foods/search';
import { searchMoves } from '../../server/workouts/finding';
import { type BenchRow, median } from './row';

const QUERIES = ['e', 'egg', 'rcie', 'chicken breast', 'قورمهسبزی', 'beef lean raw trimmed'];
/** Each is like many others, and none is one of them. */
const ODD =
  'seperated caramalized vegatables strawberrys chocolatte sandwitches macaronni cauliflowr';
const RUNS = 9;

export const searchBench = async (): Promise<BenchRow[]> => {
  const searchFoods = (query: string) => foodCatalog().search(query);
  const searchExercises = (q: string) => searchMoves({ q, lang: 'en' });
  const row = (name: string, ms: number): BenchRow => ({ name, value: ms, unit: 'ms', limit: 20 });
  return [
    row(
      'the slowest of six searches for foods',
      Math.max(...QUERIES.map(processorTime(searchFoods))),
    ),
    row('eight odd words', processorTime(searchFoods)(ODD)),
    row('eight odd words among the exercises', processorTime(searchExercises)(ODD)),
  ];
};

/** Other programs do not count, nor do the first searches, before the code is compiled. */
const processorTime =
  (search: (query: string) => unknown) =>
  (query: string): number => {
    const measure = () => {
      const before = process.cpuUsage();
      search(query);
      const { user, system } = process.cpuUsage(before);
      return (user + system) / 1000;
    };
    return median(Array.from({ length: 3 * RUNS }, measure).slice(-RUNS));
  };
