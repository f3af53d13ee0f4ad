import { expect, it } from 'vitest';
import { openPhoneDatabase } from '@/data/sync/test-phone';
import { createNativeShareDevice } from '@/platform/share';
import { layoutCaption } from './caption';
import { chosenBadge, DEFAULT_SHARE_CHOICES, type ShareBadge } from './card';
import { createShareService } from './service';

it('puts no badge of medication on a card, even one that was chosen', () => {
  const badge = (id: string, icon: string, criterion: unknown): ShareBadge => ({
    id,
    name: id,
    art: { shape: 'round', icon, tone: 'mint' },
    criterion,
    awardedOn: '2026-03-05',
  });
  const badges = [
    badge('dose-1', 'pill', {}),
    badge('deep', 'star', { all: [{ activity: 'dose' }] }),
    badge('newest', 'star', { activity: 'water' }),
    badge('older', 'star', {}),
  ];
  const shown = (badgeId: string | null) =>
    chosenBadge({ ...DEFAULT_SHARE_CHOICES, badgeId }, { streak: null, badges })?.id;
  expect([null, 'dose-1', 'deep', 'older'].map(shown)).toEqual([
    'newest',
    'newest',
    'newest',
    'older',
  ]);
});

it.each([
  ['one two', 30, ['one two'], 10],
  ['one two three four five six', 30, ['one two', 'three fou…'], 10],
  ['one two three', 23, ['one two', 'three'], 9.2],
  ['one', 1, ['one'], 5.578],
])('sets "%s" into a box %i tall', (text, h, lines, fontSize) => {
  const box = { rect: { x: 0, y: 0, w: 100, h }, maxLines: 2, fontSize: 10 };
  expect(layoutCaption(text, box, (line, size) => line.length * size)).toEqual({
    lines,
    fontSize: expect.closeTo(fontSize, 2),
  });
});

it('keeps a file only while it may be read, and sweeps none but its own', async () => {
  let answer = async () => {};
  const device = createNativeShareDevice({ canShare: () => true, share: () => answer() })!;
  let count = 0;
  const share = createShareService({ device, newId: () => `${count++}`, db: openPhoneDatabase() });
  const files = () => device.listFiles(device.cacheDir());
  await device.writeFile(`${device.cacheDir()}/other.csv`, '');
  expect(await share.shareImage('', 'Title')).toBe('shared');
  answer = () => Promise.reject(new DOMException('closed', 'AbortError'));
  expect(await share.shareImage('', 'Title')).toBe('dismissed');
  answer = () => Promise.reject(new Error('refused'));
  await expect(share.shareImage('', 'Title')).rejects.toThrow('refused');
  expect(await files()).toEqual(['other.csv', 'share-card-0.png']);
  await share.sweep();
  expect(await files()).toEqual(['other.csv']);
});

it('says so where nothing can be shared, and still keeps the switches', async () => {
  const share = createShareService({ newId: () => '', db: openPhoneDatabase() });
  expect(share.available).toBe(false);
  await expect(share.shareText('Hello', 'Title')).rejects.toThrow('share: no share device');
  share.setToggles({ showStreak: true, showBadge: false });
  expect(share.toggles()).toEqual({ showStreak: true, showBadge: false });
});
