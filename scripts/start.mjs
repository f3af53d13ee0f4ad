// Builds, starts the local server and says what to open.
import './build.mjs';
import { startLocalServer } from './lib/server.mjs';

console.error('Starting the server …');
const url = await startLocalServer();

const { PUBLIC_URL } = process.env;
const way = PUBLIC_URL ? `${PUBLIC_URL} through your proxy to ${url}` : `${url} in Chromium`;
console.log(`\nZelmo is running. Open ${way}\nStop it with Ctrl+C.`);
