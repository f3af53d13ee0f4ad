import { createContext, useContext } from 'react';
import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';
import {
  type BodySettings,
  type LatestWeight,
  onBodySettingsChanged,
  readBodySettings,
  readLatestWeight,
  type ScanResult,
  saveScanResult,
} from '@/features/body';
import { BODY_SCAN_AVAILABLE } from '@/platform/deployment';
import type { KeepAwake } from '@/platform/keep-awake';
import type { Clock, Timers } from '@/platform/time';
import type { BodyScanDevice } from './device/types';

/** All that the scan's screens know of the rest of the application. */
export type BodyScanDeps = Omit<Options, 'db'> & {
  readSettings: () => BodySettings;
  readLatestWeight: () => LatestWeight | null;
  saveResult: (result: ScanResult) => { sessionId: string | null };
  tutorialSeen: () => boolean;
  markTutorialSeen: () => void;
  /** Fetches the model for later, where the device can scan at all. */
  keepModel: () => Promise<void>;
};

type Options = {
  db: Database;
  device: BodyScanDevice | null;
  clock: Clock;
  timers: Timers;
  keepAwake: KeepAwake;
  enableScan: () => void;
};

export const bodyScanDeps = ({ db, ...given }: Options): BodyScanDeps => ({
  ...given,
  readSettings: () => readBodySettings(db),
  readLatestWeight: () => readLatestWeight(db),
  saveResult: (result) => saveScanResult(db, result),
  tutorialSeen: () => getLocal(db, TUTORIAL_KEY) !== null,
  markTutorialSeen: () => setLocal(db, TUTORIAL_KEY, given.clock().toISOString()),
  keepModel: async () => {
    if (await given.device?.isSupported()) await given.device?.model.keep();
  },
});

/** The answer ends it. */
export const keepModelWhenSwitchedOn = (deps: BodyScanDeps): (() => void) => {
  let wasAllowed = isBodyScanAllowed(deps.readSettings());
  return onBodySettingsChanged(() => {
    const isAllowed = isBodyScanAllowed(deps.readSettings());
    if (isAllowed && !wasAllowed) void deps.keepModel();
    wasAllowed = isAllowed;
  });
};

export const isBodyScanAllowed = (settings: BodySettings | null, available = BODY_SCAN_AVAILABLE) =>
  available && settings?.scanEnabled === true;

export const BodyScanProvider = createContext<BodyScanDeps | null>(null);

export const useBodyScanDeps = (): BodyScanDeps | null => useContext(BodyScanProvider);

const TUTORIAL_KEY = 'bodyscan.tutorial_seen';
