/*
 * Wraps the library's three GET calls and turns their replies into typed records, so callers work
 * with parsed exercises and facets instead of raw JSON. The app language passes through
 * contentLanguageOf before it becomes the lang parameter of list and get. A reply that
 * parseExercise rejects makes get resolve to null.
 */
import type { HttpClient } from '@/data/http';
import { isObject } from '@/data/json';
import { contentLanguageOf } from '@/i18n';
import { itemsOf, segmentOf } from '../wire';
import { type Exercise, type ExerciseFacets, parseExercise, parseFacets } from './records';

export const EXERCISE_PAGE = 30;

export const EXERCISE_API_OPERATIONS = [
  ['GET', '/v1/exercises'],
  ['GET', '/v1/exercises/facets'],
  ['GET', '/v1/exercises/{exercise_id}'],
] as const;

export type ExerciseQuery = {
  query?: string;
  equipment?: string | null;
  muscle?: string | null;
  offset?: number;
};

export type ExercisePage = { items: Exercise[]; total: number };

/** The library is open to everybody: no call carries a token. */
export type ExerciseApi = {
  list: (language: string, query: ExerciseQuery) => Promise<ExercisePage>;
  facets: () => Promise<ExerciseFacets>;
  get: (id: string, language: string) => Promise<Exercise | null>;
};

export const createExerciseApi = (http: HttpClient): ExerciseApi => ({
  // A search text of spaces only trims to nothing and is sent as null, the same as no search at
  // all.
  list: async (language, { query, equipment, muscle, offset = 0 }) => {
    const reply = await http.request({
      method: 'GET',
      path: '/v1/exercises',
      query: {
        lang: contentLanguageOf(language),
        limit: EXERCISE_PAGE,
        offset,
        q: query?.trim() || null,
        equipment,
        muscle,
      },
    });
    const items = itemsOf(reply, parseExercise);
    // A reply without a numeric total falls back to the number of parsed items: 12 items and no
    // total give 12.
    const total = isObject(reply) && reply.total;
    return { items, total: typeof total === 'number' ? total : items.length };
  },
  facets: async () =>
    parseFacets(await http.request({ method: 'GET', path: '/v1/exercises/facets' })),
  get: async (id, language) =>
    parseExercise(
      await http.request({
        method: 'GET',
        path: `/v1/exercises/${segmentOf(id)}`,
        query: { lang: contentLanguageOf(language) },
      }),
    ),
});
