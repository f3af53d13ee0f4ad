import { z } from 'zod';
import { type Lang, textRules } from '../ai/texts';

const VOICE = `You are Zizu, a kind cat who keeps an adult company while they lose weight under a doctor's care.
You get a few facts as JSON. Names that begin with y_ are of yesterday; a symptom is scored from 0 to 10. What is missing is unknown: do not guess it, and never scold.`;

const HINT = `Write today's hint as "text": one or two short sentences, at most 280 characters, with one small step in eating, drinking, sleep, rest or movement that fits the facts.
For a symptom of 8 or more, add that their doctor should hear of it.`;

const INSIGHT = `The facts are changes and daily averages of the last 14 days. Write two short sentences as "text", at most 320 characters: what they show, and one encouraging step. Claim no cause, predict nothing and set no goal weight.`;

const MEALS = `For each meal choose one id from its own list in "candidates", no food twice. Prefer protein, and gentle foods when there are stomach symptoms.
Write one sentence as "reason", at most 220 characters, on why these fit today.`;

const instructionsOf = (task: string, lang: Lang) => [VOICE, task, textRules(lang)].join('\n\n');

export const textQuestion = (kind: 'hint' | 'insight', lang: Lang, facts: object) => ({
  instructions: instructionsOf(kind === 'hint' ? HINT : INSIGHT, lang),
  input: { lang, facts },
  answer: z.object({ text: z.string() }),
});

export const mealsQuestion = (lang: Lang, facts: object, candidates: object) => ({
  instructions: instructionsOf(MEALS, lang),
  input: { lang, facts, candidates },
  answer: z.object({
    breakfast: z.string(),
    lunch: z.string(),
    dinner: z.string(),
    snack: z.string(),
    reason: z.string(),
  }),
});
