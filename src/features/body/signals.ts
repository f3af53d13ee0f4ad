import type { Database } from '@/data/database';
import { createSignal } from '@/data/signal';
import type { ScanResult } from './records';

/** After the settings changed, here or on another device. */
export const { on: onBodySettingsChanged, emit: emitBodySettingsChanged } = createSignal();

/** `sessionId` is null when too little of the result was plausible to store it. */
export type ScanWriter = (result: ScanResult) => { sessionId: string | null };

export const registerScanWriter = (db: Database, writer: ScanWriter): void => {
  scanWriters.set(db, writer);
};

/** Saves through the body service of that database, for a caller that does not hold the service. */
export const saveScanResult = (db: Database, result: ScanResult): ReturnType<ScanWriter> => {
  const writer = scanWriters.get(db);
  if (!writer) throw new Error('body.not_ready');
  return writer(result);
};

const scanWriters = new WeakMap<Database, ScanWriter>();
