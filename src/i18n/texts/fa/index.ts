import type { TextTable } from '../types';
import { account } from './account';
import { app } from './app';
import { auth } from './auth';
import { breathing } from './breathing';
import { calendar } from './calendar';
import { careCall } from './careCall';
import { catalog } from './catalog';
import { common } from './common';
import { companion } from './companion';
import { companionRoom } from './companionRoom';
import { coreSpike } from './coreSpike';
import { errors } from './errors';
import { home } from './home';
import { hydration } from './hydration';
import { language } from './language';
import { mealReminders } from './mealReminders';
import { medication } from './medication';
import { nudges } from './nudges';
import { nutrition } from './nutrition';
import { onboarding } from './onboarding';
import { push } from './push';
import { quickLog } from './quickLog';
import { rateLimited } from './rateLimited';
import { referrals } from './referrals';
import { reminders } from './reminders';
import { room } from './room';
import { settings } from './settings';
import { sleep } from './sleep';
import { symptoms } from './symptoms';
import { sync } from './sync';
import { tabs } from './tabs';
import { widget } from './widget';
import { zizuTab } from './zizuTab';

export const fa: Partial<TextTable> = {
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
  referrals,
  tabs,
  quickLog,
  companionRoom,
  push,
  zizuTab,
  nudges,
  careCall,
};
