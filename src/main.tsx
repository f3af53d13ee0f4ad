import { DATABASE_NAME } from './app/database-name';
import { loadSqlite } from './data/database';
import { openStorage } from './platform/storage';

// The files and the engine are the longest wait of a start, so they are asked for first; the
// application's own code arrives meanwhile.
const storage = openStorage(DATABASE_NAME);
const application = import('./app/application');
for (const early of [storage, application, loadSqlite()]) early.catch(() => {});

void import('./app/boot').then(({ showApplication }) => showApplication(storage));
