/*
 * Runs the app's own body service against a started test server, from fetching the parameters to
 * the estimates that they give for one weigh-in.
 */
import { expect, it } from 'vitest';
import { readLatestComposition, readMassReadings } from '@/features/body/reads';
import { decodeMiScale } from '@/features/body/scale/decoder';
import { openBody, SCAN } from '@/features/body/test-body';
import { startTestServer } from '../test-server';

it('releases parameters that a phone takes whole, and sends them once', async () => {
  const server = await startTestServer();
  const { service, db } = openBody({ apiBaseUrl: server.url, fetch });
  expect(await service.refreshSeed()).toBe('updated');
  expect(await service.refreshSeed()).toBe('fresh');
  // Forced, the service asks although its copy is fresh, and gets no second body.
  expect(await service.refreshSeed(true)).toBe('not_modified');
  expect(service.releasedSeed()?.bmiCategories.map(({ min }) => min)).toEqual([0, 18.5, 25, 30]);

  service.saveScanResult(SCAN);
  const frame = decodeMiScale('181b', [2, 0x26, 0xe9, 7, 1, 0x1f, 7, 5, 9, 0, 2, 0xc6, 0x3e]);
  service.saveScaleWeighIn('scale', frame!);
  // Only the sex differs between the two calls, while scan and weigh-in are saved once, so the
  // estimates have to follow the settings.
  const estimates = (sex: 'female' | 'male') => {
    service.setSettings({ sex, heightCm: 165 });
    return [readMassReadings(db)[0]?.value, Math.round(readLatestComposition(db)?.bodyFatPct ?? 0)];
  };
  expect(estimates('female')).toEqual([51.1, 39]);
  expect(estimates('male')).toEqual([55, 24]);
});
