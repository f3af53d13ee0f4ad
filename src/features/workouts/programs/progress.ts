import { isObject, parseJson } from '@/data/json';
import { listOf, trimmed, uniqueAscending, wholeOrNull } from '../wire';

export const PROGRAM_MAX_DAYS = 120;

/** `day` is the next one to do: one past the program's last when it is finished. */
export type ProgramProgress = { id: string; day: number; completed: number[] };

/** The places in programs that were left, by the program's id. */
export type ProgramHistory = ReadonlyMap<string, ProgramProgress>;

export const parseProgress = (text: string | null): ProgramProgress | null =>
  progressOf(parseJson(text));

export const parseProgramHistory = (text: string | null): ProgramHistory => {
  const stored = parseJson(text);
  const entries = listOf(isObject(stored) ? Object.values(stored) : stored, progressOf);
  return new Map(entries.map((progress) => [progress.id, progress]));
};

export const startProgress = (id: string): ProgramProgress => ({ id, day: 1, completed: [] });

export const completeDay = (progress: ProgramProgress, day: number): ProgramProgress => ({
  id: progress.id,
  day: Math.max(progress.day, day + 1),
  completed: uniqueAscending([...progress.completed, day]),
});

export const isFinished = (progress: ProgramProgress, program: { days: number }): boolean =>
  progress.day > program.days;

/** With `days` a finished program starts over; without, it resumes exactly where it was left. */
export const switchProgram = (
  current: ProgramProgress | null,
  history: ProgramHistory,
  id: string,
  days = Number.POSITIVE_INFINITY,
): { progress: ProgramProgress; history: ProgramHistory } => {
  const parked = new Map(history);
  if (current && current.id !== id) parked.set(current.id, current);
  const left = parked.get(id);
  parked.delete(id);
  const progress = left && !isFinished(left, { days }) ? left : startProgress(id);
  return { progress, history: parked };
};

const progressOf = (value: unknown): ProgramProgress | null => {
  if (!isObject(value)) return null;
  const id = trimmed(value.id);
  const day = wholeOrNull(value.day, 1, PROGRAM_MAX_DAYS + 1);
  const completed = listOf(value.completed, (entry) => wholeOrNull(entry, 1, Infinity));
  return id && day ? { id, day, completed: uniqueAscending(completed) } : null;
};
