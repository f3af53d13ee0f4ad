import fs from 'node:fs';
import path from 'node:path';
import { Problem } from '../http/problem';
import { OWNER_ONLY, writeWhole } from '../storage/files';
import type { SendCode } from './codes';

const FILE_NAME = 'messages.txt';

/** In local mode nobody can be written to: the messages wait in a file that only its owner reads. */
export const writeCodesTo =
  (dataDir: string): SendCode =>
  async ({ channel, destination, code, locale }) =>
    fs.appendFileSync(
      path.join(dataDir, FILE_NAME),
      `${channel} ${destination} ${locale} ${code}\n`,
      {
        mode: OWNER_ONLY,
      },
    );

export const forgetMessagesTo = (dataDir: string, destinations: readonly string[]): void => {
  const file = path.join(dataDir, FILE_NAME);
  if (!fs.existsSync(file)) return;
  const lines = fs.readFileSync(file, 'utf8').split('\n');
  const kept = lines.filter((line) => !destinations.includes(line.split(' ')[1] ?? ''));
  if (kept.length < lines.length) writeWhole(file, kept.join('\n'));
};

export const noCodes: SendCode = async ({ channel }) => {
  throw new Problem(503, channel === 'phone' ? 'auth.sms_unavailable' : 'errors.internal');
};
