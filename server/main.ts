import { startServer } from './start';

const list = (text = '') => text.split(',').filter(Boolean);
const { PORT = '4173', HOST = '127.0.0.1', DATA_DIR = 'data', APP_DIR = 'dist/app' } = process.env;

const server = await startServer({
  port: Number(PORT),
  host: HOST,
  dataDir: DATA_DIR,
  appDir: APP_DIR,
  local: process.env.LOCAL_ACCOUNTS === '1',
  clientIds: {
    google: list(process.env.GOOGLE_CLIENT_IDS),
    apple: list(process.env.APPLE_CLIENT_IDS),
  },
  country: process.env.COUNTRY,
  onFailure: (where, error) => console.error(`${where} failed:`, error),
}).catch((error: Error) => {
  // Another server on the same data folder, most of all: its message says it all.
  console.error(`The server cannot start: ${error.message}`);
  process.exit(1);
});
console.log(server.url);

const stop = async () => {
  await server.close();
  process.exit(0);
};
process.once('SIGINT', stop);
process.once('SIGTERM', stop);
