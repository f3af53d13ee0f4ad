import { proxyWarning, readSettings, signInWarning } from './settings';
import { startServer } from './start';

const start = async () => {
  const settings = readSettings(process.env);
  for (const warning of [signInWarning(settings), proxyWarning(settings)]) {
    if (warning) console.error(`Warning: ${warning}`);
  }
  return startServer({
    ...settings,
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

const stop = async () => {
  await server.close();
  process.exit(0);
};
process.once('SIGINT', stop);
process.once('SIGTERM', stop);
