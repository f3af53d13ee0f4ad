import { useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { useServices, useSteadyNow } from '@/app/services';
import { minutes } from './plan/minutes';
import { type MomentKind, SNOOZE_MIN, type Snoozed, zizuMoment } from './plan/moment';

/** Follows the minutes and the diary. A snooze lasts as long as the screen at most. */
export const useZizuMoment = (restMood: boolean) => {
  const { nudges, clock } = useServices();
  const now = useSteadyNow(nudges);
  const { settings } = useStore(nudges.store);
  const [snoozed, setSnoozed] = useState<Snoozed>({});
  const facts = useMemo(() => ({ ...nudges.facts(now), settings }), [nudges, now, settings]);
  return {
    moment: zizuMoment({ ...facts, snoozed, restMood }),
    activity: facts.activity,
    snooze: (kind: MomentKind) =>
      setSnoozed({ ...snoozed, [kind]: clock().getTime() + minutes(SNOOZE_MIN) }),
  };
};
