import { start } from './run.mjs';

/**
 * Starts the built server, with local accounts as long as it serves this machine alone, and answers its
 * address. It ends with this process.
 */
export const startLocalServer = (env = {}) => {
  const server = start(process.execPath, ['dist/server/main.js'], {
    stdio: ['ignore', 'pipe', 'inherit'],
    env: { LOCAL_ACCOUNTS: 'auto', NUTRITION_TARGETS: '1', ...process.env, ...env },
  });
  server.on('exit', (code) => process.exit(code ?? 1));
  return new Promise((resolve) => {
    server.stdout.once('data', (line) => resolve(String(line).trim()));
  });
};
