// Puts a year of entries into the local account "sample" of the running server. `PORT` names another
// server than that of `npm start`.
import { installPackages } from './lib/prepare.mjs';
import { bin, run } from './lib/run.mjs';

await installPackages();
const { ok } = await run(bin('tsx'), ['scripts/sample/main.ts']);
process.exit(ok ? 0 : 1);
