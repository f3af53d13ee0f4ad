import type { Database } from '@/data/database';
import { isObject } from '@/data/json';
import {
  type RefreshStatus,
  type ReleaseContext,
  type ReleasedDocument,
  readReleased,
  refreshReleased,
} from '@/data/released-document';
import { BUNDLED_CATALOG } from './bundled';
import type { MedicationCatalog } from './model';
import { parseCatalog } from './parse';

const CATALOG: ReleasedDocument = {
  table: 'catalog_cache',
  path: '/v1/catalog/medications',
  accepts: (json) => isObject(json) && Array.isArray(json.records),
  notFound: 'unavailable',
};

/** How the latest refresh ended; "idle" until there was one. */
export type CatalogStatus = 'idle' | RefreshStatus;

/** The server's catalog as it was last received, else the one that came with the application. */
export const readCachedCatalog = (
  db: Database,
  fallback: MedicationCatalog = BUNDLED_CATALOG,
): MedicationCatalog => {
  const json = readReleased(db, CATALOG);
  return json === undefined ? fallback : parseCatalog(json);
};

export const refreshCatalog = (context: ReleaseContext, force = false): Promise<CatalogStatus> =>
  refreshReleased(context, CATALOG, force);
