/*
 * Runs the CSV export and the level chart on doses logged through the medication service. The
 * first test compares the whole file text, so order, blanks, quoting and line ends all count. The
 * second takes the logs through `chartDoses`, `chartWindow` and `levelSeries`, each using the
 * result of the one before.
 */
import { expect, it, test } from 'vitest';
import { levelSeries } from '../schedule';
import { chartDoses, chartWindow } from '../schedule/level';
import { listDoseLogs } from '../store';
import { openMedication, PEN, taken } from '../test-medication';
import { doseLogsToCsv } from './csv';

const at = (day: number) => `2026-06-${String(day).padStart(2, '0')}T09:00:00.000Z`;

it('writes a history that a spreadsheet reads whole and never runs', () => {
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  // In turn: a leading `=`, a leading `-` with comma and quotes, a line break in right-to-left
  // text, no note, and a formula behind a semicolon or a tab.
  const notes = ['=1+1', '-5, "then" none', 'خوب بود،\nبدون درد', null, 'a;=3+3', 'a\t=3+3'];
  notes.forEach((note, index) => {
    service.logDose({ ...taken(id, at(index + 1)), notes: note });
  });
  // `replace` changes the first `09` only, which for day 1 is the hour. The dose was due at no
  // time, and its pain of 0 must come out as `0`, not as a blank.
  service.logDose({
    ...taken(id, null, at(1).replace('09', '08')),
    doseAmount: 2.5,
    injectionSite: 'abdomen_left',
    injectionZone: 'upper_left',
    injectionPain: 0,
  });
  service.logDose({ ...taken(id, at(7)), status: 'skipped' });
  const name =
    'medication,scheduled_for,status,taken_at,dose_amount,dose_unit,injection_site,injection_zone,injection_pain,notes';
  const dose = (day: number, note: string) =>
    `Ozempic,${at(day)},taken,${at(day)},0.5,mg,,,,${note}`;
  expect(doseLogsToCsv(listDoseLogs(db), () => 'Ozempic')).toBe(
    [
      name,
      'Ozempic,,taken,2026-06-01T08:00:00.000Z,2.5,mg,abdomen_left,upper_left,0,',
      dose(1, "'=1+1"),
      dose(2, '"\'-5, ""then"" none"'),
      dose(3, '"خوب بود،\nبدون درد"'),
      dose(4, ''),
      dose(5, '"a;=3+3"'),
      dose(6, '"a\t=3+3"'),
      `Ozempic,${at(7)},skipped,,0.5,mg,,,,`,
      '',
    ].join('\r\n'),
  );
  expect(doseLogsToCsv([], () => '')).toBe(`${name}\r\n`);
});

test.each([
  ['d7', 28, 7],
  ['d90', 360, 90],
  // Ten days since the first dose.
  ['all', 40, 10],
] as const)('the level over %s has a point every %i minutes and ends now', (range, step, days) => {
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  // Logged out of order on purpose: the chart must still get day 1 before day 5, without the
  // skipped dose or the one in `ml`.
  service.logDose(taken(id, at(5)));
  service.logDose(taken(id, at(1)));
  service.logDose({ ...taken(id, at(2)), status: 'skipped' });
  service.logDose({ ...taken(id, at(3)), doseUnit: 'ml' });
  const doses = chartDoses(PEN, listDoseLogs(db, id));
  expect(doses.map((dose) => dose.at)).toEqual([at(1), at(5)]);
  const now = new Date(at(11));
  const { from, to, stepMinutes } = chartWindow(range, doses, now);
  // Each range comes to 360 steps, such as 7 × 1440 / 28 or 10 × 1440 / 40, so the last point can
  // fall exactly on now.
  expect([stepMinutes, (now.getTime() - from.getTime()) / 86_400_000]).toEqual([step, days]);
  const params = { absorptionHalfLifeH: 12, eliminationHalfLifeH: 168 };
  const level = levelSeries(doses, params, from.toISOString(), to.toISOString(), stepMinutes);
  expect(level.ok && level.value.at(-1)?.t).toBe(at(11));
});
