/*
 * Starts the built server in a separate Node process and waits for its first output, which is
 * taken as its address. If the process closes before that, the promise fails with what it wrote to
 * stderr.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';

export type ServerProcess = {
  url: string;
  pid: number;
  /** Whoever read its log goes away. */
  closeLog: () => void;
  kill: () => Promise<void>;
};

/** The built server as a program of its own, without the application's files. */
export const spawnServer = (env: Record<string, string>): Promise<ServerProcess> =>
  new Promise((resolve, reject) => {
    // This replaces the parent's environment instead of adding to it. Port 0 lets the system
    // choose a free one, and `env` overrides these defaults.
    const server = spawn(process.execPath, ['dist/server/main.js'], {
      env: { PORT: '0', APP_DIR: '', CALLS_OUT: '0', ...env },
    });
    const ended = once(server, 'close');
    let complaints = '';
    server.stderr.on('data', (part) => {
      complaints += part;
    });
    ended.then(() => reject(new Error(complaints)), reject);
    server.stdout.once('data', (line) =>
      resolve({
        url: `${line}`.trim(),
        pid: server.pid as number,
        closeLog: () => server.stderr.destroy(),
        kill: async () => {
          server.kill('SIGKILL');
          // Resolves only once the process is gone and its streams are closed.
          await ended;
        },
      }),
    );
  });
