import fs from 'node:fs';
import path from 'node:path';

/**
 * Two processes over the same files would each overwrite what the other wrote. The lock names its
 * process; one left behind by a killed process does not count.
 */
export const lockFile = (file: string): (() => void) => {
  fs.mkdirSync(path.dirname(file), { recursive: true });
  try {
    // Fails when the file is there, so that of two processes started together only one goes on.
    fs.writeFileSync(file, processMark(process.pid), { flag: 'wx', mode: 0o600 });
    return () => fs.rmSync(file, { force: true });
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
  }
  const held = fs.readFileSync(file, 'utf8');
  const pid = Number.parseInt(held, 10);
  if (held && held === processMark(pid)) {
    throw new Error(`${path.basename(file, '.lock')} is in use by process ${pid}`);
  }
  fs.rmSync(file, { force: true });
  return lockFile(file);
};

/** The process id with its start time, where the system tells it, since ids are used again. */
const processMark = (pid: number): string => {
  try {
    process.kill(pid, 0);
  } catch {
    return '';
  }
  try {
    const fields = fs.readFileSync(`/proc/${pid}/stat`, 'utf8').split(') ').at(-1)?.split(' ');
    return `${pid} ${fields?.[19]}`;
  } catch {
    return `${pid}`;
  }
};
