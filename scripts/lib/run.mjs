import { execFileSync, spawn } from 'node:child_process';

/** Runs a command; its output is shown as it comes, or only when it fails. */
export const run = (command, args, { quiet = false, env = {}, cwd } = {}) =>
  new Promise((resolve) => {
    const child = spawn(command, args, {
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
    child.on('close', (code) => resolve({ ok: code === 0, output }));
  });

/** Runs a command that must succeed; shows what it said and ends everything when it does not. */
export const must = async (what, command, args, options) => {
  const { ok, output } = await run(command, args, { quiet: true, ...options });
  if (ok) return output;
  process.stderr.write(`${output}\n${what} failed.\n`);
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
