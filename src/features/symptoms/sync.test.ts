import { expect, it } from 'vitest';
import { createTestPhone, signInAs } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { startTestServer } from '../../../server/test-server';
import type { CheckinInput } from './records';
import { createSymptomsService } from './service';
import { listCheckins } from './store';

it('ends with both changes on two devices that edited one check-in offline', async () => {
  const { url } = await startTestServer({ clock: systemClock });
  const open = async (device: string) => {
    const phone = createTestPhone({ url, fetch, randomBytes: secureRandomBytes });
    const service = createSymptomsService({ ...phone, onLocalChange: () => {} });
    phone.entities.push(...service.syncStores);
    const { session, engine } = phone.boot();
    await session.signIn(await signInAs(url, 'sara', device));
    return { ...service, sync: () => engine.run() };
  };
  const [phone, tablet] = [await open('phone'), await open('tablet')];
  const input: CheckinInput = {
    loggedAt: '2026-06-10T08:00:00.000Z',
    mood: 'okay',
    scores: { nausea: 0, energy: 4 },
    customScores: [{ symptomId: phone.addCustomSymptom('Dry mouth'), score: 3 }],
    notes: '',
  };
  const id = phone.createCheckin(input);
  for (const device of [phone, tablet]) await device.sync();
  expect(tablet.updateCheckin(id, input)).toBe(false);

  phone.updateCheckin(id, { ...input, mood: 'sad' });
  tablet.updateCheckin(id, { ...input, notes: 'After lunch' });
  for (const device of [phone, tablet, phone]) await device.sync();
  for (const { db } of [phone, tablet]) {
    expect(listCheckins(db)).toMatchObject([{ ...input, mood: 'sad', notes: 'After lunch' }]);
  }
});
