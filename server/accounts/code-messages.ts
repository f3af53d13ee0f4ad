import fs from 'node:fs/promises';
import path from 'node:path';
import { Problem } from '../http/problem';
import type { SendCode } from './codes';

const FILE_NAME = 'messages.txt';

/** In local mode nobody can be written to: the messages wait in a file that only its owner reads. */
export const writeCodesTo =
  (dataDir: string): SendCode =>
  ({ channel, destination, code, locale }) =>
    fs.appendFile(path.join(dataDir, FILE_NAME), `${channel} ${destination} ${locale} ${code}\n`, {
      mode: 0o600,
    });

export const noCodes: SendCode = async ({ channel }) => {
  throw new Problem(503, channel === 'phone' ? 'auth.sms_unavailable' : 'errors.internal');
};
