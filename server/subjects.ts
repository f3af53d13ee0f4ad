import { accountRoutes } from './accounts/account-routes';
import { signInRoutes } from './accounts/sign-in-routes';
import { aiRoutes } from './ai/routes';
import { badgeRoutes } from './badges/routes';
import { bodyRoutes } from './body/routes';
import { careCallRoutes } from './care-calls/routes';
import type { Subject } from './context';
import { foodRoutes } from './foods/routes';
import { hintRoutes } from './hints/routes';
import { localAccountRoutes } from './local-accounts/routes';
import { medicationRoutes } from './medication/routes';
import { metaRoutes } from './meta/routes';
import { notificationRoutes } from './notifications/routes';
import { photoRoutes } from './photos/routes';
import { referralRoutes } from './referrals/routes';
import { signInReturnRoutes } from './sign-in-return/routes';
import { syncRoutes } from './sync/routes';
import { coachRoutes } from './workouts/coach';
import { workoutRoutes } from './workouts/routes';

export const SUBJECTS: readonly Subject[] = [
  accountRoutes,
  aiRoutes,
  badgeRoutes,
  bodyRoutes,
  careCallRoutes,
  coachRoutes,
  foodRoutes,
  hintRoutes,
  localAccountRoutes,
  medicationRoutes,
  metaRoutes,
  notificationRoutes,
  photoRoutes,
  referralRoutes,
  signInReturnRoutes,
  signInRoutes,
  syncRoutes,
  workoutRoutes,
];
