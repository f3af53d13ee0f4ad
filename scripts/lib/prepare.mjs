import { createHash } from 'node:crypto';
import fs from 'node:fs';
import { bin, must } from './run.mjs';
import { ensureSqlite } from './sqlite.mjs';
import { inTurn } from './turn.mjs';

const MARK = 'node_modules/.installed';

/** Installs the packages of the lock file unless just these are already there. */
export const installPackages = () =>
  inTurn('packages', async () => {
    await installFromLockFile();
    await ensureSqlite();
  });

export const buildApplication = () =>
  inTurn('application', () => must('The build', bin('vite'), ['build']));

/** The application as the browser tests start it with scripted devices. */
export const buildScripted = () =>
  inTurn('scripted', () =>
    must('The scripted build', bin('vite'), ['build', '--config', 'e2e/scripted/vite.config.ts']),
  );

export const buildServer = () =>
  inTurn('server', () =>
    must('The server build', bin('vite'), ['build', '--config', 'vite.server.config.ts']),
  );

const installFromLockFile = async () => {
  const wanted = createHash('sha256').update(fs.readFileSync('package-lock.json')).digest('hex');
  const isInstalled = fs.existsSync(MARK);
  if (isInstalled && fs.readFileSync(MARK, 'utf8') === wanted) return;
  console.error('Installing packages …');
  // "ci" begins anew, which alone mends an installation that was broken off. A finished one is
  // brought up to date in place: others may be working with it.
  const way = isInstalled ? 'install' : 'ci';
  fs.rmSync(MARK, { force: true });
  // Only the server's SQLite needs its script, and gets a step of its own that says what it does.
  // Each version of npm writes the lock file in its own way, and "git pull" refuses a changed one.
  const options = ['--no-audit', '--no-fund', '--ignore-scripts', '--no-save'];
  // The build needs them all, where the machine says NODE_ENV=production too.
  await must('The installation', 'npm', [way, ...options, '--include=dev']);
  fs.writeFileSync(MARK, wanted);
};
