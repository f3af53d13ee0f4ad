export type Voice = {
  isVoiceAvailable: (locale: string) => Promise<boolean>;
  /** Cuts off what is still being said: a late word of the countdown would mislead. */
  speak: (text: string, locale: string) => void;
  stopSpeaking: () => void;
};

export const createVoice = (): Voice => ({
  isVoiceAvailable: async (locale) => {
    if (!globalThis.speechSynthesis) return false;
    if (speechSynthesis.getVoices().length === 0) await voicesListed();
    return localVoice(locale) !== undefined;
  },
  speak: (text, locale) => {
    const voice = localVoice(locale);
    if (!voice) return;
    speechSynthesis.cancel();
    speechSynthesis.speak(
      Object.assign(new SpeechSynthesisUtterance(text), { voice, lang: locale }),
    );
  },
  stopSpeaking: () => globalThis.speechSynthesis?.cancel(),
});

/** Any other voice would send the words to its maker's server. */
const localVoice = (locale: string): SpeechSynthesisVoice | undefined => {
  const tagOf = ({ lang }: SpeechSynthesisVoice) => lang.replace('_', '-');
  const voices = speechSynthesis
    .getVoices()
    .filter((voice) => voice.localService && tagOf(voice).split('-')[0] === locale.split('-')[0]);
  return voices.find((voice) => tagOf(voice) === locale) ?? voices[0];
};

/** The list fills a moment after it was first asked for, or never. */
const voicesListed = () =>
  new Promise((resolve) => {
    speechSynthesis.addEventListener('voiceschanged', resolve, { once: true });
    setTimeout(resolve, VOICES_WAIT_MS);
  });

const VOICES_WAIT_MS = 3000;
