import { openDatabase } from '@/data/database';
import { detectDefaultLanguage } from '@/i18n';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { DATABASE_NAME } from '../database-name';
import { appConfig } from './config';
import { type AppServices, createAppServices } from './create-services';

/** Binds this build's adapters. A database that cannot be opened or migrated throws. */
export const createDefaultServices = (): AppServices =>
  createAppServices({
    db: openDatabase(DATABASE_NAME),
    clock: systemClock,
    randomBytes: secureRandomBytes,
    config: appConfig,
    defaultLanguage: detectDefaultLanguage(),
  });
