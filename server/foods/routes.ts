/*
 * Declares the public routes under `/v1/foods` and the one for nutrition parameters. Each query is
 * checked and converted by its schema before a handler sees it; the handlers then ask the shared
 * catalog and turn foods into JSON. Only the search for packaged products leaves the catalog,
 * through a function that keeps state between requests.
 */
import { z } from 'zod';
import { FOOD_CATEGORIES, FOOD_TIERS } from '@/features/nutrition/foods/detail';
import { foodToJson } from '@/features/nutrition/foods/food';
import type { Subject } from '../context';
import { text } from '../http/fields';
import { Problem } from '../http/problem';
import { visitorOf } from '../http/rate-limit';
import { createTaggedReply } from '../http/tagged';
import { createPackagedSearch } from './packaged';
import { foodCatalog } from './search';
import { NUTRITION_PARAMS } from './targets';

const MAX_QUERY_LENGTH = 200;

const category = z.enum(FOOD_CATEGORIES);
/**
 * Query values arrive as text, hence the coercion. 0, 101 and 2.5 are refused rather than
 * adjusted.
 */
const limit = z.coerce.number().int().min(1).max(100).default(25);
/**
 * An empty text is allowed, and a longer one is refused, not cut.
 */
const typed = z.string().max(MAX_QUERY_LENGTH);

// Every name is searched and both shown ones are sent, whatever `lang` says.
const Search = z.object({ q: typed, limit, category: category.optional() });
const Browse = z.object({ category, limit, offset: z.coerce.number().int().min(0).default(0) });
const Match = z.object({ name: typed, tier: z.enum(FOOD_TIERS).optional() });
/**
 * These four values become the outgoing URL, which is also the key of the kept answers.
 * Lowercasing `q` lets "Cola" and "cola" share one, and `page_size` can be 49 at most.
 */
const Packaged = z.object({
  q: text(MAX_QUERY_LENGTH).toLowerCase(),
  langs: z.string().regex(/^[a-z]{2}(,en)?$/),
  page_size: z.string().regex(/^[1-4]?\d$/),
  fields: z.string().regex(/^[a-z_,]{1,300}$/),
});

export const foodRoutes: Subject = async (app, context) => {
  const config = { access: 'open' } as const;
  // Created once here and not in the handler, as a new one for each request would forget the kept
  // answers and the searches counted.
  const searchPackaged = createPackagedSearch(context);

  app.get('/v1/foods/search', { config, schema: { querystring: Search } }, ({ query }) => ({
    items: foodCatalog().search(query.q, query.category).slice(0, query.limit).map(foodToJson),
  }));

  app.get('/v1/foods/browse', { config, schema: { querystring: Browse } }, ({ query }) => {
    const foods = foodCatalog().inCategory(query.category);
    // An offset beyond the end gives an empty page, still with the full `total`.
    const page = foods.slice(query.offset, query.offset + query.limit);
    return { items: page.map(foodToJson), total: foods.length };
  });

  app.get('/v1/foods/categories', { config }, () => ({
    items: FOOD_CATEGORIES.map((id) => ({ id, count: foodCatalog().inCategory(id).length })),
  }));

  app.get('/v1/foods/match', { config, schema: { querystring: Match } }, ({ query }) => {
    const { food, exact } = foodCatalog().match(query.name, query.tier);
    // No match is an ordinary answer here, with `food` as null, and no 404.
    return { food: food && foodToJson(food), exact };
  });

  app.get('/v1/foods/off-search', { config, schema: { querystring: Packaged } }, (request) =>
    searchPackaged(request.query, visitorOf(request)),
  );

  // The catalog holds no packaged products; the phone then asks Open Food Facts.
  app.get('/v1/foods/barcode/:code', { config }, () => {
    throw noSuchFood();
  });

  app.get(
    '/v1/foods/:id',
    { config, schema: { params: z.object({ id: z.string() }) } },
    (request) => {
      const food = foodCatalog().byId(request.params.id);
      if (!food) throw noSuchFood();
      return foodToJson(food);
    },
  );

  app.get(
    '/v1/catalog/nutrition-params',
    { config },
    createTaggedReply({ params: NUTRITION_PARAMS }),
  );
};

const noSuchFood = () => new Problem(404, 'nutrition.food_not_found');
