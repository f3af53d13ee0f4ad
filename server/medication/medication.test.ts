import { expect, it } from 'vitest';
import { chartParams } from '@/features/medication/catalog';
import { openMedication } from '@/features/medication/test-medication';
import { startTestServer } from '../test-server';

it('gives phones the catalog with what the estimated level needs, and sends it once', async () => {
  const server = await startTestServer();
  const statuses: number[] = [];
  const { service } = openMedication({
    apiBaseUrl: server.url,
    fetch: async (url, init) => {
      const reply = await fetch(url, init);
      statuses.push(reply.status);
      return reply;
    },
  });
  const bundled = service.store.getState().catalog;
  expect(await service.refreshCatalog()).toBe('updated');
  expect(await service.refreshCatalog(true)).toBe('not_modified');
  expect(statuses).toEqual([200, 304]);
  const { catalog } = service.store.getState();
  expect(catalog.records.map(({ pk, ...record }) => ({ ...record, pk: null }))).toEqual(
    bundled.records,
  );
  for (const { id, form } of catalog.records) {
    expect(chartParams(id, catalog) !== null, id).toBe(form === 'injectable');
  }
});
