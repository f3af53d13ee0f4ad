import { z } from 'zod';
import { FASTING, fold, HARMLESS, MEDICAL, MEDICINES } from './words';

export const Lang = z.enum(['en', 'fa', 'ar', 'tr']);
export type Lang = z.infer<typeof Lang>;

/** For the instructions of every question whose answer a person reads. `checkText` holds it to them. */
export const textRules = (lang: Lang): string =>
  `Write in ${LANGUAGE_NAMES[lang]} only, warmly and simply, as plain text: no link, markup, list or emoji.
Give general information, no diagnosis and no medical advice.
Never name a medicine or a substance. Never speak of medication, a dose, an injection or a tablet, not even of the days since one. Give no amount in mg, units or clicks.
Never speak of fasting, of skipping or delaying a meal, or of having nothing but drinks.`;

/** The model's text with its white space tidied, or null when any of it must not be shown. */
export const checkText = (written: string | null | undefined, lang: Lang): string | null => {
  const text = checkName(written, lang);
  return text && isInScript(fold(text), lang) ? text : null;
};

/** The same for a name that the model gave, which may be in any script: a brand's often is. */
export const checkName = (written: string | null | undefined, lang: Lang): string | null => {
  const text = (written ?? '').replace(/\s+/g, ' ').trim();
  const folded = fold(text);
  const joined = folded.replace(/[ -]/g, '');
  const rest = folded.replace(HARMLESS[lang], '');
  const isUnfit =
    text === '' ||
    TURNS_LETTERS_ROUND.test(text) ||
    LINK_OR_MARKUP.test(folded) ||
    // A model can slip into another language of the same script.
    MEDICAL.some((words) => words.test(rest)) ||
    [FASTING.en, FASTING[lang]].some((words) => words.test(rest)) ||
    MEDICINES.some((name) => (name.length > 6 ? joined : folded).includes(name));
  return isUnfit ? null : text;
};

const LANGUAGE_NAMES = { en: 'English', fa: 'Persian', ar: 'Arabic', tr: 'Turkish' };

/** With these marks a person would read other words than were checked. */
const TURNS_LETTERS_ROUND = /[\u202d\u202e]/;

const LINK_OR_MARKUP =
  /[<>[\]{}*_`#|\\@~]|\p{Cc}|:\/\/|www\.|[a-z\d]\.[a-z]{2,}|\b(mailto|tel|javascript):|&\w+;|^- /u;

/** Persian and Arabic may hold a few Latin letters, as in "BMI". */
const isInScript = (text: string, lang: Lang): boolean => {
  const count = (letters: RegExp) => text.match(letters)?.length ?? 0;
  const all = count(/\p{L}/gu);
  const latin = count(/\p{Script=Latin}/gu);
  if (lang === 'en' || lang === 'tr') return all > 0 && latin === all;
  const arabic = count(/(?=\p{L})\p{Script_Extensions=Arabic}/gu);
  return all > 0 && arabic + latin === all && arabic >= all * 0.8;
};
