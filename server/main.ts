import { readSettings } from './settings';
import { startServer } from './start';
import { listWarnings } from './warnings';

// A log that cannot be written, on a full disk or after its reader has gone, ends nothing.
for (const stream of [process.stdout, process.stderr]) stream.on('error', () => {});

const warn = (warning: string) => console.error(`Warning: ${warning}`);

const start = async () => {
  const settings = readSettings(process.env);
  listWarnings(process.env, settings).forEach(warn);
  return startServer({
    ...settings,
    onWarning: warn,
    onFailure: (where, error) => console.error(`${where} failed:`, error),
  });
};

const server = await start().catch((error: Error) => {
  // A wrong setting, a taken port, another server on the same data: the message says it all.
  console.error(`The server cannot start: ${error.message}`);
  process.exit(1);
});
// Scripts read this line; everything else goes to the standard error.
console.log(server.url);

let closing: Promise<void> | undefined;
const stop = async () => {
  // A terminal sends its signal to everybody, and "npm start" passes it on once more.
  closing ??= server.close();
  await closing;
  process.exit(0);
};
for (const signal of ['SIGHUP', 'SIGINT', 'SIGTERM']) process.on(signal, stop);
