// Builds the application and runs the browser tests, or those of the given files:
//   npm run e2e -- dose-log
import { ensureBrowser, ensureBus } from './lib/browser.mjs';
import { buildApplication, buildScripted, buildServer, installPackages } from './lib/prepare.mjs';
import { bin, run } from './lib/run.mjs';

await installPackages();
await ensureBrowser();
await ensureBus();
await Promise.all([buildApplication(), buildScripted(), buildServer()]);
const chosen = process.argv.slice(2);
const { ok } = await run(bin('vitest'), ['run', '--config', 'vitest.e2e.config.ts', ...chosen]);
process.exit(ok ? 0 : 1);
