import { fillDiary } from '../../../e2e/support/diary';
import { type Shot, walkTo } from '../ways';

export const SHOTS: readonly Shot[] = [
  walkTo('home', { opens: 'home-mood' }),
  walkTo('home-year', { opens: 'next-dose', fill: fillDiary }),
  walkTo('zizu-year', { opens: 'next-dose', taps: ['tab-zizu'], fill: fillDiary }),
];
