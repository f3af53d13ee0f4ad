import { expect, it } from 'vitest';
import { createAppServices } from '@/app/composition/create-services';
import { openMemoryDatabase } from '@/data/database/node';
import { createMemoryTokenStore } from '@/data/session';
import { countPendingOps } from '@/data/sync';
import { signInAs } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { startTestServer } from '../../../server/test-server';
import { listHistory } from './schedule';
import { getRegimen, listDoseLogs } from './store';
import { DAILY, PEN, taken } from './test-medication';

const SLOT = '2026-06-01T09:00:00.000Z';

it('shows the same doses on two phones that both logged the same one offline', async () => {
  const server = await startTestServer();
  const open = async (device: string) => {
    const db = openMemoryDatabase();
    const services = createAppServices({
      db,
      tokenStore: createMemoryTokenStore(),
      fetch,
      clock: systemClock,
      randomBytes: secureRandomBytes,
      config: {
        apiBaseUrl: server.url,
        appVersion: '1.0.0',
        phoneSignIn: false,
        apple: { enabled: false, servicesId: '' },
        google: { webClientId: '', iosClientId: '' },
      },
      platform: 'android',
      defaultLanguage: 'en',
      shareDevice: null,
    });
    await services.start();
    await services.session.signIn(await signInAs(server.url, 'sara', device));
    const sync = () => services.sync.request('foreground');
    const shown = () => {
      const logs = listDoseLogs(db);
      const schedule = getRegimen(db, logs[0]?.medicationId ?? '');
      return { logs, history: listHistory(schedule, logs, new Date('2026-06-02T08:00:00Z')) };
    };
    return { ...services, db, sync, shown };
  };
  const [phone, tablet] = [await open('phone'), await open('tablet')];
  const id = phone.medication.createMedication(PEN);
  phone.medication.saveRegimen(id, DAILY);
  await phone.sync();
  await tablet.sync();

  const log = phone.medication.logDose(taken(id, SLOT));
  tablet.medication.logDose({ ...taken(id, SLOT), status: 'skipped' });
  for (const each of [phone, tablet, phone]) await each.sync();
  tablet.medication.updateDoseLog(log, { ...taken(id, SLOT), notes: 'Fine' });
  for (const each of [tablet, phone]) await each.sync();

  expect([phone, tablet].map(({ db }) => countPendingOps(db))).toEqual([0, 0]);
  expect(phone.shown()).toEqual(tablet.shown());
  const first = phone.shown().history.entries.filter(({ scheduledFor }) => scheduledFor === SLOT);
  expect(first.map(({ state, isExtra, log: own }) => [state, isExtra, own?.notes])).toEqual([
    ['taken', false, 'Fine'],
    ['skipped', true, null],
  ]);
  for (const each of [phone, tablet]) each.dispose();
});
