import type { Database } from '@/data/database';
import { fillDiary } from '../../../e2e/support/diary';
import { type Shot, walkTo } from '../ways';

const medication = (name: string, taps: (string | RegExp)[], fill?: (db: Database) => void) =>
  walkTo(`medication-${name}`, { link: '/open/dose', opens: 'medication-list', taps, fill });

/** The card of the first medication. */
const DETAIL = /^medication-[0-9a-f-]{36}$/;

export const SHOTS: readonly Shot[] = [
  medication('nothing', []),
  medication('list', [], fillDiary),
  medication('detail', [DETAIL], fillDiary),
  medication('log-dose', [DETAIL, 'detail-log-dose'], fillDiary),
  medication('sites', [DETAIL, 'detail-log-dose', 'dose-site-open'], fillDiary),
  medication(
    'site',
    [DETAIL, 'detail-log-dose', 'dose-site-open', 'site-area-abdomen_right'],
    fillDiary,
  ),
  medication('logged', [DETAIL, 'detail-log-dose', 'dose-save'], fillDiary),
  medication('history', [DETAIL, 'detail-history'], fillDiary),
  medication('month', [DETAIL, 'detail-history', 'history-view'], fillDiary),
  medication('add', ['medication-add']),
  medication('brands', ['medication-add', 'form-injectable']),
  medication('dose', ['medication-add', 'form-injectable', 'brand-ozempic']),
  medication('edit', [DETAIL, 'detail-edit'], fillDiary),
  medication('schedule', [DETAIL, 'detail-schedule'], fillDiary),
];
