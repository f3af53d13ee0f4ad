import { compareTexts } from '@/data/order';
import type { DoseLogEntry } from '../records';

type Cell = string | number | null;

const CSV_COLUMNS: readonly [name: string, cellOf: (log: DoseLogEntry, name: string) => Cell][] = [
  ['medication', (_, name) => name],
  ['scheduled_for', (log) => log.scheduledFor],
  ['status', (log) => log.status],
  ['taken_at', (log) => log.takenAt],
  ['dose_amount', (log) => log.doseAmount],
  ['dose_unit', (log) => log.doseUnit],
  ['injection_site', (log) => log.injectionSite],
  ['injection_zone', (log) => log.injectionZone],
  ['injection_pain', (log) => log.injectionPain],
  ['notes', (log) => log.notes],
];

/** Oldest first, for a spreadsheet. The names are given by medication. */
export const doseLogsToCsv = (
  logs: readonly DoseLogEntry[],
  nameOf: (medicationId: string) => string,
): string => {
  const rows = [...logs]
    .sort((a, b) => compareTexts(timeOf(a), timeOf(b)))
    .map((log) => CSV_COLUMNS.map(([, cellOf]) => cellOf(log, nameOf(log.medicationId))));
  return [CSV_COLUMNS.map(([name]) => name), ...rows]
    .map((row) => `${row.map(writeCell).join(',')}\r\n`)
    .join('');
};

const writeCell = (cell: Cell): string => {
  if (cell === null) return '';
  // A spreadsheet would run such a text as a formula.
  const isFormula = typeof cell === 'string' && /^[=+\-@\t\r]/.test(cell);
  const text = `${isFormula ? "'" : ''}${cell}`;
  // Some spreadsheets also split at semicolons and tabs, and would run what follows them.
  return /[",;\t\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
};

const timeOf = ({ scheduledFor, takenAt }: DoseLogEntry): string => scheduledFor ?? takenAt ?? '';
