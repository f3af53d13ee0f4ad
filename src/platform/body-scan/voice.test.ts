import { expect, it, onTestFinished, vi } from 'vitest';
import { createVoice } from './voice';

it('ends its sentence, then says only the newest text, and nothing after a stop', () => {
  const said: { text: string; onend: () => void }[] = [];
  vi.stubGlobal('speechSynthesis', {
    getVoices: () => [{ lang: 'en-US', localService: true }],
    speak: (utterance: (typeof said)[number]) => said.push(utterance),
    cancel: () => {},
  });
  vi.stubGlobal('SpeechSynthesisUtterance', function (this: object, text: string) {
    Object.assign(this, { text });
  });
  onTestFinished(() => void vi.unstubAllGlobals());

  const voice = createVoice();
  for (const text of ['Turn', '4', '3']) voice.speak(text, 'en-US');
  expect(said).toHaveLength(1);
  said[0]!.onend();
  voice.speak('2', 'en-US');
  voice.stopSpeaking();
  said[1]!.onend();
  expect(said.map(({ text }) => text)).toEqual(['Turn', '3']);
});
