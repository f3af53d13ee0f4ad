// The application with hot reload, its API answered by the local server behind it.
import { buildServer, installPackages } from './lib/prepare.mjs';
import { bin, run } from './lib/run.mjs';
import { startLocalServer } from './lib/server.mjs';

await installPackages();
await buildServer();
const API_URL = await startLocalServer({ PORT: '0', APP_DIR: '' });
const { ok } = await run(bin('vite'), [], { env: { API_URL } });
process.exit(ok ? 0 : 1);
