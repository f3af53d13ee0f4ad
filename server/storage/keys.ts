import {
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  type KeyObject,
} from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import webPush from 'web-push';
import type { RandomBytes } from '@/platform/random';
import { OWNER_ONLY, writeWhole } from './files';

/** The server's own secrets, made at the first start and kept in the data folder. */
export type ServerKeys = {
  /** Signs access tokens and covers one-time codes. */
  secret: Buffer;
  /** Signs and checks the identity tokens of the local account page. */
  localIdentity: { privateKey: KeyObject; publicKey: KeyObject };
  /** Signs pushes. Browsers subscribe for its public half, and have to do so anew for another. */
  vapid: { publicKey: string; privateKey: string };
};

const FILE_NAME = 'keys.json';

export const loadKeys = (
  folder: string,
  randomBytes: RandomBytes,
  onNewPushKey = () => {},
): ServerKeys => {
  const file = path.join(folder, FILE_NAME);
  if (!fs.existsSync(file)) createKeys(file, randomBytes);
  fs.chmodSync(file, OWNER_ONLY);
  const stored = parseKeys(fs.readFileSync(file, 'utf8'));
  const vapid = stored.vapid ?? webPush.generateVAPIDKeys();
  if (!stored.vapid) {
    writeWhole(file, JSON.stringify({ ...stored, vapid }));
    onNewPushKey();
  }
  const privateKey = createPrivateKey(stored.local_identity);
  return {
    secret: Buffer.from(stored.secret, 'base64url'),
    localIdentity: { privateKey, publicKey: createPublicKey(privateKey) },
    vapid,
  };
};

type StoredKeys = { secret: string; local_identity: string; vapid?: ServerKeys['vapid'] };

const parseKeys = (text: string): StoredKeys => {
  try {
    return JSON.parse(text);
  } catch {
    // Not the parser's own message: it quotes the file, and with it a piece of a secret.
    throw new Error(`${FILE_NAME} is damaged. Put back a backup's, or remove it to get new keys.`);
  }
};

const createKeys = (file: string, randomBytes: RandomBytes) => {
  const { privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  const text = JSON.stringify({
    secret: Buffer.from(randomBytes(32)).toString('base64url'),
    local_identity: privateKey.export({ type: 'pkcs8', format: 'pem' }),
  });
  // Half a file after a crash would lock everybody out.
  writeWhole(file, text);
};
