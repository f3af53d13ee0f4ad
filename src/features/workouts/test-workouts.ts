/*
 * Assembles a workout service on a test database, with time and network under the test's control.
 * One mutable time object feeds the clock handed to the parts, and requests are logged in sent on
 * their way out. Settings are saved before the return, so a test can ask for plans at once.
 */
import { onTestFinished, vi } from 'vitest';
import { createAiService } from '@/data/ai';
import { createHttpClient, type Fetch } from '@/data/http';
import { createUuidV7Generator } from '@/data/ids';
import { createMemoryTokenStore, createSessionManager } from '@/data/session';
import { openPhoneDatabase } from '@/data/sync/test-phone';
import { noKeptPictures } from '@/platform/offline';
import { secureRandomBytes } from '@/platform/random';
import { createExerciseApi } from './exercises/api';
import { createWorkoutService, type WorkoutServiceOptions } from './service';
import type { WorkoutSettings } from './training/settings';

/**
 * Monday, Wednesday and Friday. The test clock starts on a Thursday, (4 + 6) % 7 = 3, which makes
 * that a rest day by these settings.
 */
export const SETUP: WorkoutSettings = {
  days: [0, 2, 4],
  minutes: 30,
  place: 'home',
  equipment: ['bench', 'dumbbell'],
};

type Options = Pick<WorkoutServiceOptions, 'readRecovery'> & { url?: string; fetch?: Fetch };

/** A phone that is set up, at 10:00 on Thursday, 5 March 2026. Waiting moves its clock. */
export const createTestWorkouts = ({ url = 'http://server', ...options }: Options = {}) => {
  // Must come before the date below is parsed: a string without an offset is read as local time,
  // so 10:00 in Tehran is 06:30 UTC.
  vi.stubEnv('TZ', 'Asia/Tehran');
  onTestFinished(() => void vi.unstubAllEnvs());
  const time = { ms: new Date('2026-03-05T10:00').getTime() };
  const clock = () => new Date(time.ms);
  const db = openPhoneDatabase();
  const newId = createUuidV7Generator(clock, secureRandomBytes);
  const sent: { call: string; body: string }[] = [];
  const kept: string[] = [];
  const http = createHttpClient({
    baseUrl: url,
    acceptLanguage: () => 'en',
    fetch: (address, init) => {
      // Logged before the call, so a request that then fails is in the list too.
      sent.push({ call: `${init.method} ${address.slice(url.length)}`, body: `${init.body}` });
      return (options.fetch ?? fetch)(address, init);
    },
  });
  const session = createSessionManager({ http, tokenStore: createMemoryTokenStore(), clock });
  const workouts = createWorkoutService({
    ...{ db, clock, newId, http, session },
    apiBaseUrl: `${url}/`,
    consent: createAiService({ db, http, session, newId }).consents.ai_workout_coach,
    keptPictures: { ...noKeptPictures, keep: async (picture) => void kept.push(picture) },
    readRecovery: options.readRecovery,
    // Resolves without a real delay; later reads of the clock see the added time.
    wait: async (ms) => {
      time.ms += ms;
    },
  });
  workouts.saveSettings(SETUP);
  const exerciseApi = createExerciseApi(http);
  return { db, time, clock, newId, session, workouts, exerciseApi, sent, kept };
};
