import { loadSqlite } from './data/database';
import { openStorage } from './platform/storage';

// The files and the engine are the longest wait of a start, so they are asked for first; the
// application's own code arrives meanwhile.
const early = openStorage('gelto.db');
early.catch(() => {});
loadSqlite().catch(() => {});

void import('./app/boot').then(({ showApplication }) => showApplication(early));
