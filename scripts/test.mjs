// Sets up whatever is missing, runs every check and ends with one line that counts the tests.
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { ensureBrowser, ensureBus } from './lib/browser.mjs';
import { buildApplication, buildScripted, buildServer, installPackages } from './lib/prepare.mjs';
import { bin, run } from './lib/run.mjs';

const total = { passed: 0, failed: 0 };
process.on('exit', (code) => {
  // An installation or a build that fails has ended everything before a test could.
  if (code !== 0) total.failed ||= 1;
  console.log(`${total.passed} passed, ${total.failed} failed`);
});

await installPackages();
await ensureBrowser();
await ensureBus();
await Promise.all([
  check('format and lint', bin('biome'), ['ci', '.', '--reporter=summary']),
  check('rooms', process.execPath, ['scripts/lint/rooms.mjs']),
  check('types', bin('tsc'), []),
]);
await tests('unit tests', []);
await Promise.all([buildApplication(), buildScripted(), buildServer()]);
await tests('the application in a browser', ['--config', 'vitest.e2e.config.ts']);

process.exit(total.failed === 0 ? 0 : 1);

async function check(name, command, args) {
  const { ok, output } = await run(command, args, { quiet: true });
  if (ok) console.log(`✓ ${name}`);
  else {
    console.log(`${output}\n✗ ${name}`);
    total.failed += 1;
  }
}

async function tests(name, args) {
  const report = path.join(os.tmpdir(), `gelto-${process.pid}-${args.length}.json`);
  const reporters = ['--reporter=dot', '--reporter=json', `--outputFile.json=${report}`];
  const { ok } = await run(bin('vitest'), ['run', ...args, ...reporters]);
  const counts = fs.existsSync(report) ? JSON.parse(fs.readFileSync(report, 'utf8')) : {};
  fs.rmSync(report, { force: true });
  total.passed += counts.numPassedTests ?? 0;
  // A file that cannot even be loaded has no failed test of its own.
  total.failed += (counts.numFailedTests ?? 0) || (ok ? 0 : 1);
  console.log(`${ok ? '✓' : '✗'} ${name}`);
}
