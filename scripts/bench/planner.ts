import { FOCUSES } from '@/features/workouts/plans/words';
import { planSession } from '../../server/workouts/planner';
import { briefOf } from '../../server/workouts/planner/brief';
import { planJson } from '../../server/workouts/planner/plan';
import { PlanRequest } from '../../server/workouts/requests';
import { type BenchRow, median, timed } from './row';

const SEEDS = [1, 2, 3, 4, 5];

export const plannerBench = async (): Promise<BenchRow[]> => {
  const times = ['home', 'gym'].flatMap((place) =>
    [15, 30, 60].flatMap((minutes) =>
      FOCUSES.map((focus) =>
        median(SEEDS.map((seed) => timed(() => answer({ place, minutes, focus, seed })))),
      ),
    ),
  );
  return [
    { name: 'a plan, the slowest of 54 setups', value: Math.max(...times), unit: 'ms', limit: 50 },
  ];
};

const answer = (asked: object): string => {
  const brief = briefOf(PlanRequest.parse({ equipment: [], days: [0], day_index: 0, ...asked }));
  return JSON.stringify(planJson(brief, planSession(brief), 'fa', 'rules'));
};
