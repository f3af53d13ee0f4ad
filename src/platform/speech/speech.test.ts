import { expect, test, vi } from 'vitest';
import { createNativeSpeechPort, type Recogniser, type Recognition, type SpeechPort } from '.';
import { pickLocale } from './locales';

const browserWith = (states: Record<string, string>) => {
  const started: Recognition[] = [];
  const install = vi.fn(async () => true);
  class Browser {
    static available = async ({ langs: [tag = ''] }: { langs: string[] }) =>
      states[tag] ?? 'unavailable';
    static install = install;
    onend?: () => void;
    start = () => started.push(this as unknown as Recognition);
    stop = () => this.onend?.();
  }
  Object.assign(Browser.prototype, { processLocally: false });
  let silence = () => {};
  const timers = { set: (callback: () => void) => (silence = callback), clear: () => {} };
  const port = createNativeSpeechPort(Browser as unknown as Recogniser, timers) as SpeechPort;
  const told: unknown[] = [];
  const tell = (...words: unknown[]) => told.push(words);
  const listen = (locale: string) =>
    port.start(locale, { onText: tell, onError: tell, onEnd: tell });
  return { port, started, install, told, listen, fallSilent: () => silence() };
};

test('a recogniser that cannot promise to stay on the device is not used', () => {
  class Remote {}
  expect(createNativeSpeechPort(Remote as unknown as Recogniser)).toBeNull();
});

test('preferred locales come first, then any of the language', () => {
  expect([
    pickLocale('en', ['de-DE', 'en_GB', 'en-US']),
    pickLocale('fa', ['FA']),
    pickLocale('ar', ['arn', 'ar-MA']),
    pickLocale('tr', ['en-US']),
  ]).toEqual(['en-US', 'FA', 'ar-MA', null]);
});

test('an installed language is preferred, and another is fetched at the first try', async () => {
  const { port, listen, told, install, started } = browserWith({
    'fa-IR': 'downloadable',
    'fa-AF': 'available',
    'tr-TR': 'downloadable',
  });
  expect(await Promise.all((['fa', 'tr', 'ar'] as const).map(port.localeFor))).toEqual([
    'fa-AF',
    'tr-TR',
    null,
  ]);
  listen('tr-TR');
  expect([told, started]).toEqual([[['model_missing']], []]);
  await install.mock.results[0]?.value;
  listen('tr-TR');
  expect(started).toMatchObject([{ lang: 'tr-TR', processLocally: true }]);
});

test('a listening ends after a silence with its words, or with an error and nothing more', () => {
  const { listen, told, started, fallSilent } = browserWith({});
  listen('en-US');
  started[0]?.onresult?.({ results: [[{ transcript: 'apple' }], [{ transcript: ' juice' }]] });
  fallSilent();
  const second = listen('en-US');
  started[1]?.onerror?.({ error: 'not-allowed' });
  second.stop();
  expect(told).toEqual([['apple juice', false], ['apple juice', true], [], ['permission']]);
});
