import { createHash } from 'node:crypto';
import fs from 'node:fs';
import { bin, must } from './run.mjs';

const MARK = 'node_modules/.installed';

/** Installs the packages of the lock file unless just these are already there. */
export const installPackages = async () => {
  const wanted = createHash('sha256').update(fs.readFileSync('package-lock.json')).digest('hex');
  if (fs.existsSync(MARK) && fs.readFileSync(MARK, 'utf8') === wanted) return;
  console.error('Installing packages …');
  // "ci" would first remove what is there, under the feet of whoever is working in this folder.
  const way = fs.existsSync('node_modules') ? 'install' : 'ci';
  await must('The installation', 'npm', [way, '--no-audit', '--no-fund']);
  fs.writeFileSync(MARK, wanted);
};

export const buildApplication = () => must('The build', bin('vite'), ['build']);

export const buildServer = () =>
  must('The server build', bin('vite'), ['build', '--config', 'vite.server.config.ts']);
