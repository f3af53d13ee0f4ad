/*
 * Turns the copy of a planned nudge into its channel and into a translated title and body. Both
 * depend on the kind; step and variant then choose among the wordings of that kind.
 */
import type { NudgeChannel } from '@/features/reminders';
import { type DigitStyle, shapeDigits, type Translator } from '@/i18n';
import type { NudgeCopy } from './nudges';

export const channelOf = ({ kind }: NudgeCopy): NudgeChannel => {
  if (kind === 'meal') return 'meals';
  return kind === 'comeback' ? 'water' : kind;
};

export const nudgeWords = (
  copy: NudgeCopy,
  t: Translator,
  digits: DigitStyle,
  person: string | null,
): { title: string; body: string } => {
  const [title, body] = wordsOf(copy, t, digits, person);
  return { title, body };
};

const TEXTS = 'nudges.notification';

const MED_BODIES = {
  breakfast: 'medBreakfast',
  lunch: 'medLunch',
  dinner: 'medDinner',
  snack: 'medSnack',
} as const;

const wordsOf = (
  copy: NudgeCopy,
  t: Translator,
  digits: DigitStyle,
  person: string | null,
): [string, string] => {
  switch (copy.kind) {
    case 'water': {
      // Only the first step after waking or a drink has the plain wording.
      const again = copy.step === 1 ? '' : 'Again';
      const { hours } = copy;
      return [
        t(`${TEXTS}.water.title${again}`),
        hours === null
          ? t(`${TEXTS}.water.first${again}`)
          : t(`${TEXTS}.water.since${again}`, { hours }),
      ];
    }
    case 'meal': {
      const { meal, med, variant } = copy;
      // The name appears only together with med. Without a name the title is the meal's own, while
      // the body is still the med one.
      return [
        med && person ? t(`${TEXTS}.meal.titlePerson`, { person }) : t(`${TEXTS}.meal.${meal}`),
        t(`${TEXTS}.meal.${med ? MED_BODIES[meal] : (`body${variant === 1 ? 1 : 0}` as const)}`),
      ];
    }
    case 'rest':
    case 'bedtime': {
      // Narrows a plain number to the variants that form a text key; any other becomes 0.
      const variant = copy.variant === 1 || copy.variant === 2 ? copy.variant : 0;
      const time = copy.kind === 'bedtime' ? shapeDigits(copy.bed, digits) : '';
      return [
        t(`${TEXTS}.${copy.kind}.title${variant}`),
        t(`${TEXTS}.${copy.kind}.body${variant}`, { time }),
      ];
    }
    // Left here are checkin, weight and comeback, which close with the sign on a line of its own.
    default:
      return [
        person
          ? t(`${TEXTS}.${copy.kind}.titlePerson`, { person })
          : t(`${TEXTS}.${copy.kind}.title`),
        `${t(`${TEXTS}.${copy.kind}.body`)}\n${t(`${TEXTS}.sign`)}`,
      ];
  }
};
