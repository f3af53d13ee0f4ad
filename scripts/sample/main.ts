import { ApiError } from '@/data/http';
import { readSettings } from '../../server/settings';
import { fillSampleAccount, SAMPLE_NAME } from './account';

const url = `http://localhost:${readSettings(process.env).port}`;
const DONE = { filled: 'now holds a year of entries', kept: 'has entries already, and keeps them' };

try {
  const result = await fillSampleAccount(url);
  console.log(`The account "${SAMPLE_NAME}" ${DONE[result]}.`);
  console.log(`Open ${url}, choose either way to sign in and type that name.`);
} catch (error) {
  if (!(error instanceof ApiError)) throw error;
  console.error(`No server with local accounts took the entries at ${url} (${error.message}).`);
  console.error('Run npm start in another terminal first.');
  process.exit(1);
}
