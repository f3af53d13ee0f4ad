import { type Language, usesArabicScript } from '@/i18n';

export type TypeRole =
  | 'hero'
  | 'display'
  | 'title'
  | 'heading'
  | 'body'
  | 'callout'
  | 'label'
  | 'caption'
  | 'micro'
  | 'tab';

export type FontWeight = 'regular' | 'medium' | 'semibold' | 'bold' | 'extrabold' | 'black';

export type TypeStyle = { size: number; lineHeight: number; weight: FontWeight };

type TypeScale = Record<TypeRole, TypeStyle>;

const arabicScale: TypeScale = {
  hero: { size: 30, lineHeight: 38, weight: 'black' },
  display: { size: 28, lineHeight: 40, weight: 'black' },
  title: { size: 22, lineHeight: 32, weight: 'black' },
  heading: { size: 18, lineHeight: 28, weight: 'extrabold' },
  body: { size: 16, lineHeight: 24, weight: 'regular' },
  callout: { size: 15, lineHeight: 24, weight: 'medium' },
  label: { size: 14, lineHeight: 22, weight: 'extrabold' },
  caption: { size: 13, lineHeight: 20, weight: 'regular' },
  micro: { size: 12, lineHeight: 18, weight: 'bold' },
  tab: { size: 11, lineHeight: 16, weight: 'medium' },
};

const latinScale: TypeScale = {
  hero: { size: 32, lineHeight: 36, weight: 'bold' },
  display: { size: 28, lineHeight: 36, weight: 'extrabold' },
  title: { size: 22, lineHeight: 30, weight: 'extrabold' },
  heading: { size: 18, lineHeight: 26, weight: 'extrabold' },
  body: { size: 16, lineHeight: 24, weight: 'regular' },
  callout: { size: 15, lineHeight: 22, weight: 'medium' },
  label: { size: 14, lineHeight: 20, weight: 'bold' },
  caption: { size: 13, lineHeight: 20, weight: 'regular' },
  micro: { size: 12, lineHeight: 16, weight: 'bold' },
  tab: { size: 11, lineHeight: 16, weight: 'medium' },
};

export const typeScale: Record<Language, TypeScale> = {
  en: latinScale,
  fa: arabicScale,
  ar: arabicScale,
  tr: latinScale,
};

/** Sizes for inputs and large numerals, which set their own face: the same in every language. */
export const fontSizes = Object.fromEntries(
  Object.entries(arabicScale).map(([role, style]) => [role, style.size]),
) as Record<TypeRole, number>;

const FACE_SUFFIX: Record<FontWeight, string> = {
  regular: 'Regular',
  medium: 'Medium',
  semibold: 'SemiBold',
  bold: 'Bold',
  extrabold: 'ExtraBold',
  black: 'Black',
};

// Every weight is a family of its own: a browser or phone that lacks the face would otherwise
// thicken the letters by itself.
const face = (language: string, weight: FontWeight): string =>
  `${usesArabicScript(language) ? 'Vazirmatn' : 'Figtree'}-${FACE_SUFFIX[weight]}`;

/** Other alphabets, as in a name somebody typed, in letters that go with ours. */
export const withOtherAlphabets = <Type extends { fontFamily: string }>(type: Type): Type => ({
  ...type,
  fontFamily: `${type.fontFamily}, sans-serif`,
});

export const textStyle = (language: Language, role: TypeRole, weight?: FontWeight) => {
  const style = typeScale[language][role];
  return {
    fontSize: style.size,
    lineHeight: style.lineHeight,
    fontFamily: face(language, weight ?? style.weight),
  };
};

export const typeface = (language: string, weight: FontWeight = 'regular') => ({
  fontFamily: face(language, weight),
});

export const displayTypeface = (language: string) =>
  typeface(language, usesArabicScript(language) ? 'black' : 'extrabold');
