import { IntlMessageFormat } from 'intl-messageformat';
import { expect, test } from 'vitest';
import { createMessageFormatter } from '../messages';
import { ar } from './ar';
import { en } from './en';
import { fa } from './fa';
import { tr } from './tr';

const TABLES = { en, fa, ar, tr };
const TRANSLATED = ['fa', 'ar', 'tr'] as const;
const LANGUAGES = ['en', 'fa', 'ar', 'tr'] as const;
const COUNTS = [0, 1, 2, 3, 11, 100, 103];

test('no text of the application is lost', () => {
  expect(Object.keys(english).length).toBeGreaterThanOrEqual(2900);
});

test.each(LANGUAGES)('every text in %s is a sound message', (language) => {
  const format = createMessageFormatter();
  const faults = Object.entries(flatten(TABLES[language])).flatMap(([key, text]) => {
    const source = english[key]!;
    const { kinds } = read(text);
    const shown = COUNTS.map((count) =>
      format(
        text,
        language,
        mapValues(kinds, (kind) => (kind === 'text' ? '•' : count)),
      ),
    );
    return [
      // A plural or a choice on another parameter than in English would show the wrong words.
      !sameKinds(kinds, read(source).kinds) && 'other parameters than in English',
      shown.some((answer) => answer === '' || /[{}#]|undefined/.test(answer)) && 'no clean answer',
      INVISIBLE.test(text) && 'invisible character',
      /\.\.\.| {2}/.test(text) && 'three full stops or two blanks',
      !sameEdges(text, source) && 'blank at an end',
    ]
      .filter((fault) => fault !== false)
      .map((fault) => `${key}: ${fault}: ${text}`);
  });
  expect(faults).toEqual([]);
});

test.each(TRANSLATED)('%s is written with its own letters, digits and marks', (language) => {
  const wrong = Object.entries(flatten(TABLES[language])).flatMap(([key, text]) =>
    RULES[language]
      .filter(({ pattern, except = [] }) => !except.includes(key) && pattern.test(read(text).words))
      .map(({ fault }) => `${key}: ${fault}: ${text}`),
  );
  expect(wrong).toEqual([]);
});

test.each(TRANSLATED)('nothing in %s is English by accident', (language) => {
  const left = Object.entries(flatten(TABLES[language]))
    .filter(([key, text]) => text === english[key] && !sameEverywhere(text, language))
    .map(([key, text]) => `${key}: ${text}`);
  expect(left).toEqual([]);
});

test('an Arabic dual stands in place of the figure, never beside it', () => {
  const format = createMessageFormatter();
  const wrong = Object.entries(flatten(ar)).filter(([key, text]) => {
    const { kinds } = read(text);
    if (!Object.values(kinds).includes('plural') || UNCOUNTED.includes(key)) return false;
    const [two, few] = [2, 9].map((count) =>
      format(
        text,
        'ar',
        mapValues(kinds, (kind) => (kind === 'plural' ? count : '•')),
      ).replaceAll(String(count), '•'),
    );
    return two !== few && two?.split('•').length === few?.split('•').length;
  });
  expect(wrong).toEqual([]);
});

// Their screens show no figure.
const UNCOUNTED = [
  'auth.atStake.body',
  'gamification.celebrate.title',
  'gamification.celebrate.close',
];

type Rule = { fault: string; pattern: RegExp; except?: readonly string[] };

// Directional marks are the caller's affair. Only the Persian joiner has a place in a text, and the blank
// that keeps a Persian hour with its word.
const INVISIBLE = /(?!\u200c)\p{Cf}|(?<!ساعت)\u00a0/u;

const AUTONYMS = ['language.names.ar', 'language.names.fa'];

const RULES: Record<(typeof TRANSLATED)[number], readonly Rule[]> = {
  fa: [
    { fault: 'Arabic yeh or kaf', pattern: /[يىك]/, except: AUTONYMS },
    { fault: 'Latin mark', pattern: /[,?;'"%–]/ },
    {
      fault: 'Latin digit',
      // Digits that belong to a Latin name ("GLP-1", "21 CFR 101.9") stay Latin.
      pattern: /(?<![A-Za-z0-9.-] ?|[A-Za-z0-9.-])[0-9]+(?![0-9.]* ?[A-Za-z])/,
      except: ['settings.digits.latin'],
    },
    {
      fault: 'joiner missing after می',
      pattern:
        /(?<![\p{L}\u200c\u0654])ن?می(?!ان|اد|ز(?!\p{L})|زان|ل(?!\p{L})|له|لی|لاد|وه|کرو|گو(?!\p{L})|دان|راث|هن)\p{L}/u,
    },
    {
      fault: 'joiner missing before ها',
      pattern:
        /(?<!\p{L})(?!تنها|بها|انتها|منها|اشتها)\p{L}*[بپتثجچحخسشصضطظعغفقکگلمنهیئ]ها(?:یی|ی|یت|یم|یش|مون|تون|شون)?(?!\p{L})/u,
    },
  ],
  ar: [
    { fault: 'Persian letter', pattern: /[یکگچپژ]/, except: AUTONYMS },
    { fault: 'Latin mark', pattern: /[,?;'"]/ },
    {
      fault: 'digit that Arabic texts do not use',
      pattern: /[٠-٩۰-۹]/,
      except: ['settings.digits.persian'],
    },
    { fault: 'joiner', pattern: /\u200c/ },
    {
      fault: 'unit that other Arabic texts write in Latin letters',
      pattern: /[•\d] (كغ|غ|سم|م|مل|د|ث)(?![\p{L}\p{M}])/u,
      except: [
        'home.glance.grams',
        'medication.site3d.thighRegion',
        'sleep.sounds.counts',
        'workouts.day.seconds',
        'workouts.player.extend',
      ],
    },
  ],
  tr: [
    { fault: 'straight apostrophe', pattern: /'/ },
    { fault: 'percent sign after the number', pattern: /[\d•]%/ },
    { fault: 'joiner', pattern: /\u200c/ },
  ],
};

// Units, names and patterns without a word are the same in every language.
const sameEverywhere = (text: string, language: (typeof TRANSLATED)[number]): boolean => {
  const words = read(text).words.match(/\p{L}+/gu) ?? [];
  const shared = language === 'tr' ? [...SHARED_WORDS, ...SHARED_WITH_TURKISH] : SHARED_WORDS;
  return words.every((word) => shared.includes(word));
};

const SHARED_WORDS = `English فارسی العربية Türkçe EN فا ع TR zelmo example version
  mg mcg mL g kg lb cm in oz kcal kJ µg Ω ml kj
  AI BMI BMR Apple Google Health Connect Android USDA FoodData Central SR Legacy Open Food
  Facts`.split(/\s+/);
const SHARED_WITH_TURKISH = `Zelmo Zizu Protein Beta Tablet Program Normal Panda
  Koala Latin Fast food Kettlebell Y protein Tir Mordad Mehr Aban Dey`.split(/\s+/);

type Kinds = Record<string, 'text' | 'plural' | 'select'>;

/** The words of a message without its syntax, and what each parameter is used for. */
const read = (text: string): { words: string; kinds: Kinds } => {
  const kinds: Kinds = {};
  const words = (elements: ReturnType<IntlMessageFormat['getAst']>): string =>
    elements
      .map((element) => {
        if (element.type === ELEMENT.literal) return element.value;
        if (element.type === ELEMENT.pound) return '•';
        if (element.type === ELEMENT.argument) {
          kinds[element.value] ??= 'text';
          return '•';
        }
        if (element.type === ELEMENT.select || element.type === ELEMENT.plural) {
          kinds[element.value] = element.type === ELEMENT.select ? 'select' : 'plural';
          return Object.values(element.options)
            .map((option) => words(option.value))
            .join(' | ');
        }
        throw new Error(`typed argument in "${text}"`);
      })
      .join('');
  const message = new IntlMessageFormat(text, 'en', undefined, { ignoreTag: true });
  return { words: words(message.getAst()), kinds };
};

const ELEMENT = { literal: 0, argument: 1, select: 5, plural: 6, pound: 7 } as const;

// Where the words around a number never change, a plain parameter serves as well as a plural.
const sameKinds = (a: Kinds, english: Kinds): boolean =>
  Object.keys(a).length === Object.keys(english).length &&
  Object.entries(a).every(
    ([name, kind]) => english[name] === kind || (english[name] === 'plural' && kind === 'text'),
  );

const sameEdges = (a: string, b: string): boolean =>
  /^\s/.test(a) === /^\s/.test(b) && /\s$/.test(a) === /\s$/.test(b);

const mapValues = <From, To>(
  record: Record<string, From>,
  change: (value: From) => To,
): Record<string, To> =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, change(value)]));

const flatten = (node: object | string, path = ''): Record<string, string> =>
  typeof node === 'string'
    ? { [path]: node }
    : Object.assign(
        {},
        ...Object.entries(node).map(([key, child]) =>
          flatten(child as object | string, path ? `${path}.${key}` : key),
        ),
      );

const english = flatten(en);
