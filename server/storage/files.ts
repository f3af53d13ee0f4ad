import fs from 'node:fs';
import path from 'node:path';

export const OWNER_ONLY = 0o600;

/** Writes a file of the data folder so that a crash or a power cut leaves it whole or as it was. */
export const writeWhole = (file: string, text: string): void => {
  const draft = `${file}.new`;
  fs.writeFileSync(draft, text, { mode: OWNER_ONLY });
  sync(draft, 'r+');
  fs.renameSync(draft, file);
  // Windows cannot open a folder, and needs no such step.
  if (process.platform !== 'win32') sync(path.dirname(file), 'r');
};

const sync = (name: string, flags: string) => {
  const descriptor = fs.openSync(name, flags);
  try {
    fs.fsyncSync(descriptor);
  } finally {
    fs.closeSync(descriptor);
  }
};
