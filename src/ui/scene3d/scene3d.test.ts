import { createHash } from 'node:crypto';
import { describe, expect, it } from 'vitest';
import { scenePage } from './build/scene-html';
import { controlQuality } from './page/quality';
import { qualityOf, qualityReport, withQuality } from './protocol';
import { type LocalTexts, readSceneQuality, writeSceneQuality } from './quality-store';

const NOW = new Date('2026-03-10T12:00:00.000Z');
const hoursLater = (hours: number) => new Date(NOW.getTime() + hours * 3_600_000);

const createTexts = (): LocalTexts => {
  const texts = new Map<string, string>();
  return { get: (key) => texts.get(key) ?? null, set: (key, value) => texts.set(key, value) };
};

describe('the remembered quality', () => {
  it('counts for a day, for its own scene', () => {
    const texts = createTexts();
    writeSceneQuality(texts, 'site', 9, NOW);
    expect(texts.get('scene3d.quality.site')).toBe('{"level":9,"at":"2026-03-10T12:00:00.000Z"}');
    expect(readSceneQuality(texts, 'site', hoursLater(23))).toBe(9);
    expect(readSceneQuality(texts, 'site', hoursLater(24))).toBeNull();
    expect(readSceneQuality(texts, 'site', hoursLater(-0.01))).toBeNull();
    expect(readSceneQuality(texts, 'garden', NOW)).toBeNull();
  });

  it.each([
    'not JSON',
    'null',
    '4',
    '{"level":10,"at":"2026-03-10T12:00:00.000Z"}',
    '{"level":2.5,"at":"2026-03-10T12:00:00.000Z"}',
    '{"level":4,"at":1773144000000}',
    '{"level":4,"at":"yesterday"}',
  ])('ignores %s', (stored) => {
    const texts = createTexts();
    texts.set('scene3d.quality.garden', stored);
    expect(readSceneQuality(texts, 'garden', NOW)).toBeNull();
  });

  it('is never worth an error', () => {
    const broken: LocalTexts = {
      get: () => {
        throw new Error('closed');
      },
      set: () => {
        throw new Error('closed');
      },
    };
    expect(readSceneQuality(broken, 'site', NOW)).toBeNull();
    writeSceneQuality(broken, 'site', 3, NOW);

    const texts = createTexts();
    for (const level of [-1, 10, 3.5]) writeSceneQuality(texts, 'site', level, NOW);
    expect(texts.get('scene3d.quality.site')).toBeNull();
  });
});

it('tells quality reports from events', () => {
  expect(qualityOf(qualityReport(7))).toBe(7);
  expect(['7', 'quality 10', '{"type":"quality 7"}', 'quality 7 '].map(qualityOf)).toEqual([
    null,
    null,
    null,
    null,
  ]);
});

it('lets a page run its own script only, whatever it starts with', () => {
  const { html, scriptHash } = scenePage('say("</script><b>ü");\r\n');
  const started = withQuality(html, 'garden', 4);
  const script = /<script>([\s\S]*?)<\/script>/.exec(started)?.[1] ?? '';
  expect(script).toBe('say("<\\/script><b>ü");\n');
  expect(scriptHash).toBe(`sha256-${createHash('sha256').update(script).digest('base64')}`);
  expect(started).toContain(`default-src 'none'; script-src '${scriptHash}';`);
  expect(started).toContain('<html data-receiver="garden" data-quality="4" lang="en">');
  expect(() => scenePage('"<!--"')).toThrow('<!--');
});

it('draws coarser after a stumble, finer after a long calm, and no level twice too much', () => {
  const levels: number[] = [];
  const control = controlQuality(5, (level) => levels.push(level));
  const run = (frames: number, ms: number) => {
    for (let frame = 0; frame < frames; frame += 1) control.frame(ms);
  };
  run(45 * 5, 16.7);
  expect(levels).toEqual([]);
  run(45, 16.7);
  expect(levels).toEqual([6]);
  run(34, 30);
  run(17, 60);
  expect(levels).toEqual([6, 5, 3]);
  run(45 * 60, 16.7);
  expect(levels.slice(3)).toEqual([4]);
});

it('takes held back frames for strain only once they have come faster', () => {
  const levels: number[] = [];
  const control = controlQuality(5, (level) => levels.push(level), true);
  const run = (frames: number, ms: number) => {
    for (let frame = 0; frame < frames; frame += 1) control.frame(ms);
  };
  run(31 * 60, 33.3);
  expect(levels).toEqual([]);
  run(45 * 6, 16.7);
  run(31, 33.3);
  expect(levels).toEqual([6, 5]);
});

it('helps a very slow device within a second', () => {
  const levels: number[] = [];
  const control = controlQuality(5, (level) => levels.push(level));
  for (let frame = 0; frame < 6; frame += 1) control.frame(180);
  expect(levels).toEqual([1]);
});
