import { useEffect, useState, useSyncExternalStore } from 'react';
import { type Language, localizeDigits, translatorFor, useLanguage } from '@/i18n';
import { isHidden, subscribeForeground, subscribeHidden } from '@/platform/foreground';
import { useScreenFocused } from '@/ui';
import type { ScanSession } from './capture/session';
import type { BodyScanDevice } from './device/types';

export type ModelState = 'loading' | 'ready' | 'failed';

/** False in the background, and while another screen lies above this one or it is being left. */
export const useIsInFront = (): boolean => {
  const isFocused = useScreenFocused();
  return !useSyncExternalStore(followVisibility, isHidden) && isFocused;
};

/** Null until the device has answered. */
export const useIsSupported = (device?: BodyScanDevice | null): boolean | null => {
  const [isSupported, setSupported] = useState<boolean | null>(null);
  useEffect(() => void device?.isSupported().then(setSupported), [device]);
  return device ? isSupported : false;
};

/** The model is open for as long as the caller is shown. */
export const useModel = ({ model }: BodyScanDevice) => {
  const [state, setState] = useState<ModelState>('loading');
  const [attempt, setAttempt] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt opens it anew
  useEffect(() => {
    setState('loading');
    model.open().then(
      () => setState('ready'),
      () => setState('failed'),
    );
    return model.close;
  }, [model, attempt]);
  return { state, retry: () => setAttempt(attempt + 1) };
};

/** Read again whenever `visit` changes, and when the browser reports a change. */
export const useCameraPermission = (device: BodyScanDevice, visit: string) => {
  const [permission, setPermission] = useState(device.cameraPermission);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit is a reason to read again
  useEffect(() => {
    const read = () => setPermission(device.cameraPermission());
    read();
    return device.watchCameraPermission(read);
  }, [device, visit]);
  const request = async () => {
    const isGranted = await device.requestCameraPermission().catch(() => false);
    setPermission(isGranted ? 'granted' : 'denied');
    return isGranted;
  };
  return { permission, request };
};

/** Lends the session the phone's voice, where it has one for the language and the switch is on. */
export const useVoice = ({ voice }: BodyScanDevice, session: ScanSession) => {
  const language = useLanguage();
  const locale = VOICE_LOCALES[language];
  const [spokenLocale, setSpokenLocale] = useState<string | null>(null);
  const [isOn, setOn] = useState(true);
  const isAvailable = spokenLocale === locale;

  useEffect(() => {
    voice.isAvailable(locale).then(
      (exists) => exists && setSpokenLocale(locale),
      () => {},
    );
  }, [voice, locale]);

  useEffect(() => {
    if (!isAvailable || !isOn) return;
    const t = translatorFor(language);
    session.setVoice((words) =>
      voice.speak(
        typeof words === 'number' ? localizeDigits(`${words}`, language) : t(words),
        locale,
      ),
    );
    return () => session.setVoice(null);
  }, [session, voice, isAvailable, isOn, language, locale]);

  useEffect(
    () => () => {
      // The report opens at once, and the person stands side-on: they must still hear that it is over.
      if (session.store.getState().save.kind !== 'saved') voice.stop();
    },
    [session, voice],
  );
  return { isAvailable, isOn, setOn };
};

const VOICE_LOCALES: Record<Language, string> = {
  en: 'en-US',
  fa: 'fa-IR',
  ar: 'ar-SA',
  tr: 'tr-TR',
};

const followVisibility = (listener: () => void) => {
  const stops = [subscribeForeground(listener), subscribeHidden(listener)];
  return () => {
    for (const stop of stops) stop();
  };
};
