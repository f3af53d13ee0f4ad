import { spawn } from 'node:child_process';

/** Starts the built server in local mode. It ends with this process. */
export const startLocalServer = (env = {}) => {
  const server = spawn(process.execPath, ['dist/server/main.js'], {
    stdio: 'inherit',
    env: { ...process.env, LOCAL_ACCOUNTS: '1', ...env },
  });
  server.on('exit', (code) => process.exit(code ?? 0));
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));
  return server;
};
