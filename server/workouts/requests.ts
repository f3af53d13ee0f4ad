import { z } from 'zod';
import { EQUIPMENT, FOCUSES, INTENSITIES } from './words';

const id = z.string().min(1).max(100);
const place = z.enum(['home', 'gym']);
const equipment = z.array(z.enum(EQUIPMENT)).max(20);
const lang = z.enum(['en', 'fa']).default('en');
const limit = (usual: number) => z.coerce.number().int().min(1).max(100).default(usual);

/** What the rules and the coach are both told. */
export const Setup = z.object({
  minutes: z.int().min(10).max(60),
  place,
  equipment,
  days: z.array(z.int().min(0).max(6)).min(1).max(7),
  day_index: z.int().min(0).max(6),
});

export const PlanRequest = Setup.extend({
  light: z.boolean().default(false),
  seed: z.int().min(0).default(0),
  exclude: z.array(z.string()).max(500).default([]),
  lang,
  focus: z.enum(FOCUSES).optional(),
  intensity: z.enum(INTENSITIES).optional(),
  warmup: z.boolean().default(true),
  cooldown: z.boolean().default(true),
  program: id.optional(),
  program_day: z.int().min(1).optional(),
  quick: id.optional(),
});
export type PlanRequest = z.infer<typeof PlanRequest>;

export const InLanguage = z.object({ lang });

export const LibraryQuery = InLanguage.extend({
  q: z.string().max(200).optional(),
  equipment: id.optional(),
  muscle: id.optional(),
  limit: limit(30),
  offset: z.coerce.number().int().min(0).default(0),
});

export const AlternativesQuery = InLanguage.extend({
  place: place.default('home'),
  equipment: z
    .string()
    .default('')
    .transform((list) => list.split(',').filter(Boolean))
    .pipe(equipment),
  limit: limit(12),
});
