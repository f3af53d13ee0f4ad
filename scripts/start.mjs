// Sets up whatever is missing, builds, starts the local server and says what to open.
import { buildApplication, buildServer, installPackages } from './lib/prepare.mjs';
import { startLocalServer } from './lib/server.mjs';

console.error('1/3 Checking the packages …');
await installPackages();
console.error('2/3 Building the application …');
await Promise.all([buildApplication(), buildServer()]);
console.error('3/3 Starting the server …');
const url = await startLocalServer();

const { PUBLIC_URL } = process.env;
const way = PUBLIC_URL ? `${PUBLIC_URL} through your proxy to ${url}` : `${url} in Chromium`;
console.log(`\nZelmo is running. Open ${way}\nStop it with Ctrl+C.`);
