/*
 * Runs speech input as a small state machine in a store and turns what is heard into search
 * queries. `open` has to find a locale before `start` has any effect; after that the port's
 * callbacks lead back to "ready" or to an error. Both draw a number from the same counter, and a
 * callback whose number is no longer the latest changes nothing.
 */
import { cutText } from '@/data/values';
import type { Language, PlainKey } from '@/i18n';
import { createObservableStore } from '@/platform/observable';
import type { SpeechError, SpeechPort } from '@/platform/speech';

export const QUERY_MAX = 120;

export type VoiceSearchState =
  | { phase: 'unknown' | 'unsupported' }
  | { phase: 'ready' | 'listening'; locale: string }
  | { phase: 'error'; locale: string; message: PlainKey };

/**
 * Takes punctuation off the end only, so marks between words stay: "apple" and "juice?!" give
 * "apple juice".
 */
export const transcriptToQuery = (parts: readonly string[]): string =>
  cutText(
    parts
      .join(' ')
      .replace(/[!,.?،؟]+$/, '')
      .replace(/\s+/g, ' ')
      .trim(),
    QUERY_MAX,
  );

/** Listens for one screen. Only the latest listening is heard: an earlier one may still be ending. */
export const createVoiceSearch = (
  port: SpeechPort | null,
  onQuery: (query: string, isFinal: boolean) => void,
) => {
  const store = createObservableStore<VoiceSearchState>({ phase: 'unknown' });
  // `true` replaces the state instead of merging, so no `message` or `locale` is left over from
  // the phase before.
  const become = (state: VoiceSearchState) => store.setState(state, true);
  let latest = 0;
  let handle: { stop: () => void } | null = null;

  // Leaves `latest` as it is, so the stopped listening may still deliver until the next `start` or
  // `open`.
  const stop = () => {
    const [running, state] = [handle, store.getState()];
    handle = null;
    running?.stop();
    if (state.phase === 'listening') become({ ...state, phase: 'ready' });
  };

  return {
    store,
    /** What was heard before still arrives. */
    stop,
    /** Finds out whether the language can be heard. The answer ends all listening. */
    open: (language: Language): (() => void) => {
      const mine = ++latest;
      const answer = (locale: string | null) => {
        if (mine === latest) become(locale ? { phase: 'ready', locale } : { phase: 'unsupported' });
      };
      // A missing port, a failed lookup and a null locale all end as "unsupported".
      if (port) port.localeFor(language).then(answer, () => answer(null));
      else answer(null);
      return () => {
        // Comes before `stop`, so that words or errors which stopping sets off no longer reach a
        // closed screen.
        latest++;
        stop();
      };
    },
    start: () => {
      const state = store.getState();
      // An error keeps its locale and can be followed by a new try; a second call while listening
      // is ignored.
      if (!port || (state.phase !== 'ready' && state.phase !== 'error')) return;
      const { locale } = state;
      const mine = ++latest;
      become({ phase: 'listening', locale });
      handle = port.start(locale, {
        onText: (text, isFinal) => mine === latest && onQuery(transcriptToQuery([text]), isFinal),
        onError: (error) =>
          mine === latest && become({ phase: 'error', locale, message: MESSAGES[error] }),
        onEnd: () => mine === latest && become({ phase: 'ready', locale }),
      });
    },
  };
};

const MESSAGES: Record<SpeechError, PlainKey> = {
  permission: 'nutrition.voice.permission',
  model_missing: 'nutrition.voice.modelMissing',
  no_speech: 'nutrition.voice.noSpeech',
  failed: 'nutrition.voice.failed',
};
