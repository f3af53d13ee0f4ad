// Sets up whatever is missing, builds, starts the local server and prints its address.
import { buildApplication, buildServer, installPackages } from './lib/prepare.mjs';
import { startLocalServer } from './lib/server.mjs';

await installPackages();
await Promise.all([buildApplication(), buildServer()]);
console.log(await startLocalServer());
