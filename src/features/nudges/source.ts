import type { NudgeSource } from '@/features/reminders';
import { type DigitStyle, translatorFor } from '@/i18n';
import { answeredGroups, planNudges } from './plan/nudges';
import { channelOf, nudgeWords } from './plan/words';
import type { NudgeService } from './service';

/** The nudges for the reminder planner, with which this file is loaded. */
export const createNudgeSource = (nudges: NudgeService, digits: () => DigitStyle): NudgeSource => ({
  read: (_db, now, language) => {
    const [t, person] = [translatorFor(language, digits()), nudges.firstName()];
    return planNudges(nudges.facts(now)).map(({ copy, ...nudge }) => ({
      ...nudge,
      channel: channelOf(copy),
      ...nudgeWords(copy, t, digits(), person),
    }));
  },
  answered: (_db, now) => answeredGroups(nudges.facts(now)),
});
