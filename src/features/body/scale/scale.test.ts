/*
 * Checks a weigh-in at three depths: bytes turned into frames, frames stored through the service,
 * and whole visits from the first advert to the saved entry. The saving tests move the phone's
 * clock by setting its now, because repetitions are told apart by time. The visits run on fake
 * timers against a simulated scale, so each test first begins, then sends frames, then reads the
 * state. Several also count listeners and timers to show that nothing keeps running.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { clearAccountKeys } from '@/data/account';
import type { ScaleAdvert, ScalePreparation } from '@/platform/scale';
import { listScaleReadings, listWeightEntries } from '../store';
import { openBody } from '../test-body';
import { decodeMiScale, looksLikeSomeoneElse, type ScaleFrame } from './decoder';
import { createWeighIn } from './weigh-in';

/**
 * Two-byte numbers have their low byte first: 'F4 01' is read as 0x01F4 = 500.
 */
const hex = (text: string) => text.split(' ').map((byte) => Number.parseInt(byte, 16));

describe('frames', () => {
  // The first weight is 0x38A4 = 14500 steps of half a decagram, so 72.5 kg. In pounds, 15000
  // steps give 6803.9 decagrams, rounded to 68.04 kg. That row also has month 13 and 3000 ohm,
  // which cost it the time and the impedance but not the weight. The last row is the lower edge:
  // 399 steps make 199.5, rounded up to 2 kg.
  it.each<[string, string, Partial<ScaleFrame>]>([
    [
      '0x181B',
      '02 26 E8 07 05 11 08 1E 00 F4 01 A4 38',
      { weightKg: 72.5, impedanceOhm: 500, stabilized: true, scaleTime: '2024-05-17 08:30:00' },
    ],
    [
      '0000181B-0000-1000-8000-00805F9B34FB',
      '03 A2 E8 07 0D 11 08 1E 00 B8 0B 98 3A',
      { unit: 'lbs', weightKg: 68.04, impedanceOhm: null, loadRemoved: true, scaleTime: null },
    ],
    ['181d', '22 A4 38 E8 07 05 11 08 1E 00', { model: 'smart_scale_2', weightKg: 72.5 }],
    ['181d', '11 98 3A E8 07 05 11 08 1E 00', { unit: 'jin', weightKg: 75, stabilized: false }],
    ['181d', '20 8F 01 E8 07 05 11 08 1E 00', { weightKg: 2 }],
  ])('reads %s %s', (service, bytes, frame) => {
    expect(decodeMiScale(service, hex(bytes))).toMatchObject(frame);
  });

  // In order: a unit byte that names no unit, a frame too long for its service, 398 steps = 1.99
  // kg, 60001 steps = 300.01 kg, and a service that is not a scale's.
  it.each([
    ['181b', '06 26 E8 07 05 11 08 1E 00 F4 01 A4 38'],
    ['181d', '02 26 E8 07 05 11 08 1E 00 F4 01 A4 38'],
    ['181d', '20 8E 01 E8 07 05 11 08 1E 00'],
    ['181d', '20 61 EA E8 07 05 11 08 1E 00'],
    ['180f', '22 A4 38 E8 07 05 11 08 1E 00'],
  ])('refuses %s %s', (service, bytes) => {
    expect(decodeMiScale(service, hex(bytes))).toBeNull();
  });

  // A tenth of 60 kg is 6 kg: 66 is exactly at the limit and passes, while 66.1 and 53.9 are 6.1
  // away.
  it('suspects another person beyond a tenth', () => {
    expect([66, 66.1, 53.9].map((kg) => looksLikeSomeoneElse(kg, 60))).toEqual([false, true, true]);
  });
});

describe('saving', () => {
  // Decodes to 80.35 kg and 512 ohm with a time in 2025, far from the phone's 2026: the scale's
  // clock identifies the weigh-in but does not date it.
  const FRAME = decodeMiScale('181b', hex('02 26 E9 07 01 1F 07 05 09 00 02 C6 3E'))!;

  it('adds only the impedance to a weigh-in that is there, at its instant', () => {
    const phone = openBody();
    phone.service.saveScaleWeighIn('scale', { ...FRAME, impedanceOhm: null });
    phone.now = '2026-06-09T08:00:00.000Z';
    // Eight days later the key is still the same, since it holds the scale's time. The first pass
    // adds the impedance, the second finds it there.
    for (const _ of [1, 2])
      expect(phone.service.saveScaleWeighIn('scale', FRAME).kind).toBe('already');
    expect(listScaleReadings(phone.db)).toMatchObject([
      { value: 512, measuredAt: '2026-06-01T08:00:00.000Z' },
    ]);
    // Three saves leave one operation and one sync request, for the weight, but two revisions: the
    // weight and the impedance added later. The last repetition counts for nothing.
    expect([phone.operations().length, phone.syncRequests, phone.revision()]).toEqual([1, 1, 2]);
  });

  it('saves anew what was deleted, and the same weight of a scale without a clock later', () => {
    const phone = openBody();
    const saveAt = (time: string, frame: ScaleFrame) => {
      phone.now = `2026-06-01T${time}:00.000Z`;
      return phone.service.saveScaleWeighIn('scale', frame).kind;
    };
    saveAt('07:00', FRAME);
    // The mark outlives its weight entry, so the next save finds the mark but no entry, and stores
    // the weigh-in under a key with the instant appended. The save after that matches this longer
    // key.
    phone.service.deleteWeight(listWeightEntries(phone.db)[0]!.id);
    expect([saveAt('07:01', FRAME), saveAt('07:02', FRAME)]).toEqual(['saved', 'already']);

    const timeless = { ...FRAME, scaleTime: null };
    // Ten minutes count from the stored mark, not from the last repetition: 08:10 is exactly at
    // the limit, 08:11 is beyond it and stores a new mark, and 08:20 is nine minutes after that
    // one.
    const answers = ['08:00', '08:10', '08:11', '08:20'].map((time) => saveAt(time, timeless));
    expect(answers).toEqual(['saved', 'already', 'saved', 'already']);
    // Another account has no marks, yet the phone still holds the readings under the old keys.
    clearAccountKeys(phone.db);
    // With no mark to find, the reading that is still there shows that the plain key is taken.
    expect(saveAt('09:00', timeless)).toBe('saved');
    // Each weight must have an impedance at its very instant, or no estimate could be made for it.
    const impedances = listScaleReadings(phone.db).map(({ measuredAt }) => measuredAt);
    expect(impedances).toEqual(
      expect.arrayContaining(listWeightEntries(phone.db).map(({ measuredAt }) => measuredAt)),
    );
  });

  it('stores all of a weigh-in or nothing', () => {
    const { service, db, operations } = openBody();
    expect(() => service.saveScaleWeighIn('scale', { ...FRAME, weightKg: 15 })).toThrow(
      'body.weight_invalid',
    );
    // The impedance is written last, so this failure comes after the weight and its mark and shows
    // that the transaction takes both back.
    db.run(
      "CREATE TRIGGER full BEFORE INSERT ON scale_readings BEGIN SELECT RAISE(ABORT, 'full'); END",
    );
    expect(() => service.saveScaleWeighIn('scale', FRAME)).toThrow('full');
    expect([operations(), db.all('SELECT * FROM health_weight_imports')]).toEqual([[], []]);
  });
});

describe('a visit', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // Control bytes: 20 is settled, 02 has an impedance, 80 is stepped off, and A2 is all three.
  // Each frame carries the bytes for 500 ohm, so the bit alone decides whether they count.
  const CONTROL = { moving: '00', settled: '20', measured: '22', off: 'A0', offMeasured: 'A2' };

  const visit = (answer: ScalePreparation = 'ready', hearsPicked = false) => {
    const listeners = new Set<(advert: ScaleAdvert) => void>();
    const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
    const phone = openBody({
      scaleBle: {
        supported: true,
        hearsPicked,
        // Preparing and starting the scan take 10 ms each, so the 20 ms of begin reach listening
        // and shorter times stop within a phase.
        prepare: () => sleep(10).then(() => answer),
        scan: async (onAdvert) => {
          // Added before the delay, so adverts can come, and must be stopped, before the scan has
          // handed over its stop function.
          listeners.add(onAdvert);
          await sleep(10);
          return () => listeners.delete(onAdvert);
        },
      },
    });
    phone.service.rememberScale('mine');
    const weighIn = createWeighIn(phone.service);
    const send = (control: keyof typeof CONTROL, weight = 'A4 38', deviceId = 'mine') => {
      const bytes = hex(`02 ${CONTROL[control]} E8 07 05 11 08 1E 00 F4 01 ${weight}`);
      for (const listener of listeners) listener({ deviceId, serviceUuid: '181b', bytes });
    };
    const begin = async (ms = 20) => {
      // Not awaited, because the fake clock moves only on the next line and the promise would wait
      // for it.
      void weighIn.begin();
      await vi.advanceTimersByTimeAsync(ms);
    };
    // Extends the phone itself instead of copying it, so that setting now on the result still
    // reaches the object that openBody made.
    return Object.assign(phone, { weighIn, listeners, send, begin, state: weighIn.store.getState });
  };

  it.each<[string, (keyof typeof CONTROL)[], number | null]>([
    ['stays on', ['moving', 'settled', 'measured'], 500],
    ['steps off as the impedance comes', ['settled', 'offMeasured'], 500],
    ['steps off too early', ['settled', 'off'], null],
  ])('ends with one result for somebody who %s', async (_, frames, impedanceOhm) => {
    const { begin, send, state, listeners, weighIn, operations } = visit();
    await begin();
    // A complete frame of 40.96 kg from a scale that is not the remembered one: it must not become
    // the result.
    send('measured', '00 20', 'the neighbour');
    // Stepping off with the same settled weight still completes the held frame with its impedance;
    // stepping off without one ends with the held frame as it was.
    for (const frame of frames) send(frame);
    expect(state()).toMatchObject({ step: 'result', frame: { weightKg: 72.5, impedanceOhm } });
    expect([listeners.size, vi.getTimerCount()]).toEqual([0, 0]);
    weighIn.save();
    // A second press must not store a second entry.
    weighIn.save();
    expect([state(), operations().length]).toMatchObject([{ step: 'saved', already: false }, 1]);
  });

  it('stores a weigh-in for the time at which it came, however late it is confirmed', async () => {
    const phone = visit();
    phone.now = '2026-06-01T20:00:00.000Z';
    await phone.begin();
    phone.send('measured');
    // Ten hours and a midnight lie between frame and confirmation; the instant and the local date
    // must stay those of the frame.
    phone.now = '2026-06-02T06:00:00.000Z';
    phone.weighIn.save();
    expect([...listWeightEntries(phone.db), ...listScaleReadings(phone.db)]).toMatchObject([
      { measuredAt: '2026-06-01T20:00:00.000Z', localDate: '2026-06-01' },
      { measuredAt: '2026-06-01T20:00:00.000Z' },
    ]);
  });

  it('waits ten seconds for the impedance, anew only for another weight', async () => {
    const { begin, send, state } = visit();
    await begin();
    // 71.68 kg is held at 0 s. At 6 s another weight starts the wait anew, so it is still
    // listening at 12 s. The same weight then does not prolong it: it ends at 16 s, before the
    // loop does at 18 s.
    for (const weight of ['00 38', 'A4 38', 'A4 38']) {
      expect(state().step).toBe('listening');
      send('settled', weight);
      await vi.advanceTimersByTimeAsync(6000);
    }
    expect(state()).toMatchObject({
      step: 'result',
      frame: { weightKg: 72.5, impedanceOhm: null },
    });
  });

  it('offers a weigh-in again when asked to weigh again, and never after "Not me"', async () => {
    const { begin, send, state, weighIn, listeners } = visit();
    await begin();
    send('settled');
    send('off');
    // The next frame has the same weight and scale time as the one just shown. After weighAgain it
    // counts, now with its impedance; after notMe the same frame is passed over.
    weighIn.weighAgain();
    send('measured');
    expect(state().step).toBe('result');
    weighIn.notMe();
    send('measured');
    expect(state().step).toBe('listening');
    await vi.advanceTimersByTimeAsync(120_000);
    expect([state().step, listeners.size]).toEqual(['timeout', 0]);
  });

  it('weighs on another scale only once that was accepted', async () => {
    const { begin, send, state, weighIn, service } = visit();
    await begin();
    void weighIn.chooseAnotherScale();
    expect(state().step).toBe('preparing');
    await vi.advanceTimersByTimeAsync(20);
    // The first frame merely makes the scale a candidate. Its weight is not kept, so the scale has
    // to send again after the acceptance.
    send('measured', 'A4 38', 'new');
    expect(state()).toMatchObject({ step: 'listening', candidate: 'new' });
    weighIn.acceptCandidate();
    send('measured', 'A4 38', 'new');
    expect([state().step, service.rememberedScale()]).toEqual(['result', 'new']);
  });

  it('offers the scale that was picked, and keeps the other until that is accepted', async () => {
    // With hearsPicked, an unknown scale becomes a candidate without chooseAnotherScale; without
    // it, the neighbour's frame above was ignored.
    const { begin, send, state, weighIn, service } = visit('ready', true);
    await begin();
    send('measured', 'A4 38', 'new');
    expect(state()).toMatchObject({ step: 'listening', candidate: 'new' });
    expect(service.rememberedScale()).toBe('mine');
    weighIn.acceptCandidate();
    send('measured', 'A4 38', 'new');
    expect([state().step, service.rememberedScale()]).toEqual(['result', 'new']);
  });

  // The three times fall into preparing, starting the scan, and listening.
  it.each([5, 15, 25])('leaves nothing running when it is covered after %i ms', async (ms) => {
    const { begin, state, weighIn, listeners } = visit();
    await begin(ms);
    weighIn.leave();
    // Lets the pending steps finish, so that a scan which starts after leaving would show up here.
    await vi.advanceTimersByTimeAsync(100);
    expect([state(), listeners.size, vi.getTimerCount()]).toEqual([{ step: 'intro' }, 0, 0]);
  });

  // The wait is long enough for a scan to have added its listener, so an empty set shows that none
  // was begun.
  it.each([
    ['cancelled', { step: 'intro' }],
    ['off', { step: 'blocked', reason: 'off' }],
  ] as const)('does not listen after %s', async (answer, expected) => {
    const { begin, state, listeners } = visit(answer);
    await begin();
    expect([state(), listeners.size]).toEqual([expected, 0]);
  });
});
