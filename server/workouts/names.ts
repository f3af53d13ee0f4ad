/** What an exercise is found by: its titles, what it trains, and what else people call either. */
import { EXERCISE_VOCABULARY } from '@/features/workouts/exercises/labels';
import { wordsOf } from '../foods/words';
import { MOVES, type Move } from './library';

/**
 * By a part of the English title, or by the group, muscle or part of the body that a move is for.
 * Turkish and Arabic speakers read the English titles.
 */
const ALSO_CALLED: Readonly<Record<string, string>> = {
  band: 'direnç lastiği; شريط مقاومة',
  bridge: 'köprü; جسر',
  cat: 'cat-cow; yoga; یوگا; يوغا',
  'chin-up': 'barfiks; عقلة',
  crunch: 'sit-up; mekik; دراز‌نشست; طحن',
  deadlift: 'ديدليفت; رفعة ميتة',
  dumbbell: 'dambıl; دامبل',
  lunge: 'hamle; لانژ; اندفاع',
  march: 'walking; yürüyüş; پیاده‌روی; مشي',
  neck: 'boyun; رقبة',
  plank: 'بلانك',
  pose: 'yoga; یوگا; يوغا',
  'pull-up': 'barfiks; عقلة',
  'push-up': 'press-up; şınav; ضغط',
  row: 'kürek; تجديف',
  squat: 'çömelme; اسکوات; سكوات; قرفصاء',
  'step jack': 'jumping jack; cardio',

  stretch: 'stretching; esneme; germe; إطالة; کششی',
  warmup: 'warm-up; cardio; ısınma; kardiyo; إحماء; تسخين; كارديو; گرم کردن; هوازی',

  biceps_brachii: 'pazı',
  gluteus_maximus: 'butt; bum; bottom; popo; basen; مؤخرة',
  shoulders: 'شانه',
  rectus_abdominis: 'belly; tummy; stomach; göbek',
  triceps_brachii: 'arka kol',
  upper_legs: 'thigh; leg; bacak; uyluk; أفخاذ; أرجل; رجل; ساقين',
};

/** The Persian plural may stand apart from its word. */
export const splitWords = (text: string): string[] =>
  text
    .trim()
    .toLowerCase()
    .split(/[\s-]+(?!ها[یي]{0,2}(?:\s|$))/);

/** People write "push-up", "push up" and "pushup", and Persian with or without the half space. */
export const squeezed = (text: string): string => wordsOf(text).join('');

const othersOf = (keys: readonly string[]): string[] =>
  keys.flatMap((key) => ALSO_CALLED[key]?.split('; ') ?? []);

/** Of each move its titles in words. */
export const TITLES: ReadonlyMap<Move, string[][]> = new Map(
  MOVES.map((move) => {
    const { en, fa } = move.texts;
    const keys = Object.keys(ALSO_CALLED).filter((key) => en.title.toLowerCase().includes(key));
    const titles = [en.title, fa.title, ...othersOf(keys)];
    return [move, titles.map((title) => splitWords(title).map(squeezed))];
  }),
);

/** The words for its main muscles, the part of the body and its group, in all languages. */
export const TRAINED: ReadonlyMap<Move, string[]> = new Map(
  MOVES.map((move) => {
    const { muscles, body_parts: parts } = EXERCISE_VOCABULARY;
    const labels: object[] = [
      ...move.primaryMuscles.map((key) => muscles[key as keyof typeof muscles]),
      parts[move.bodyPart as keyof typeof parts],
    ];
    const others = othersOf([move.group, move.bodyPart, ...move.primaryMuscles]);
    return [move, [...labels.flatMap((label) => Object.values(label)), ...others].flatMap(wordsOf)];
  }),
);
