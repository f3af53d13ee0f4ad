/*
 * Checks the schedule form from its starting values to the draft that is validated, and the rules
 * for adding a custom time. Most cases spread their changes over one unsaved weekly form, which
 * itself stays as it is.
 */
import { expect, test } from 'vitest';
import { type CustomTime, validateRegimen, WEEKDAYS } from '../../records';
import { MONDAYS, regimenOf } from '../../test-medication';
import { addTime, type RegimenForm, startForm, toRecurrence, toRegimenDraft } from './form';

const NEW = startForm(null, { kind: 'weekly', timeZone: 'Asia/Tehran', startDate: '2026-12-26' });

test('weekdays are stored from Monday on, and outlive a look at another kind', () => {
  // Friday stands before Monday here, so the weekly result shows that the order comes from the
  // week and not from the taps.
  const chosen: RegimenForm = { ...NEW, weekdays: ['fri', 'mon'] };
  expect(toRecurrence({ ...chosen, kind: 'daily' })).toEqual({ kind: 'daily' });
  expect(toRecurrence(chosen)).toEqual({ kind: 'weekly', weekdays: ['mon', 'fri'] });
});

test('a saved schedule opens and saves unchanged', () => {
  const saved = regimenOf(MONDAYS);
  const form = startForm(saved, {
    kind: 'daily',
    timeZone: 'Asia/Tehran',
    startDate: '2026-12-26',
  });
  expect(toRegimenDraft(form)).toEqual(MONDAYS);
});

test('a new schedule comes at nine and needs only its day', () => {
  expect(validateRegimen(toRegimenDraft(NEW))).toEqual(['medication.regimen.errors.weekdays']);
  const draft = toRegimenDraft({ ...NEW, weekdays: ['thu'], timeZone: ' Asia/Tehran ' });
  expect(validateRegimen(draft)).toEqual([]);
  expect(draft).toMatchObject({ timeOfDay: '09:00', timeZone: 'Asia/Tehran' });
});

test('custom times stay in order, each once, and no more than 28', () => {
  const first: CustomTime[] = [{ weekday: 'wed', time: '09:00' }];
  const added = addTime({ ...NEW, times: first }) ?? [];
  expect(added).toEqual([{ weekday: 'mon', time: '09:00' }, ...first]);
  // NEW still proposes Monday at 09:00, which is in the list by now, so it is refused as a
  // duplicate.
  expect(addTime({ ...NEW, times: added })).toBeNull();
  // Seven days with four times each make 28. None of them is at 09:00, so the refusal below is due
  // to the number alone.
  const full = WEEKDAYS.flatMap((weekday) =>
    ['06:00', '12:00', '18:00', '23:00'].map((time) => ({ weekday, time })),
  );
  expect(addTime({ ...NEW, times: full })).toBeNull();
  expect(addTime({ ...NEW, times: full.slice(1) })).toHaveLength(28);
});
