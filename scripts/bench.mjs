// Measures what people feel as speed and compares each figure with what it may be. Words
// choose the sections whose title holds one of them:
//   npm run bench -- start sync
import { ensureBrowser } from './lib/browser.mjs';
import { buildApplication, buildScripted, buildServer, installPackages } from './lib/prepare.mjs';
import { bin, must, run } from './lib/run.mjs';

await installPackages();
await ensureBrowser();
const build = (config) =>
  must('The build of the measurements', bin('vite'), ['build', '--config', config]);
await Promise.all([
  buildApplication(),
  buildScripted(),
  buildServer(),
  build('scripts/bench/page/vite.config.ts'),
  build('scripts/bench/vite.config.ts'),
]);
const { ok } = await run(process.execPath, ['dist/bench-run/main.js', ...process.argv.slice(2)]);
process.exit(ok ? 0 : 1);
