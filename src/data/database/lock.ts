import fs from 'node:fs';
import path from 'node:path';
import Sqlite from 'better-sqlite3';

/**
 * Two processes over the same files would each overwrite what the other wrote. The lock of a process
 * that was killed, also by a power cut, does not count.
 */
export const lockFile = (file: string, tellsStartTimes = fs.existsSync(START_TIMES)): Unlock => {
  fs.mkdirSync(path.dirname(file), { recursive: true });
  return tellsStartTimes ? lockByMark(file) : lockByTransaction(file);
};

type Unlock = () => void;

const START_TIMES = '/proc/self/stat';

/** The file names its process by number and start time, since numbers are used again. */
const lockByMark = (file: string): Unlock => {
  try {
    // Fails when the file is there, so that of two processes started together only one goes on.
    fs.writeFileSync(file, processMark(process.pid), { flag: 'wx', mode: 0o600 });
    return () => fs.rmSync(file, { force: true });
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
  }
  const held = fs.readFileSync(file, 'utf8');
  const pid = Number.parseInt(held, 10);
  if (held && held === processMark(pid)) throw inUse(file, `process ${pid}`);
  fs.rmSync(file, { force: true });
  return lockByMark(file);
};

const processMark = (pid: number): string => {
  try {
    process.kill(pid, 0);
    const fields = fs.readFileSync(`/proc/${pid}/stat`, 'utf8').split(') ').at(-1)?.split(' ');
    return `${pid} ${fields?.[19]}`;
  } catch {
    return '';
  }
};

/**
 * Without start times a number proves nothing. Here the system itself holds the lock, that of an open
 * transaction, and lets go of it when the process ends. The empty file stays: were it removed, a
 * process that has just opened it would hold the lock of a file that nobody else finds.
 */
const lockByTransaction = (file: string): Unlock => {
  const connection = new Sqlite(`${file}.db`, { timeout: 0 });
  HELD.add(connection);
  try {
    connection.exec('BEGIN EXCLUSIVE');
  } catch (error) {
    release(connection);
    throw (error as { code?: string }).code === 'SQLITE_BUSY'
      ? inUse(file, 'another process')
      : error;
  }
  return () => release(connection);
};

/** A connection that nobody knows is cleared away at some time, and its lock with it. */
const HELD = new Set<Sqlite.Database>();

const release = (connection: Sqlite.Database): void => {
  HELD.delete(connection);
  connection.close();
};

const inUse = (file: string, owner: string) =>
  new Error(`${path.basename(file, '.lock')} is in use by ${owner}`);
