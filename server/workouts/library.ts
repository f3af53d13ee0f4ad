/**
 * The exercises. Each file in `data` holds one group, and each exercise six lines:
 *
 *   id | level, repeated or held, both sides or each, upright or floor | body part | MET | equipment
 *   primary muscles | secondary muscles
 *   English title | description
 *   English step | step | …
 *   Persian title | description
 *   Persian step | step | …
 *
 * The MET values are those of the Compendium of Physical Activities: stretching 2.3, light
 * calisthenics 2.8, weights 3.5, moderate calisthenics 3.8.
 */
import { z } from 'zod';
import { PICTURES_PATH } from '@/features/workouts/exercises/records';
import core from './data/core.txt?raw';
import legs from './data/legs.txt?raw';
import pull from './data/pull.txt?raw';
import push from './data/push.txt?raw';
import stretch from './data/stretch.txt?raw';
import warmup from './data/warmup.txt?raw';

export const STRENGTH_GROUPS = ['legs', 'push', 'pull', 'core'] as const;
export type Group = (typeof STRENGTH_GROUPS)[number] | 'warmup' | 'stretch';
export type Lang = 'en' | 'fa';
export type Words = Record<Lang, string>;

export type Move = {
  id: string;
  group: Group;
  level: 'beginner' | 'intermediate' | 'advanced';
  isHeld: boolean;
  isOneSided: boolean;
  isOnFloor: boolean;
  bodyPart: string;
  met: number;
  /** Every piece that it takes, the one that is shown first. */
  needs: string[];
  primaryMuscles: string[];
  secondaryMuscles: string[];
  texts: Record<Lang, { title: string; description: string; steps: string[] }>;
};

const Kind = z.tuple([
  z.enum(['beginner', 'intermediate', 'advanced']),
  z.enum(['repeated', 'held']),
  z.enum(['both', 'each']),
  z.enum(['upright', 'floor']),
]);
const FILES: Record<Group, string> = { legs, push, pull, core, warmup, stretch };

export const MOVES: readonly Move[] = Object.entries(FILES).flatMap(([group, file]) =>
  file
    .trim()
    .split(/\n\s*\n/)
    .map((block) => parseMove(group as Group, block)),
);

export const moveById = (id: string): Move | undefined => MOVES.find((move) => move.id === id);

export const categoryOf = ({ group }: Move): string =>
  group === 'stretch' ? 'stretching' : group === 'warmup' ? 'cardio' : 'strength';

export const exerciseJson = (move: Move, lang: Lang) => {
  const { title, description, steps } = move.texts[lang];
  const picture = (pose: string) => `${PICTURES_PATH}${move.id}-${pose}.webp`;
  return {
    id: move.id,
    title,
    title_en: move.texts.en.title,
    title_fa: move.texts.fa.title,
    text_lang: lang,
    description,
    instructions: steps,
    category: categoryOf(move),
    body_part: move.bodyPart,
    difficulty: move.level,
    equipment: move.needs[0] ?? null,
    primary_muscles: move.primaryMuscles,
    secondary_muscles: move.secondaryMuscles,
    is_unilateral: move.isOneSided,
    met: move.met,
    images: move.isHeld
      ? { start: null, peak: null, main: picture('main') }
      : { start: picture('start'), peak: picture('peak'), main: null },
  };
};

function parseMove(group: Group, block: string): Move {
  const [facts = [], muscles = [], en = [], enSteps = [], fa = [], faSteps = []] = block
    .split('\n')
    .map((line) => line.split('|').map((cell) => cell.trim()));
  const words = (cell = '') => cell.split(' ').filter((word) => word && word !== 'none');
  const text = ([title = '', description = '']: string[], steps: string[]) => ({
    title,
    description,
    steps,
  });
  const [id = '', kind, bodyPart = '', met, needs] = facts;
  const [level, counting, sides, posture] = Kind.parse(words(kind));
  return {
    id,
    group,
    level,
    isHeld: counting === 'held',
    isOneSided: sides === 'each',
    isOnFloor: posture === 'floor',
    bodyPart,
    met: Number(met),
    needs: words(needs),
    primaryMuscles: words(muscles[0]),
    secondaryMuscles: words(muscles[1]),
    texts: { en: text(en, enSteps), fa: text(fa, faSteps) },
  };
}
