import { expect, it, onTestFinished } from 'vitest';
import { createHttpClient, type Fetch } from '@/data/http';
import { openPhoneDatabase } from '@/data/sync/test-phone';
import { startReceiver } from '../../../server/care-calls/test-receiver';
import { startTestServer } from '../../../server/test-server';
import { createCareCallApi } from './api';
import { createCareCallOffer, offersCalvora, readCalvoraMakers } from './offer';
import { CARE_CALL_REASONS, type CareCallRequest, callTopics, careCallBody } from './request';

const REQUEST: CareCallRequest = { phone: '0912 345 6789', reasons: [], when: 'soon', note: '' };

it('suggests the mood and then the felt symptoms that are worth a call', () => {
  expect(callTopics({ mood: 'sad', scores: { vomiting: 1, nausea: 3, headache: 0 } })).toEqual([
    'sad',
    'nausea',
    'vomiting',
  ]);
  expect(callTopics({ mood: 'tired', scores: { cravings: 9, mood: 2, energy: 1 } })).toEqual([]);
});

it('sends known reasons once, the first fourteen, and a note of at most 200 characters', () => {
  const picked = CARE_CALL_REASONS.toReversed();
  const body = careCallBody(
    { ...REQUEST, reasons: ['bored', 'other', ...picked], note: ` ${'🌱'.repeat(201)}` },
    'fa',
  );
  expect(body).toMatchObject({ reasons: picked.slice(0, 14), note: '🌱'.repeat(200) });
});

it.each([
  [{ active: true, catalogId: 'pen' }, ['ACME-labs.'], true],
  [{ active: false, catalogId: 'pen' }, ['Acme Labs'], false],
  [{ active: true, catalogId: null }, ['Acme Labs'], false],
  [{ active: true, catalogId: 'unknown' }, ['Acme Labs', '—'], false],
  [{ active: true, catalogId: 'pen' }, [], false],
])('%j with the makers %j is offered a call: %s', (medication, makers, isOffered) => {
  expect(offersCalvora([medication], (id) => (id === 'pen' ? 'Acme Labs' : null), makers)).toBe(
    isOffered,
  );
});

it('asks for one call however often a reply is lost, and promises none after a general limit', async () => {
  const receiver = await startReceiver();
  onTestFinished(receiver.close);
  const server = await startTestServer({ careCalls: { url: receiver.url, makers: [] } });
  let network: Fetch = (url, init) =>
    fetch(url, init).then(() => Promise.reject(new Error('lost')));
  let keys = 0;
  const api = createCareCallApi({
    http: createHttpClient({
      baseUrl: server.url,
      fetch: (url, init) => network(url, init),
      acceptLanguage: () => 'en',
    }),
    session: { accessToken: async () => null },
    newId: () => `key-${++keys}`,
  });
  const send = (change = {}) => api.request({ ...REQUEST, ...change }, 'en');

  await expect(send()).rejects.toThrow('errors.network');
  network = fetch;
  expect(await send()).toBe('sent');
  expect(receiver.received).toHaveLength(1);
  expect([await send(), await send(), await send()]).toEqual(['sent', 'sent', 'rate_limited']);
  expect(await send({ phone: '1234567x' })).toBe('invalid_phone');
  network = async () => Response.json({ title: 'rate_limited' }, { status: 429 });
  await expect(send()).rejects.toThrow('rate_limited');
});

it('asks for the makers once an hour, and keeps them through a failure', async () => {
  const server = await startTestServer({
    careCalls: { url: 'http://127.0.0.1:9', makers: ['Acme'] },
  });
  const db = openPhoneDatabase();
  const answers: (number | 'offline')[] = [];
  const phone = { minutes: 0, isOnline: true };
  const open = () =>
    createCareCallOffer({
      db,
      baseUrl: server.url,
      clock: () => new Date(phone.minutes * 60_000),
      fetch: async (url, init) => {
        const reply = phone.isOnline ? await fetch(url, init) : null;
        answers.push(reply?.status ?? 'offline');
        return reply ?? Promise.reject(new Error('offline'));
      },
    });
  expect(readCalvoraMakers(db)).toEqual([]);
  await open().refresh();
  const offer = open();
  for (const minutes of [59, 60, 120, 121]) {
    Object.assign(phone, { minutes, isOnline: minutes < 120 });
    await offer.refresh();
  }
  expect(answers).toEqual([200, 304, 'offline']);
  expect(readCalvoraMakers(db)).toEqual(['Acme']);
});
