import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';
import type { DayKey } from '@/platform/time';
import { parsePicked, prunePicked } from './rules';

const PICKED_KEY = 'garden.picked';
const WILTING_KEY = 'garden.wilting';

export const readPicked = (db: Database): string[] => parsePicked(getLocal(db, PICKED_KEY));

/** Answers with the list as it is stored now. */
export const addPicked = (db: Database, id: string, today: DayKey): string[] => {
  const picked = prunePicked([...readPicked(db), id], today);
  setLocal(db, PICKED_KEY, JSON.stringify(picked));
  return picked;
};

export const wiltingOn = (db: Database): boolean => getLocal(db, WILTING_KEY) !== '0';

export const setWilting = (db: Database, isOn: boolean): void =>
  setLocal(db, WILTING_KEY, isOn ? '1' : '0');
