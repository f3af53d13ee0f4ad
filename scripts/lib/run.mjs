import { execFileSync, spawn } from 'node:child_process';
import os from 'node:os';

/** What this command has begun and what still runs. */
const running = new Set();
let isStopping = false;

// A log that cannot be written, on a full disk or after its reader has gone, ends nothing.
for (const stream of [process.stdout, process.stderr]) stream.on('error', () => {});

for (const signal of ['SIGHUP', 'SIGINT', 'SIGTERM']) {
  process.on(signal, () => {
    isStopping = true;
    const end = () => running.size === 0 && process.exit(128 + os.constants.signals[signal]);
    for (const child of running) child.once('close', end);
    tellAll(signal);
    end();
  });
}
// A failure ends this command while others of its builds may still run.
process.on('exit', () => tellAll('SIGTERM'));

/** Starts a command that ends with this one, together with all that it begins itself. */
export const start = (command, args, options) => {
  // A process group of its own, since a signal to it alone would leave its children running.
  const child = spawn(command, args, { ...options, detached: true });
  if (child.pid) running.add(child);
  // What a shell began in the background does not heed Ctrl+C.
  child.once('exit', () => isStopping && tell(child, 'SIGTERM'));
  child.once('close', () => running.delete(child));
  return child;
};

/** Runs a command; its output is shown as it comes, or only when it fails. */
export const run = (command, args, { quiet = false, env = {}, cwd } = {}) =>
  new Promise((resolve) => {
    // What waits for an answer would go on with the next step.
    if (isStopping) return;
    const child = start(command, args, {
      stdio: quiet ? ['ignore', 'pipe', 'pipe'] : ['ignore', 'inherit', 'inherit'],
      env: { ...process.env, ...env },
      cwd,
    });
    let output = '';
    const collect = (chunk) => {
      output += chunk;
    };
    child.stdout?.on('data', collect);
    child.stderr?.on('data', collect);
    child.on('error', (error) => resolve({ ok: false, output: `${output}${error.message}\n` }));
    child.on('close', (code, signal) => {
      if (!isStopping) resolve({ ok: code === 0, output, signal });
    });
  });

const tellAll = (signal) => {
  for (const child of running) tell(child, signal);
};

const tell = ({ pid }, signal) => {
  try {
    process.kill(-pid, signal);
  } catch {
    // All of it has ended.
  }
};

/** Runs a command that must succeed; shows what it said and ends everything when it does not. */
export const must = async (what, command, args, options) => {
  const { ok, output, signal } = await run(command, args, { quiet: true, ...options });
  if (ok) return output;
  // The system kills what lacks memory, and nothing is said of it.
  const why = signal === 'SIGKILL' ? ' Most likely it lacked memory: 700 MB must be free.' : '';
  process.stderr.write(`${output}\n${what} failed.${why}\n`);
  process.exit(1);
};

/** The path of a command installed in this project. */
export const bin = (name) => `node_modules/.bin/${name}`;

/** Whether this machine has the command. */
export const has = (command) => {
  try {
    execFileSync('sh', ['-c', `command -v ${command}`], { stdio: 'ignore' });
    return true;
  } catch {
    return false;
  }
};
