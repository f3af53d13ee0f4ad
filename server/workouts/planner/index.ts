import { badField } from '../../http/fields';
import type { Brief } from './brief';
import { chooseMain, shuffled } from './choose';
import { fitSession, steps } from './fit';
import type { Item } from './plan';
import { brokenRules, LIMITS } from './rules';

const ATTEMPTS = 8;
/** As many main moves as a beginner can keep in mind. */
const USUAL_SIZE = 6;

/**
 * Tries every size of the main block and takes the most usual session that keeps the rules. Some
 * draws fit no size, as too many one-sided moves in a short session; then it draws again.
 */
export const planSession = (brief: Brief): Item[] => {
  if (brief.allowed.main.length === 0) throw badField('exclude');
  const tried: { items: Item[]; cost: number; faults: number }[] = [];
  for (let attempt = 0; attempt < ATTEMPTS && tried[0]?.faults !== 0; attempt++) {
    const drawn = shuffled(brief, attempt);
    for (const size of steps(LIMITS[brief.style].moves, 1)) {
      const fitted = fitSession(drawn, chooseMain(drawn, size));
      const cost = fitted.cost + Math.abs(size - USUAL_SIZE) / 4;
      tried.push({ items: fitted.items, cost, faults: brokenRules(brief, fitted.items).length });
    }
    tried.sort((a, b) => a.faults - b.faults || a.cost - b.cost);
  }
  return tried[0]!.items;
};
