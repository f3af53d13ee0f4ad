import { accountRoutes } from './accounts/account-routes';
import { signInRoutes } from './accounts/sign-in-routes';
import type { Subject } from './context';
import { localAccountRoutes } from './local-accounts/routes';
import { medicationRoutes } from './medication/routes';
import { metaRoutes } from './meta/routes';
import { referralRoutes } from './referrals/routes';
import { syncRoutes } from './sync/routes';

export const SUBJECTS: readonly Subject[] = [
  accountRoutes,
  localAccountRoutes,
  medicationRoutes,
  metaRoutes,
  referralRoutes,
  signInRoutes,
  syncRoutes,
];
