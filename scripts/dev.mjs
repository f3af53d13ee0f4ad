// The application with hot reload, its API answered by the local server behind it.
import { buildServer, installPackages } from './lib/prepare.mjs';
import { bin, run } from './lib/run.mjs';
import { startLocalServer } from './lib/server.mjs';

const API_PORT = '4180';

await installPackages();
await buildServer();
startLocalServer({ PORT: API_PORT, APP_DIR: '' });
await run(bin('vite'), [], { env: { API_URL: `http://127.0.0.1:${API_PORT}` } });
