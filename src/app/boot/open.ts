import { loadSqlite } from '@/data/database';
import { openStorage } from '@/platform/storage';
import type { Ports } from '../composition/default-services';
import { DATABASE_NAME } from '../database-name';

/** Starts the application in this page. `ports` take the place of the phone's own. */
export const openApplication = (ports: Ports = {}): void => {
  // The files and the engine are the longest wait of a start, so they are asked for first; the
  // application's own code arrives meanwhile.
  const storage = openStorage(DATABASE_NAME);
  const application = import('../application');
  for (const early of [storage, application, loadSqlite()]) early.catch(() => {});

  void import('.').then(({ showApplication }) => showApplication(storage, ports));
};
