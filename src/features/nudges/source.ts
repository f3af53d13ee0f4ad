import type { NudgeSource } from '@/features/reminders';
import { type DigitStyle, translatorFor } from '@/i18n';
import type { DayFacts } from './plan/day';
import { answeredGroups, planNudges } from './plan/nudges';
import { channelOf, nudgeWords } from './plan/words';
import type { NudgeService } from './service';

/** The nudges for the reminder planner, with which this file is loaded. */
export const createNudgeSource = (nudges: NudgeService, digits: () => DigitStyle): NudgeSource => {
  let facts: DayFacts | null = null;
  return {
    read: (_db, now, language) => {
      const [t, person] = [translatorFor(language, digits()), nudges.firstName()];
      facts = nudges.facts(now);
      return planNudges(facts).map(({ copy, ...nudge }) => ({
        ...nudge,
        channel: channelOf(copy),
        ...nudgeWords(copy, t, digits(), person),
      }));
    },
    // A re-plan has just read them. What is logged meanwhile leads to another one.
    answered: (_db, now) =>
      answeredGroups(facts?.now === now.getTime() ? facts : nudges.facts(now)),
  };
};
