import './fonts.css';
import type { Language } from '@/i18n';
import { loadFontFaces } from '@/platform/appearance';
import { type FontWeight, typeface } from '../theme';

const WEIGHTS: FontWeight[] = ['regular', 'medium', 'semibold', 'bold', 'extrabold', 'black'];

/** One letter from each file that the language's texts draw on. */
const SAMPLES: Record<Language, string> = { en: 'a', tr: 'aş', fa: 'aپ', ar: 'aب' };

// Beyond this, a first screen with its letters still to come beats an empty one.
const FONTS_DEADLINE_MS = 1500;

/**
 * Loads the letters of a language, so that no text appears late or in other letters. To be awaited
 * before the first render and before a change of language.
 */
export const loadFonts = (language: Language): Promise<void> =>
  loadFontFaces(
    WEIGHTS.map((weight) => typeface(language, weight).fontFamily),
    SAMPLES[language],
    FONTS_DEADLINE_MS,
  );
