import type { TextTable } from '../types';
import { account } from './account';
import { app } from './app';
import { auth } from './auth';
import { body } from './body';
import { bodyScan } from './bodyScan';
import { breathing } from './breathing';
import { calendar } from './calendar';
import { careCall } from './careCall';
import { catalog } from './catalog';
import { common } from './common';
import { companion } from './companion';
import { companionRoom } from './companionRoom';
import { coreSpike } from './coreSpike';
import { errors } from './errors';
import { exercises } from './exercises';
import { gamification } from './gamification';
import { garden } from './garden';
import { hints } from './hints';
import { home } from './home';
import { hydration } from './hydration';
import { journey } from './journey';
import { language } from './language';
import { mealReminders } from './mealReminders';
import { mealSuggestions } from './mealSuggestions';
import { medication } from './medication';
import { nudges } from './nudges';
import { nutrition } from './nutrition';
import { onboarding } from './onboarding';
import { progress } from './progress';
import { push } from './push';
import { quickLog } from './quickLog';
import { rateLimited } from './rateLimited';
import { referrals } from './referrals';
import { reminders } from './reminders';
import { room } from './room';
import { settings } from './settings';
import { share } from './share';
import { sleep } from './sleep';
import { symptoms } from './symptoms';
import { sync } from './sync';
import { tabs } from './tabs';
import { trajectory } from './trajectory';
import { widget } from './widget';
import { workouts } from './workouts';
import { zizuTab } from './zizuTab';

export const tr: TextTable = {
  app,
  common,
  language,
  onboarding,
  home,
  settings,
  account,
  auth,
  sync,
  rate_limited: rateLimited,
  errors,
  calendar,
  coreSpike,
  companion,
  room,
  breathing,
  medication,
  catalog,
  reminders,
  widget,
  symptoms,
  sleep,
  hydration,
  mealReminders,
  nutrition,
  bodyScan,
  body,
  gamification,
  share,
  referrals,
  tabs,
  quickLog,
  companionRoom,
  push,
  zizuTab,
  nudges,
  exercises,
  workouts,
  careCall,
  journey,
  garden,
  mealSuggestions,
  hints,
  trajectory,
  progress,
};
