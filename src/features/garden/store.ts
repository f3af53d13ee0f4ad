/*
 * Keeps the garden's two stored values, the picked leaf ids as a JSON list and the wilting switch
 * as '1' or '0', reading from the database and writing through `LocalTexts`.
 */
import type { Database } from '@/data/database';
import { getLocal } from '@/data/local-keys';
import type { LocalTexts } from '@/data/local-texts';
import type { DayKey } from '@/platform/time';
import { parsePicked, prunePicked } from './rules';

const PICKED_KEY = 'garden.picked';
const WILTING_KEY = 'garden.wilting';

export const readPicked = (db: Database): string[] => parsePicked(getLocal(db, PICKED_KEY));

export const addPicked = (texts: LocalTexts, id: string, today: DayKey): void =>
  texts.set(PICKED_KEY, JSON.stringify(prunePicked([...readPicked(texts.db), id], today)));

/**
 * Anything but a stored '0' counts as on.
 */
export const wiltingOn = (db: Database): boolean => getLocal(db, WILTING_KEY) !== '0';

export const setWilting = (texts: LocalTexts, isOn: boolean): void =>
  texts.set(WILTING_KEY, isOn ? '1' : '0');
