import { describe, expect, test } from 'vitest';
import { PICTURES_PATH } from '@/features/workouts/exercises/records';
import { FOCUSES } from '@/features/workouts/plans/words';
import { startTestServer } from '../test-server';
import { searchMoves } from './finding';
import { exerciseJson, MOVES, type Move, moveById, STRENGTH_GROUPS } from './library';
import { PICTURES } from './pictures';
import { briefOf } from './planner/brief';
import { PROGRAMS } from './programs';
import { PlanRequest } from './requests';

const ASKED = {
  minutes: 30,
  place: 'home',
  equipment: ['body_weight', 'dumbbell', 'bench'],
  days: [0, 2, 4],
  day_index: 2,
  light: false,
  seed: 202603050,
  exclude: [],
  lang: 'fa',
};
const idsOf = ({ items }: { items: { id: string }[] }) => items.map(({ id }) => id);

describe('the library', () => {
  test('has enough of every kind', () => {
    const count = (fits: (move: Move) => boolean) => MOVES.filter(fits).length;
    expect(new Set(MOVES.map(({ id }) => id)).size).toBe(120);
    expect(count(({ needs }) => needs.length === 0)).toBe(66);
    expect(count(({ needs }) => needs.join() === 'dumbbell')).toBe(16);
    for (const group of STRENGTH_GROUPS) {
      expect(count((move) => move.group === group && move.needs.length === 0)).toBe(9);
    }
    for (const focus of FOCUSES) {
      const asked = PlanRequest.parse({ ...ASKED, equipment: [], light: true, focus });
      const { theme, allowed } = briefOf(asked);
      expect((theme ?? allowed.main).length, focus).toBeGreaterThanOrEqual(4);
    }
  });

  test('tells every move in both languages', () => {
    for (const { id, texts, met, primaryMuscles } of MOVES) {
      expect([2.3, 2.8, 3.5, 3.8], id).toContain(met);
      expect(primaryMuscles, id).not.toEqual([]);
      expect([texts.en.steps.length, texts.fa.steps.length], id).toEqual([3, 3]);
      expect(texts.en.description && texts.fa.description, id).toBeTruthy();
      expect(Object.values(texts.fa).join(), id).not.toMatch(/[a-zيك]/i);
    }
  });

  test('has the pictures that it names, and no others', async () => {
    const named = MOVES.flatMap((move) => Object.values(exerciseJson(move, 'en').images)).filter(
      Boolean,
    );
    expect(named.sort()).toEqual([...PICTURES.keys()].map((file) => PICTURES_PATH + file).sort());
    const { call } = await startTestServer();
    const { headers, body } = await call('GET', '/media/exercises/childs-pose-main.webp');
    expect(headers.get('content-type')).toBe('image/webp');
    expect(body).toContain('WEBP');
    expect((await call('GET', '/media/exercises/..%2F..%2Fpackage.json')).status).toBe(404);
  });

  test('is searched by both titles, filtered and paged', async () => {
    const { call } = await startTestServer();
    const list = async (query: string) => (await call('GET', `/v1/exercises?${query}`)).body;
    expect(idsOf(await list('lang=fa&q=knee+pushup'))).toEqual(['knee-push-up']);
    expect(idsOf(await list(`lang=en&q=${encodeURIComponent('پلانك پهلو')}`))).toEqual([
      'side-plank',
    ]);
    expect(await list('offset=110&limit=30')).toMatchObject({ total: 120, items: { length: 10 } });

    const facets = (await call('GET', '/v1/exercises/facets')).body;
    for (const { id, count } of facets.equipment)
      expect((await list(`equipment=${id}`)).total).toBe(count);
    for (const { id, count } of facets.muscles)
      expect((await list(`muscle=${id}`)).total).toBe(count);
    expect((await call('GET', '/v1/exercises/constructor')).status).toBe(404);
  });

  test.each([
    ['push ups', 5, 'pike-push-up'],
    ['push-ups', 5, 'push-up'],
    ['Pushups', 5, 'push-up'],
    ['bench presses', 2, 'barbell-bench-press'],
    ['calves', 2, 'calf-raise'],
    ['flies', 2, 'dumbbell-fly'],
    ['knee to chest', 1, 'knees-to-chest'],
    ['squatlar', 6, 'goblet-squat'],
    ['اسکات\u200cها', 6, 'goblet-squat'],
    ['اسكات هاي دمبل', 1, 'dumbbell-split-squat'],
    ['Bicep curls', 5, 'hammer-curl'],
    ['ab workout', 11, 'crunches'],
    ['karın', 20, 'crunches'],
    ['exercises for triceps', 16, 'bench-dip'],
    ['sqaut', 6, 'goblet-squat'],
    // Not to reach, which is two slips away.
    ['sretch', 20, 'cat-stretch'],
    ['şınav', 5, 'push-up'],
    ['SINAV', 5, 'push-up'],
    ['دراز نشست', 4, 'crunches'],
    // Thighs: "کرانچ" holds these letters too.
    ['ران', 38, 'goblet-squat'],
    ['حرکات شکم', 13, 'crunches'],
    ['rowing', 6, 'seated-cable-row'],
    ['تمرين الضغط', 5, 'push-up'],
    ['العقلة', 2, 'pull-up'],
    ['شانه', 12, 'dumbbell-shoulder-press'],
    ['xyz', 0, undefined],
  ])('finds "%s"', (q, count, id) => {
    const found = searchMoves({ q, lang: 'en' });
    expect(found).toHaveLength(count);
    expect(found.find((move) => move.id === id)?.id).toBe(id);
  });

  test('offers alternatives that fit the place and are counted alike', async () => {
    const { call } = await startTestServer();
    const at = async (query: string) =>
      idsOf((await call('GET', `/v1/exercises/bird-dog/alternatives?${query}`)).body);
    expect(await at('place=home&equipment=body_weight,dumbbell')).toEqual(['self-resisted-curl']);
    expect(await at('place=home&equipment=dumbbell,bench')).toContain('one-arm-dumbbell-row');
    expect(await at('place=gym&equipment=')).toContain('kettlebell-row');
  });
});

describe('a plan', () => {
  test('is the same for the same request, and another for another seed', async () => {
    const { call } = await startTestServer();
    const plan = async (change: object) =>
      (await call('POST', '/v1/workouts/plan', { ...ASKED, ...change })).body;
    const first = await plan({});
    expect(first).toMatchObject({ day_type: 'full_body', minutes: 30, source: 'rules', rounds: 1 });
    expect(first.items[0].exercise.title).toBe(
      moveById(first.items[0].exercise.id)?.texts.fa.title,
    );
    expect(await plan({ exclude: ['no-such-move'] })).toEqual(first);
    expect(await plan({ seed: ASKED.seed + 1 })).not.toEqual(first);
  });

  test('is refused with the reason', async () => {
    const { call } = await startTestServer();
    const refusals: [object, number][] = [
      [{ minutes: '30' }, 422],
      [{ days: [] }, 422],
      [{ equipment: ['sled'] }, 422],
      [{ focus: 'constructor' }, 422],
      [{ exclude: MOVES.map(({ id }) => id) }, 422],
      [{ program: 'core-30' }, 422],
      [{ program: 'core-30', program_day: 31 }, 422],
      [{ program: 'unknown', program_day: 1 }, 404],
      [{ quick: 'unknown' }, 404],
      [{ program: 'core-30', program_day: 3 }, 409],
    ];
    for (const [change, status] of refusals) {
      const reply = await call('POST', '/v1/workouts/plan', { ...ASKED, ...change });
      expect(reply.status, JSON.stringify(change)).toBe(status);
    }
  });
});

test('a program lists all its days, rests in time and grows', async () => {
  const { call } = await startTestServer();
  expect(idsOf((await call('GET', '/v1/workouts/programs?lang=fa')).body)).toHaveLength(4);
  expect(idsOf((await call('GET', '/v1/workouts/quick?lang=en')).body)).toHaveLength(6);
  for (const { id } of PROGRAMS) {
    const { days, schedule } = (await call('GET', `/v1/workouts/programs/${id}`)).body;
    expect(id).toMatch(new RegExp(`-${days}$`));
    expect(schedule).toHaveLength(days);
    expect(
      schedule.map(({ rest }: { rest: boolean }) => (rest ? '-' : 'x')).join(''),
    ).not.toContain('xxxx');
    expect(schedule.at(-1).minutes).toBeGreaterThan(schedule[0].minutes);
  }
});
