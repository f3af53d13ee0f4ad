import { z } from 'zod';
import { DAY_TYPES, FOCUSES, INTENSITIES } from '@/features/workouts/plans/words';
import { EQUIPMENT } from '@/features/workouts/training/settings';
import { Lang } from '../ai/texts';

const id = z.string().min(1).max(100);
const place = z.enum(['home', 'gym']);
const equipment = z.array(z.enum(EQUIPMENT)).max(20);
const lang = z.enum(['en', 'fa']).default('en');
const limit = (usual: number) => z.coerce.number().int().min(1).max(100).default(usual);

/** What the rules and the coach are both told. */
const Setup = z.object({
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

export const CoachRequest = Setup.extend({
  feeling: z.enum(['good', 'tired', 'unwell']),
  lang: Lang,
  context: z.object({
    bmi: z.number().min(10).max(80).optional(),
    body_fat_pct: z.number().min(2).max(75).optional(),
    lean_mass_kg: z.number().min(10).max(250).optional(),
    lean_delta_14d_kg: z.number().min(-30).max(30).optional(),
    days_since_dose: z.int().min(0).max(60).optional(),
    sleep_hrs: z.number().min(0).max(24).optional(),
    top_symptoms: z
      .array(z.string().regex(/^[a-z_]{1,32}:(\d|10)$/))
      .max(3)
      .optional(),
    recent: z
      .array(
        z.object({
          date: z.iso.date(),
          minutes: z.int().min(1).max(300),
          day_type: z.enum(DAY_TYPES),
        }),
      )
      .max(14),
  }),
});
export type CoachRequest = z.infer<typeof CoachRequest>;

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
