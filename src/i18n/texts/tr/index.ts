import type { TextTable } from '../types';
import { account } from './account';
import { app } from './app';
import { auth } from './auth';
import { body } from './body';
import { bodyScan } from './bodyScan';
import { breathing } from './breathing';
import { calendar } from './calendar';
import { catalog } from './catalog';
import { common } from './common';
import { companion } from './companion';
import { coreSpike } from './coreSpike';
import { errors } from './errors';
import { home } from './home';
import { hydration } from './hydration';
import { language } from './language';
import { mealReminders } from './mealReminders';
import { medication } from './medication';
import { nutrition } from './nutrition';
import { onboarding } from './onboarding';
import { rateLimited } from './rateLimited';
import { reminders } from './reminders';
import { room } from './room';
import { settings } from './settings';
import { sleep } from './sleep';
import { symptoms } from './symptoms';
import { sync } from './sync';
import { widget } from './widget';

export const tr: Partial<TextTable> = {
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
};
