// Takes pictures of every screen, or of those whose name holds each of the given words:
//   npm run look -- home fa dark
//   npm run look -- '^(home|food)' 'en-(light|dark-small)'
// The word "readme" makes the README's strip of screens anew.
import { ensureBrowser } from './lib/browser.mjs';
import { buildApplication, buildScripted, buildServer, installPackages } from './lib/prepare.mjs';
import { bin, run } from './lib/run.mjs';

await installPackages();
await ensureBrowser();
await Promise.all([buildApplication(), buildScripted(), buildServer()]);
const { ok } = await run(bin('tsx'), ['scripts/look/main.ts', ...process.argv.slice(2)]);
process.exit(ok ? 0 : 1);
