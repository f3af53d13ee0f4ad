import type { ZizuMoment } from '@/features/nudges';
import { formatTime, type Translator } from '@/i18n';

/** Today's water: whole glasses, and the goal in glasses if there is one. */
export type WaterGlance = { glasses: number; goalGlasses: number | null };

/** What he says about it: a title without numbers, and a line whose digits are still to be shaped. */
export const momentWords = (
  moment: ZizuMoment,
  { glasses, goalGlasses: goal }: WaterGlance,
  t: Translator,
): { title: string; line: string } => {
  switch (moment.kind) {
    case 'thirsty':
      return {
        title: t('home.zizu.water.title'),
        line:
          moment.sinceMin === null
            ? t('home.zizu.water.first')
            : t('home.zizu.water.since', { hours: Math.floor(moment.sinceMin / 60) }),
      };
    case 'drank':
      return {
        title: t('home.zizu.drank.title'),
        line:
          goal === null
            ? t('home.zizu.drank.body', { count: glasses })
            : t('home.zizu.drank.goal', { glasses, goal }),
      };
    case 'hungry':
      return { title: t(`home.zizu.hungry.${moment.meal}`), line: t('home.zizu.hungry.body') };
    case 'rest':
      return { title: t('home.zizu.rest.title'), line: t('home.zizu.rest.body') };
    case 'bedtime':
      return moment.asleep
        ? { title: t('home.zizu.bedtime.asleepTitle'), line: t('home.zizu.bedtime.asleepBody') }
        : {
            title: t('home.zizu.bedtime.title'),
            line: t('home.zizu.bedtime.body', { time: formatTime(new Date(moment.bed), LATIN) }),
          };
    case 'idle':
      return { title: t('home.zizu.hello.title'), line: t('home.zizu.hello.body') };
  }
};

/** The whole line is shaped where it is shown. */
const LATIN = { digits: 'latin' } as const;
