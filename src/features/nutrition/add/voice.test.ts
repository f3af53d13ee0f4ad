/*
 * Checks how spoken words become a query, and that callbacks from an older listening are dropped
 * once a newer one runs. The fake port keeps the callbacks of each start, so they can be fired
 * late and out of order.
 */
import { expect, test, vi } from 'vitest';
import type { SpeechCallbacks } from '@/platform/speech';
import { createVoiceSearch, transcriptToQuery } from './voice';

test('what was said becomes a plain query', () => {
  expect([['apple', 'juice?!'], ['  brown   rice.'], ['برنج؟']].map(transcriptToQuery)).toEqual([
    'apple juice',
    'brown rice',
    'برنج',
  ]);
  // An apple takes two UTF-16 units: 1 + 59 × 2 = 119 fits into 120, while the sixtieth would end
  // at 121 and is dropped whole.
  expect(transcriptToQuery([`a${'🍎'.repeat(60)}`])).toBe(`a${'🍎'.repeat(59)}`);
});

test('a stopped listening still delivers its words, but never touches a newer one', async () => {
  const listenings: SpeechCallbacks[] = [];
  const heard: string[] = [];
  const stop = vi.fn();
  const start = (_: string, callbacks: SpeechCallbacks) => {
    listenings.push(callbacks);
    return { stop };
  };
  const voice = createVoiceSearch({ localeFor: async () => 'en-US', start }, (query) =>
    heard.push(query),
  );
  const close = voice.open('en');
  await vi.waitUntil(() => voice.store.getState().phase === 'ready');

  voice.start();
  voice.stop();
  listenings[0]?.onText('rice', true);
  voice.start();
  listenings[0]?.onEnd();
  listenings[0]?.onError('failed');
  expect(voice.store.getState().phase).toBe('listening');

  close();
  listenings[1]?.onText('late', true);
  expect(heard).toEqual(['rice']);
  // Once by `voice.stop()` and once by `close()`, which ends the second listening.
  expect(stop).toHaveBeenCalledTimes(2);
});
