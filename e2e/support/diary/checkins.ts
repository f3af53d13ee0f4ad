import type { Database } from '@/data/database';
import type { Mood, Scores } from '@/features/symptoms/records';
import {
  addCustomSymptom,
  createCheckin,
  setCustomSymptomArchived,
} from '@/features/symptoms/store';
import { DAY_MS } from '@/platform/time';
import { clock } from '../moment';
import { seedContext } from './context';

const MOODS: readonly (Mood | null)[] = [
  'good',
  'okay',
  'tired',
  'great',
  'nauseous',
  null,
  'good',
  'anxious',
  'okay',
  'sad',
  'great',
];

/** `count` check-ins spread over the days, the newest an hour old. */
export const fillCheckins = (db: Database, days: number, count = Math.round(0.85 * days)): void => {
  const context = seedContext(db);
  const [dryMouth = '', coldHands = ''] = ['Dry mouth', 'Cold hands'].map((name) =>
    addCustomSymptom(context, name),
  );
  setCustomSymptomArchived(context, coldHands, true);
  const newest = clock().getTime() - DAY_MS / 24;
  db.transaction(() => {
    for (let index = 0; index < count; index += 1) {
      const scores: Scores = {
        ...(index % 5 !== 3 && { energy: 3 + ((index * 3) % 8) }),
        ...(index % 6 < 3 && { nausea: 7 - 3 * (index % 6) }),
        ...(index % 4 === 1 && { fatigue: 2 + (index % 7) }),
        ...(index % 9 === 2 && { headache: index % 5, constipation: 4 }),
      };
      createCheckin(context, {
        loggedAt: new Date(newest - (index * days * DAY_MS) / count).toISOString(),
        mood: MOODS[index % MOODS.length] ?? null,
        scores,
        customScores: index % 7 === 0 ? [{ symptomId: dryMouth, score: 2 + (index % 5) }] : [],
        notes: index % 11 === 5 ? 'Slept badly, better after lunch.' : '',
      });
    }
  });
};
