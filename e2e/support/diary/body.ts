import type { Database } from '@/data/database';
import { recordOf, SCAN_SITES, type ScanResult } from '@/features/body/records';
import { storeWeighIn } from '@/features/body/scale/save';
import {
  addMeasurement,
  addScan,
  addWeightEntry,
  setBodySettings,
  stampOf,
} from '@/features/body/store';
import { SCAN } from '@/features/body/test-body';
import { DAY_MS } from '@/platform/time';
import { clock } from '../moment';
import { seedContext } from './context';

/** Weights by hand, the last one a minute ago and the others `every` so many days before it. */
export const fillWeights = (db: Database, weightsKg: readonly number[], every = 1): void => {
  const context = seedContext(db);
  const last = clock().getTime() - 60_000;
  weightsKg.forEach((weightKg, index) => {
    const at = new Date(last - (weightsKg.length - 1 - index) * every * DAY_MS);
    addWeightEntry(context, { ...stampOf(at), weightKg, source: 'manual', notes: null });
  });
};

/** A woman on her way down: a weight each day, the smart scale weekly, the tape monthly, some scans. */
export const fillBody = (db: Database, days: number): void => {
  const context = seedContext(db);
  setBodySettings(context, { sex: 'female', heightCm: 165, goalWeightKg: 78, startWeightKg: 96 });
  for (let ago = days - 1; ago >= 0; ago -= 1) {
    const at = new Date(clock().getTime() - ago * DAY_MS - 60_000);
    const left = ago / days;
    const weightKg = Math.round((80 + 16 * left + 0.4 * Math.sin(ago * 1.7)) * 10) / 10;
    const girth = (cm: number) => Math.round(cm * (1 + 0.12 * left) * 2) / 2;
    if (ago % 7 === 1) {
      storeWeighIn({ ...context, clock: () => at }, 'MIBFS', {
        model: 'body_composition_2',
        unit: 'kg',
        weightKg,
        stabilized: true,
        loadRemoved: false,
        impedanceOhm: 500 + (ago % 5) * 4,
        scaleTime: at.toISOString(),
      });
    } else addWeightEntry(context, { ...stampOf(at), weightKg, source: 'manual', notes: null });
    if (ago % 30 === 2) {
      const values = { waist: girth(88), hip: girth(108), neck: girth(34) };
      addMeasurement(context, { ...stampOf(at), values, source: 'manual' });
    }
    if (ago % 120 === 3) {
      addScan(context, {
        ...SCAN,
        measuredAt: at.toISOString(),
        weightKg,
        circumferencesCm: recordOf(SCAN_SITES, (site) => girth(SCAN.circumferencesCm[site] ?? 0)),
        confidence: CONFIDENCE,
      });
    }
  }
};

const VIEW = {
  head: 1,
  feet: 1,
  tilt: 0.9,
  visibility: 0.9,
  scale: 0.9,
  tiltDeg: 2,
  distanceCm: 250,
  cameraHeightCm: 95,
};

const CONFIDENCE: ScanResult['confidence'] = {
  sites: recordOf(SCAN_SITES, (site) => (site.startsWith('arm') ? 0.75 : 0.9)),
  views: { front: VIEW, side: VIEW },
};
