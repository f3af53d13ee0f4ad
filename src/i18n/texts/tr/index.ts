import type { TextTable } from '../types';
import { app } from './app';
import { calendar } from './calendar';
import { common } from './common';
import { errors } from './errors';
import { language } from './language';
import { rateLimited } from './rateLimited';
import { sync } from './sync';

export const tr: Partial<TextTable> = {
  app,
  common,
  language,
  sync,
  rate_limited: rateLimited,
  errors,
  calendar,
};
