/*
 * Defines the exercise and facet records and builds them from unknown JSON. parseExercise rejects
 * the whole record when a required field is missing or malformed, and gives the other fields a
 * default or null. Picture addresses pass through pictureOf first, so poses and coverImage only
 * have to choose among addresses and nulls.
 */
import { isObject } from '@/data/json';
import { isOneOf, isPositiveAmount } from '@/data/values';
import { listOf, nonBlank, textOrNull } from '../wire';

export const DIFFICULTIES = ['beginner', 'intermediate', 'advanced'] as const;

/** The equipment key of an exercise that needs none. */
export const NO_EQUIPMENT = 'none';

/** Where the server keeps its own pictures, under the address of its API. */
export const PICTURES_PATH = '/media/exercises/';

export type PoseName = 'start' | 'peak' | 'main';

export type Exercise = {
  id: string;
  title: string;
  titleEn: string;
  titleFa: string | null;
  /** The language in which title, description and instructions came. */
  textLang: 'fa' | 'en';
  description: string;
  instructions: string[];
  category: string;
  bodyPart: string;
  difficulty: (typeof DIFFICULTIES)[number];
  equipment: string | null;
  primaryMuscles: string[];
  secondaryMuscles: string[];
  isUnilateral: boolean;
  /**
   * Null unless the server sent a positive amount below 30: 8 stays 8, while 30 becomes null.
   */
  met: number | null;
  /** Each an https address, or a path that begins with `PICTURES_PATH`. */
  images: Record<PoseName, string | null>;
};

export type ExercisePose = { pose: PoseName; url: string };

export type FacetCount = { id: string; count: number };

export type ExerciseFacets = Record<'equipment' | 'muscles' | 'categories', FacetCount[]>;

export const parseExercise = (value: unknown): Exercise | null => {
  if (!isObject(value)) return null;
  const { difficulty, met } = value;
  const id = nonBlank(value.id);
  const title = nonBlank(value.title);
  const titleEn = nonBlank(value.title_en);
  const instructions = textsOf(value.instructions);
  const primaryMuscles = textsOf(value.primary_muscles);
  // The English title is required even when the texts came in Persian; only title_fa may be
  // missing.
  if (!id || !title || !titleEn || !isOneOf(DIFFICULTIES, difficulty)) return null;
  // Both checks run on the parsed lists, so an exercise that passes has at least one instruction
  // and one primary muscle.
  if (instructions.length === 0 || primaryMuscles.length === 0) return null;
  // Without an images object all three names are undefined, which pictureOf turns into null. The
  // exercise is kept, just without pictures.
  const { start, peak, main } = isObject(value.images) ? value.images : {};
  return {
    id,
    title,
    titleEn,
    titleFa: nonBlank(value.title_fa),
    textLang: value.text_lang === 'fa' ? 'fa' : 'en',
    description: nonBlank(value.description) ?? '',
    instructions,
    category: nonBlank(value.category) ?? 'strength',
    bodyPart: nonBlank(value.body_part) ?? '',
    difficulty,
    equipment: nonBlank(value.equipment),
    primaryMuscles,
    secondaryMuscles: textsOf(value.secondary_muscles),
    isUnilateral: value.is_unilateral === true,
    met: isPositiveAmount(met) && met < 30 ? met : null,
    images: { start: pictureOf(start), peak: pictureOf(peak), main: pictureOf(main) },
  };
};

/** One that was parsed before, and comes back from the store or with a route. */
export const asExercise = (value: unknown): Exercise | null =>
  isObject(value) &&
  typeof value.id === 'string' &&
  typeof value.title === 'string' &&
  isObject(value.images) &&
  Array.isArray(value.primaryMuscles)
    ? (value as Exercise)
    : null;

/**
 * Unlike parseExercise this does not return null: a reply that is no object is read as an empty
 * one, and each list goes to listOf as undefined.
 */
export const parseFacets = (value: unknown): ExerciseFacets => {
  const { equipment, muscles, categories } = isObject(value) ? value : {};
  return {
    equipment: listOf(equipment, parseFacet),
    muscles: listOf(muscles, parseFacet),
    categories: listOf(categories, parseFacet),
  };
};

/**
 * Start and peak count only as a pair. When both exist they are shown in that order and main is
 * left out.
 */
export const poses = ({ images: { start, peak, main } }: Exercise): ExercisePose[] => {
  if (start && peak) {
    return [
      { pose: 'start', url: start },
      { pose: 'peak', url: peak },
    ];
  }
  // A lone picture is named main wherever it came from: an exercise with only a peak gives one
  // pose, main, with the peak's address. No picture at all gives an empty list.
  const url = main ?? start ?? peak;
  return url ? [{ pose: 'main', url }] : [];
};

/**
 * The order differs from the single picture in poses. With start and main but no peak, the cover
 * is start while poses shows main.
 */
export const coverImage = ({ images }: Exercise): string | null =>
  images.start ?? images.main ?? images.peak;

/**
 * An empty text becomes null, so listOf meets the same value for it as for an entry that
 * textOrNull refuses.
 */
const textsOf = (value: unknown) => listOf(value, (entry) => textOrNull(entry) || null);

/**
 * Plain http addresses and paths outside PICTURES_PATH become null and so count as a missing
 * picture.
 */
const pictureOf = (value: unknown): string | null =>
  typeof value === 'string' && (value.startsWith('https://') || value.startsWith(PICTURES_PATH))
    ? value
    : null;

/**
 * A word without a positive count gives null, just like one without an id, so a facet that matches
 * no exercise is not offered as a filter.
 */
const parseFacet = (value: unknown): FacetCount | null => {
  const { id, count } = isObject(value) ? value : {};
  const key = nonBlank(id);
  return key && isPositiveAmount(count) ? { id: key, count } : null;
};
