import { z } from 'zod';
import { PICTURES_PATH } from '@/features/workouts/exercises/records';
import type { Subject } from '../context';
import { readFields } from '../http/fields';
import { notFound } from '../http/problem';
import { alternativesOf, listFacets, searchMoves } from './finding';
import { exerciseJson, moveById } from './library';
import { planSession } from './planner';
import { briefOf } from './planner/brief';
import { planJson } from './planner/plan';
import { PROGRAMS, programJson, QUICK_SESSIONS, quickJson, scheduleJson } from './programs';
import { AlternativesQuery, InLanguage, LibraryQuery, PlanRequest } from './requests';

const PICTURE_MAX_AGE_S = 24 * 60 * 60;

export const workoutRoutes: Subject = async (app) => {
  const open = { config: { access: 'open' } } as const;
  const byId = { ...open, schema: { params: z.object({ id: z.string() }) } };

  app.get('/v1/exercises', open, ({ query }) => {
    const { offset, limit, ...filter } = readFields(LibraryQuery, query);
    const moves = searchMoves(filter);
    const page = moves.slice(offset, offset + limit);
    return { items: page.map((move) => exerciseJson(move, filter.lang)), total: moves.length };
  });

  app.get('/v1/exercises/facets', open, listFacets);

  app.get('/v1/exercises/:id', byId, ({ params, query }) =>
    exerciseJson(found(moveById(params.id)), readFields(InLanguage, query).lang),
  );

  app.get('/v1/exercises/:id/alternatives', byId, ({ params, query }) => {
    const { lang, limit, ...setting } = readFields(AlternativesQuery, query);
    const moves = alternativesOf(found(moveById(params.id)), setting).slice(0, limit);
    return { items: moves.map((move) => exerciseJson(move, lang)) };
  });

  app.post('/v1/workouts/plan', open, ({ body }) => {
    const request = readFields(PlanRequest, body);
    const brief = briefOf(request);
    return planJson(brief, planSession(brief), request.lang, 'rules');
  });

  app.get('/v1/workouts/programs', open, ({ query }) => {
    const { lang } = readFields(InLanguage, query);
    return { items: PROGRAMS.map((program) => programJson(program, lang)) };
  });

  app.get('/v1/workouts/programs/:id', byId, ({ params, query }) => {
    const { lang } = readFields(InLanguage, query);
    const program = found(PROGRAMS.find(({ id }) => id === params.id));
    return { ...programJson(program, lang), schedule: scheduleJson(program, lang) };
  });

  app.get('/v1/workouts/quick', open, ({ query }) => {
    const { lang } = readFields(InLanguage, query);
    return { items: QUICK_SESSIONS.map((session) => quickJson(session, lang)) };
  });

  app.get(
    `${PICTURES_PATH}:id`,
    { ...byId, config: { access: 'file' } },
    async ({ params }, reply) => {
      const { PICTURES } = await import('./pictures');
      const picture = found(PICTURES.get(params.id));
      return reply
        .type('image/webp')
        .header('Cache-Control', `public, max-age=${PICTURE_MAX_AGE_S}`)
        .send(picture);
    },
  );
};

const found = <Thing>(thing: Thing | undefined): Thing => {
  if (!thing) throw notFound();
  return thing;
};
