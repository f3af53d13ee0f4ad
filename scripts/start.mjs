// Sets up whatever is missing, builds, and starts the local server, which prints its address.
import { buildApplication, buildServer, installPackages } from './lib/prepare.mjs';
import { startLocalServer } from './lib/server.mjs';

await installPackages();
await Promise.all([buildApplication(), buildServer()]);
startLocalServer();
