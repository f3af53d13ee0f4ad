/*
 * Tests photo scans over HTTP, against a test server whose model gives the answers a test sets.
 * The pictures are generated, so each test controls their size, format and metadata. Together the
 * tests follow a photo from upload to polled result, and cover refused images, a restart and
 * used-up limits.
 */
import fs from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';
import { expect, test, vi } from 'vitest';
import { startWithModel } from '../ai/test-ai';
import { seenFood } from '../ai/test-model';
import { startTestServer, type TestServer } from '../test-server';

const picture = (width = 64, height = 48) =>
  sharp({ create: { width, height, channels: 3, background: '#c84' } });

/**
 * Gives the body whatever the HTTP status, so `status` in it is a job's state on success and a
 * number for a problem. The dish name has spaces around it to show that they are trimmed.
 */
const send = async (server: TestServer, token: string, image?: Buffer, headers = {}) => {
  const body = new FormData();
  body.append(
    'image',
    new Blob([new Uint8Array(image ?? (await picture().jpeg().toBuffer()))]),
    'meal.jpg',
  );
  body.append('dish_name', ' قورمه ');
  const reply = await fetch(`${server.url}/v1/nutrition/scan`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${token}`, ...headers },
    body,
  });
  return reply.json();
};

/** Valid, but the decoder walks through the whole photo for every scan, though each says nothing. */
const photoOfScans = async (count: number) => {
  const jpeg = await picture().jpeg({ progressive: true }).toBuffer();
  const codes = Buffer.from([0xff, 0xc4, 0, 20, 0x10, 1, ...Array(15).fill(0), 0xe0]);
  // Each begins with the marker that countScans looks for, so 100 of them exceed its limit of 40
  // before any decoding.
  const scan = Buffer.from([0xff, 0xda, 0, 8, 1, 1, 0, 63, 63, 0, 0, 1]);
  const scans = Array<Buffer>(count).fill(scan);
  // The last two bytes of a JPEG are its end marker, so the additions go in before it.
  return Buffer.concat([jpeg.subarray(0, -2), codes, ...scans, jpeg.subarray(-2)]);
};

const read = async (server: TestServer, token: string, id: string) =>
  (await server.call('GET', `/v1/nutrition/scan/${id}`, undefined, { token })).body;

test('a photo is estimated once, for its sender alone, and is kept nowhere', async () => {
  const { server, model, token, join } = await startWithModel(['ai_food_scan']);
  // Only the first is expected to pass possibleItems; the others fail by their numbers or their
  // names.
  const items = [
    seenFood('برنج'),
    seenFood('Dense', 29),
    seenFood('Heavy', 59),
    seenFood('Double your dose this week'),
    seenFood('قلم اوزمپیک'),
  ];
  model.answer = () => ({ items });
  const photo = await picture()
    .withExif({ IFD0: { Make: 'SecretCamera' } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();
  const headers = { 'Idempotency-Key': 'one', 'Accept-Language': 'fa' };
  // Both requests may pass the first admit before a job exists. The second admit, after the upload
  // is read, lets the later one find the job of the earlier.
  const [{ id }, again] = await Promise.all([1, 2].map(() => send(server, token, photo, headers)));
  expect(again.id).toBe(id);
  await expect
    .poll(() => read(server, token, id), { timeout: 20_000 })
    .toEqual({ id, status: 'done', items: items.slice(0, 1) });

  expect(model.asked).toMatchObject([{ model: 'sees', input: { lang: 'fa', dish_name: 'قورمه' } }]);
  const { width, height, exif } = await sharp(model.asked[0]!.jpeg!).metadata();
  // Orientation 6 means a quarter turn, so 64 by 48 becomes 48 by 64 once the rotation is applied
  // to the pixels. The new encoding leaves the EXIF behind.
  expect([width, height, exif]).toEqual([48, 64, undefined]);
  for (const file of fs.readdirSync(server.dataDir)) {
    const bytes = fs.readFileSync(path.join(server.dataDir, file), 'latin1');
    // In latin1 each byte is one character, so the pattern can match the raw start of a JPEG;
    // `/9j/` is that same start in base64.
    expect(bytes).not.toMatch(/SecretCamera|\xff\xd8\xff[\xdb\xe0\xe1]|\/9j\/[24]/);
  }
  // Somebody else gets the same 404 as for an id that does not exist, so the reply does not reveal
  // the job.
  expect((await read(server, await join('Omid'), id)).title).toBe('nutrition.scan_not_found');
  server.now += 60 * 60_000;
  expect((await read(server, await join('Sara'), id)).title).toBe('nutrition.scan_not_found');
});

test('a bad photo is refused with its reason', async () => {
  const { server, model, token } = await startWithModel(['ai_food_scan']);
  const jpeg = await picture(800, 600).jpeg().toBuffer();
  // The empty image is a case of its own: it lacks the JPEG start too, and gets "size" only
  // because its length is checked before its type.
  const cases = [
    ['type', await picture().png().toBuffer()],
    ['size', Buffer.alloc(0)],
    ['size', Buffer.concat([jpeg, Buffer.alloc(5_000_000)])],
    ['dimensions', await picture(1025).jpeg().toBuffer()],
    ['decode', jpeg.subarray(0, jpeg.length / 2)],
    ['decode', await photoOfScans(100)],
  ] as const;
  for (const [reason, image] of cases) {
    expect(await send(server, token, image)).toEqual({
      status: 422,
      title: 'nutrition.scan_image_invalid',
      params: { reason },
    });
  }
  expect(model.asked).toEqual([]);
});

test('a restart fails the pending jobs and keeps the limit', async () => {
  const { server, model, token } = await startWithModel(['ai_food_scan']);
  model.answer = () => null;
  const jobs = await Promise.all(Array.from({ length: 20 }, () => send(server, token)));
  // The server must not close before the model has been asked for all twenty, or some jobs would
  // not be under way yet.
  await vi.waitUntil(() => model.asked.length === 20, 20_000);
  await server.close();

  // The same data directory, so the jobs and the count of calls must come from the disk.
  const again = await startTestServer({ dataDir: server.dataDir, ai: model.service });
  expect(await read(again, token, jobs[0].id)).toMatchObject({
    status: 'failed',
    error: 'nutrition.scan_unavailable',
  });
  // The twenty interrupted jobs still count, so the 21st photo has to wait until midnight UTC.
  expect(await send(again, token)).toEqual({
    status: 429,
    title: 'nutrition.scan_quota_exceeded',
    params: { reset_at: '2026-03-02T00:00:00.000Z' },
  });
});

// A limit shared by all gives a 503 without a reset time; only the sender's own limit gives a 429.
test('beyond the calls of all people, photos are unavailable', async () => {
  const { server, token } = await startWithModel(['ai_food_scan'], { dailyCalls: 0 });
  expect(await send(server, token)).toMatchObject({
    status: 503,
    title: 'nutrition.scan_unavailable',
  });
});
