import { realTimers, type TimerHandle, type Timers } from '../time';
import { pickLocale, SPEECH_LOCALE_PREFERENCES, type SpokenLanguage } from './locales';

export const SPEECH_AUTO_FINISH_MS = 3000;

export type SpeechError = 'permission' | 'model_missing' | 'no_speech' | 'failed';

/** Either `onError` or `onEnd` comes, once, and nothing after it. */
export type SpeechCallbacks = {
  /** With all that was heard so far; once more as final when the listening ends. */
  onText: (text: string, isFinal: boolean) => void;
  onError: (error: SpeechError) => void;
  onEnd: () => void;
};

export type SpeechPort = {
  /** Null when this language cannot be recognised on the device. */
  localeFor: (language: SpokenLanguage) => Promise<string | null>;
  start: (locale: string, callbacks: SpeechCallbacks) => { stop: () => void };
};

/** What we use of the browser's recogniser. */
export type Recogniser = {
  new (): Recognition;
  available?: (
    options: LocalOnly,
  ) => Promise<'available' | 'downloadable' | 'downloading' | 'unavailable'>;
  install?: (options: LocalOnly) => Promise<boolean>;
};

type LocalOnly = { langs: string[]; processLocally: true };

export type Recognition = {
  lang: string;
  interimResults: boolean;
  processLocally: boolean;
  onaudiostart: (() => void) | null;
  onresult: ((event: { results: Iterable<ArrayLike<{ transcript: string }>> }) => void) | null;
  onerror: ((event: { error: string }) => void) | null;
  onend: (() => void) | null;
  start: () => void;
  stop: () => void;
};

/**
 * Null unless the browser can promise to recognise on the device itself. Without that promise it
 * would send the sound to its maker.
 */
export const createNativeSpeechPort = (
  Browser = (globalThis as { SpeechRecognition?: Recogniser }).SpeechRecognition,
  timers: Timers = realTimers,
): SpeechPort | null => {
  if (!Browser?.available || !('processLocally' in Browser.prototype)) return null;
  const notInstalled = new Set<string>();

  return {
    localeFor: async (language) => {
      const tags = Intl.getCanonicalLocales([...SPEECH_LOCALE_PREFERENCES[language]]);
      const states = await Promise.all(
        tags.map(async (tag) => Browser.available?.(localOnly(tag))),
      ).catch(() => []);
      const installed = tags.filter((_, at) => states[at] === 'available');
      const offered = tags.filter((_, at) => states[at]?.startsWith('download'));
      for (const tag of installed) notInstalled.delete(tag);
      for (const tag of offered) notInstalled.add(tag);
      return pickLocale(language, installed) ?? pickLocale(language, offered);
    },

    start: (locale, callbacks) => {
      if (!notInstalled.has(locale)) return listen(Browser, locale, callbacks, timers);
      Browser.install?.(localOnly(locale)).then(
        (isInstalled) => isInstalled && notInstalled.delete(locale),
        () => {},
      );
      callbacks.onError('model_missing');
      return { stop: () => {} };
    },
  };
};

const localOnly = (tag: string): LocalOnly => ({ langs: [tag], processLocally: true });

const ERRORS: Record<string, SpeechError | undefined> = {
  'not-allowed': 'permission',
  'no-speech': 'no_speech',
};

const listen = (Browser: Recogniser, lang: string, callbacks: SpeechCallbacks, timers: Timers) => {
  const recognition = new Browser();
  let text = '';
  let silence: TimerHandle;
  const stop = () => recognition.stop();
  const waitForSilence = () => {
    timers.clear(silence);
    silence = timers.set(stop, SPEECH_AUTO_FINISH_MS);
  };
  const detach = () => {
    timers.clear(silence);
    Object.assign(recognition, { onaudiostart: null, onresult: null, onerror: null, onend: null });
  };
  const fail = (error: SpeechError) => {
    detach();
    callbacks.onError(error);
  };

  Object.assign(recognition, { lang, interimResults: true, processLocally: true });
  // Not from the start on: the person may still be reading the question about the microphone.
  recognition.onaudiostart = waitForSilence;
  recognition.onresult = ({ results }) => {
    text = Array.from(results, (result) => result[0]?.transcript.trim())
      .join(' ')
      .trim();
    waitForSilence();
    callbacks.onText(text, false);
  };
  recognition.onerror = ({ error }) => fail(ERRORS[error] ?? 'failed');
  recognition.onend = () => {
    detach();
    if (text) callbacks.onText(text, true);
    callbacks.onEnd();
  };
  try {
    recognition.start();
  } catch {
    fail('failed');
  }
  return { stop };
};
