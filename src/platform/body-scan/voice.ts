export type Voice = {
  isVoiceAvailable: (locale: string) => Promise<boolean>;
  /** What is being said is said to its end. Only the newest text waits: an old count would mislead. */
  speak: (text: string, locale: string) => void;
  stopSpeaking: () => void;
};

export const createVoice = (): Voice => {
  let current: SpeechSynthesisUtterance | null = null;
  let waiting: SpeechSynthesisUtterance | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const sayNext = () => {
    clearTimeout(timer);
    [current, waiting] = [waiting, null];
    const utterance = current;
    if (!utterance) return;
    const onOver = () => current === utterance && sayNext();
    // Some voices never tell that they have ended.
    timer = setTimeout(onOver, LONGEST_SPEECH_MS);
    speechSynthesis.speak(Object.assign(utterance, { onend: onOver, onerror: onOver }));
  };

  return {
    isVoiceAvailable: async (locale) => {
      if (!globalThis.speechSynthesis) return false;
      if (speechSynthesis.getVoices().length === 0) await voicesListed();
      return localVoice(locale) !== undefined;
    },
    speak: (text, locale) => {
      const voice = localVoice(locale);
      if (!voice) return;
      waiting = Object.assign(new SpeechSynthesisUtterance(text), { voice, lang: locale });
      if (!current) sayNext();
    },
    stopSpeaking: () => {
      clearTimeout(timer);
      [current, waiting] = [null, null];
      globalThis.speechSynthesis?.cancel();
    },
  };
};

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
const LONGEST_SPEECH_MS = 8000;
