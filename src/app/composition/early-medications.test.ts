import { expect, it } from 'vitest';
import type { Fetch } from '@/data/http';
import { readScheduleSnapshot } from '@/features/medication';
import { getMedication, listDoseLogs, listMedications } from '@/features/medication/store';
import { DAILY, MONDAYS, PEN, TABLET, taken } from '@/features/medication/test-medication';
import { startTestServer } from '../../../server/test-server';
import { type Device, openDevice } from './test-devices';

const TYPED = { ...TABLET, catalogId: null, customName: 'rybelsus' };

const addDaily = ({ medication }: Device, timeOfDay: string, draft = TABLET): string => {
  const id = medication.createMedication(draft);
  medication.saveRegimen(id, { ...DAILY, timeOfDay });
  return id;
};

const timesOf = ({ db }: Device) =>
  readScheduleSnapshot(db).items.map(({ regimen }) => regimen.timeOfDay);

/** Nothing of the account comes before `onPull` has answered. */
const openNewPhone = (url: string, onPull: () => unknown) => {
  const ask: Fetch = async (input, init) => {
    if (`${input}`.includes('/sync/pull')) await onPull();
    return fetch(input, init);
  };
  return openDevice(url, 'phone', ask);
};

it.each([
  ['one', ['08:00'], ['08:00', '20:00']],
  ['both', ['08:00', '20:00'], ['20:30', '08:30']],
  ['another one', ['08:00', '20:00'], ['20:00']],
])(
  'tells the evening tablet from the morning one when the account has %s',
  async (_, had, added) => {
    const { url } = await startTestServer();
    const tablet = await openDevice(url, 'tablet');
    for (const time of had) addDaily(tablet, time);
    await tablet.sync.request('foreground');

    let arrive = () => {};
    const arrived = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    const phone = await openNewPhone(url, () => arrived);
    for (const time of added) {
      phone.medication.logDose(taken(addDaily(phone, time, TYPED), `2026-06-05T${time}:00.000Z`));
    }
    arrive();
    for (const device of [phone, phone, tablet]) await device.sync.request('foreground');
    for (const device of [phone, tablet]) {
      expect(timesOf(device)).toEqual(['08:00', '20:00']);
      const hours = listMedications(device.db).map(({ id }) =>
        listDoseLogs(device.db, id).map(({ scheduledFor }) => scheduledFor?.slice(11, 13)),
      );
      expect(hours).toEqual([added.length > 1 ? ['08'] : [], ['20']]);
    }
  },
);

it.each([
  ['أوزمبيك', PEN, true],
  ['آمپول اوزمپیک ۰٫۵', PEN, true],
  ['قرص ریبلسوس', TABLET, true],
  ['قرص متفورمین', TABLET, false],
  ['قرص', TABLET, false],
])('knows whether %s is what the account has', async (customName, draft, isSame) => {
  const { url } = await startTestServer();
  const tablet = await openDevice(url, 'tablet');
  const own = tablet.medication.createMedication(draft);
  tablet.medication.saveRegimen(own, MONDAYS);
  await tablet.sync.request('foreground');
  const typed: string[] = [];
  const phone = await openNewPhone(url, () => {
    if (typed.length > 0) return;
    typed.push(phone.medication.createMedication({ ...draft, catalogId: null, customName }));
    for (const id of typed) phone.medication.saveRegimen(id, MONDAYS);
  });
  for (const device of [phone, phone, tablet]) await device.sync.request('foreground');
  for (const { db } of [phone, tablet]) {
    const ids = listMedications(db).map(({ id }) => id);
    expect(ids).toEqual(isSame ? [own] : [own, ...typed]);
  }
});

const DAYS = {
  mon: MONDAYS.recurrence,
  thu: { kind: 'weekly', weekdays: ['thu'] },
  quarter: { kind: 'every_n_days', n: 84 },
} as const;

it.each([
  ['a week', '2026-06-08', 'mon', 'thu 09:00', 2, 'mon 21:00', false],
  [
    'a week, on the dose last taken',
    '2026-06-08',
    'mon',
    'thu 09:00',
    0.25,
    'mon 21:00',
    false,
    0.25,
  ],
  [
    'two months between two injections',
    '2026-08-03',
    'quarter',
    'thu 09:00',
    2,
    'quarter 21:00',
    false,
  ],
  ['half a year', '2026-12-01', 'mon', 'thu 09:00', 0.25, 'thu 09:00', true],
  ['half a year without a log', '2026-12-01', 'mon', 'mon 09:00', 0.25, 'mon 21:00', true],
  ['half a year for another time', '2026-12-01', 'mon', 'mon 08:00', 0.25, 'mon 08:00', true],
  ['reminders alone', '2027-12-01', 'quarter', 'thu 09:00', 2, 'quarter 21:00', false, null],
  ['no more than a trial', '2026-12-01', 'mon', 'thu 09:00', 0.25, 'thu 09:00', true, null],
] as const)(
  'knows dose and time of who comes back after %s',
  async (_, startDate, had, said, doseAmount, then, remindersEnabled, dose?: number | null) => {
    const planOf = (plan: string) => {
      const [days, timeOfDay = ''] = plan.split(' ');
      return { recurrence: DAYS[days as keyof typeof DAYS], timeOfDay };
    };
    const { url } = await startTestServer();
    const tablet = await openDevice(url, 'tablet');
    const own = tablet.medication.createMedication({ ...PEN, doseAmount: 2 });
    const before = planOf(`${had} 21:00`);
    tablet.medication.saveRegimen(own, { ...MONDAYS, ...before, remindersEnabled: false });
    const last = { ...taken(own, '2026-06-01T21:00:00.000Z'), doseAmount: dose ?? 0.5 };
    const logs = dose === null ? [] : [tablet.medication.logDose(last)];
    await tablet.sync.request('foreground');

    let isCutOff = true;
    const phone = await openNewPhone(
      url,
      () => isCutOff && Promise.reject(new TypeError('offline')),
    );
    const copy = phone.medication.createMedication({ ...PEN, doseAmount: 0.25 });
    phone.medication.saveRegimen(copy, { ...MONDAYS, ...planOf(said), startDate });
    isCutOff = false;
    for (const device of [phone, phone, tablet]) await device.sync.request('foreground');
    for (const { db } of [phone, tablet]) {
      expect(readScheduleSnapshot(db).items).toMatchObject([
        { medicationId: own, remindersEnabled, regimen: planOf(then) },
      ]);
      expect(getMedication(db, own)).toMatchObject({ doseAmount });
      expect(listDoseLogs(db, own).map(({ id }) => id)).toEqual(logs);
    }
  },
);

it('keeps a second one that is added beside the first while the rest is on its way', async () => {
  const { url } = await startTestServer();
  const tablet = await openDevice(url, 'tablet');
  addDaily(tablet, '08:00');
  for (let drinks = 0; drinks < 200; drinks += 1) tablet.hydration.addWater(250);
  await tablet.sync.request('foreground');

  const opened: Device[] = [];
  const phone = await openNewPhone(url, () => {
    if (opened[0] && listMedications(opened[0].db).length === 1) {
      addDaily(opened.pop() as Device, '20:00');
    }
  });
  opened.push(phone);
  for (const device of [phone, phone, tablet]) await device.sync.request('foreground');
  for (const device of [phone, tablet]) expect(timesOf(device)).toEqual(['08:00', '20:00']);
});

it('keeps a dose that another device has logged for the copy', async () => {
  const { url } = await startTestServer();
  const tablet = await openDevice(url, 'tablet');
  const own = addDaily(tablet, '08:00');
  await tablet.sync.request('foreground');
  let isCutOff = true;
  const phone = await openNewPhone(url, () => isCutOff && Promise.reject(new TypeError('offline')));
  const copy = addDaily(phone, '08:00');
  await phone.sync.request('foreground');
  await tablet.sync.request('foreground');
  expect(listMedications(tablet.db)).toHaveLength(2);

  isCutOff = false;
  await phone.sync.request('foreground');
  const log = tablet.medication.logDose(taken(copy, '2026-06-05T08:00:00.000Z'));
  for (const device of [phone, tablet, phone, phone, tablet])
    await device.sync.request('foreground');
  for (const { db } of [phone, tablet]) {
    expect(listMedications(db).map(({ id }) => id)).toEqual([own]);
    expect(listDoseLogs(db, own).map(({ id }) => id)).toEqual([log]);
  }
});
