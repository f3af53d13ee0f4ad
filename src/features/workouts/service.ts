import { onLocalDataCleared } from '@/data/account';
import type { ConsentRecord } from '@/data/ai';
import type { Database } from '@/data/database';
import type { HttpClient } from '@/data/http';
import { createWriter, type Revised } from '@/data/writer';
import type { SetKeepAwake } from '@/platform/keep-awake';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type KeptPictures, noKeptPictures } from '@/platform/offline';
import { type DayKey, dayOf } from '@/platform/time';
import type { SessionSource } from '@/ui/navigation';
import { createWorkoutApi, type WorkoutApi } from './api';
import type { CoachOptions } from './coach/step';
import { type CoachSharing, clearCoachDay, readCoachSharing, setCoachSharing } from './coach/store';
import { createExercisePictures, type ExercisePictures } from './exercises/pictures';
import type { Exercise } from './exercises/records';
import { exercisesOf } from './plans/figures';
import { createPlanning, type SessionPlan } from './plans/planning';
import type { WorkoutPlan } from './plans/records';
import {
  type AnotherPlan,
  DEFAULT_PLAN_OPTIONS,
  type PlanOptions,
  type SessionPlanResult,
  TODAY,
  takesAdded,
} from './plans/request';
import type { PlayerPrefs } from './player/prefs';
import type { ProgramProgress } from './programs/progress';
import * as store from './store';
import type { SessionFeel, WorkoutSession } from './training/sessions';
import {
  DEFAULT_WORKOUT_SETTINGS,
  requestEquipment,
  type WorkoutSettings,
} from './training/settings';
import { countWeek } from './training/week';

/** What the player runs. */
export type ActiveWorkout = {
  plan: WorkoutPlan;
  title: string | null;
  source: SessionSource | null;
  music: boolean;
};

/** Starting and stopping a workout do not move the revision. */
export type WorkoutState = Revised & { active: ActiveWorkout | null };

/**
 * The owner of all that training leaves on this phone; none of it is synced. A write is stored when
 * it returns and has moved the revision. One that throws has stored nothing.
 */
export type WorkoutService = Pick<WorkoutApi, 'programs' | 'program' | 'quickSessions'> & {
  readonly db: Database;
  readonly store: ObservableStore<WorkoutState>;
  /** Null until the person has set workouts up. */
  settings: () => WorkoutSettings | null;
  saveSettings: (settings: WorkoutSettings) => void;

  /** The last 200, the last saved first. */
  sessions: () => WorkoutSession[];
  session: (id: string) => WorkoutSession | null;
  /** Every day with a workout, once and oldest first, however long ago. */
  workoutDates: () => DayKey[];
  weekCount: (now: Date, calendar: string) => number;
  streak: (now: Date) => number;
  /** Null unless the same workout was begun on this day and nobody has ended it. */
  leftSession: (source: SessionSource | null, now: Date) => WorkoutSession | null;
  /** Once it is ended, it also completes the day of the current program that it was done for. */
  saveSession: (session: WorkoutSession) => void;
  /** As far as it has come, until it is saved. The revision does not move. */
  keepRunning: (session: WorkoutSession) => void;
  setSessionFeel: (id: string, feel: SessionFeel) => void;

  programProgress: () => ProgramProgress | null;
  /** The id of the program left for it. Without `days` it resumes even a finished one: the undo. */
  startProgram: (id: string, days?: number) => string | null;
  /** Does nothing unless that program is the current one. */
  passRestDay: (day: number, programId: string) => void;
  leaveProgram: () => void;

  playerPrefs: () => PlayerPrefs;
  setPlayerPrefs: (prefs: PlayerPrefs) => void;
  musicOn: () => boolean;
  setMusic: (on: boolean) => void;

  addedToday: (now: Date) => Exercise[];
  addToToday: (exercise: Exercise, now: Date) => void;
  removeFromToday: (id: string, now: Date) => void;

  coachConsent: () => ConsentRecord | null;
  canUseCoach: () => boolean;
  /** Never fails. */
  refreshCoachConsent: () => Promise<ConsentRecord | null>;
  grantCoachConsent: () => Promise<void>;
  /** Off on this phone at once, also when it rejects: the server is told later. */
  revokeCoachConsent: () => Promise<void>;
  coachSharing: () => CoachSharing;
  setCoachSharing: (sharing: CoachSharing) => void;

  /** Rejects with "workouts.not_set_up", a `RestDayError`, a `WorkoutPlanError` or an `ApiError`. */
  sessionPlan: SessionPlan;
  /** It holds for the occasion that it was wished for. */
  setAnother: (occasion: string, another: AnotherPlan) => void;
  todayPlan: (options: Partial<PlanOptions> & { language: string }) => Promise<SessionPlanResult>;
  alternatives: (id: string, language: string) => Promise<Exercise[]>;
  /** Those of a plan, and of a move that is added to today, are kept without asking. */
  readonly pictures: ExercisePictures;

  start: (plan: WorkoutPlan, extras?: Partial<Omit<ActiveWorkout, 'plan'>>) => void;
  stop: () => void;
  keepAwake: SetKeepAwake;
};

export type WorkoutServiceOptions = CoachOptions & {
  http: HttpClient;
  session: { isSignedIn: () => boolean };
  apiBaseUrl: string;
  keptPictures?: KeptPictures;
  setKeepAwake?: SetKeepAwake;
};

export const createWorkoutService = (options: WorkoutServiceOptions): WorkoutService => {
  const { db, clock, session, consent, setKeepAwake = () => {} } = options;
  const api = createWorkoutApi(options.http);
  const findPlan = createPlanning(api, options);
  const { keptPictures = noKeptPictures } = options;
  const pictures = createExercisePictures(options.apiBaseUrl, keptPictures);
  const state = createObservableStore<WorkoutState>({ revision: 0, active: null });
  const { changed } = createWriter({ ...options, onLocalChange: () => {} }, state);
  const write =
    <Args extends unknown[], Result>(change: (db: Database, ...args: Args) => Result) =>
    (...args: Args) => {
      const result = change(db, ...args);
      if (result !== false) changed();
      return result;
    };
  const stop = () => state.setState({ active: null });

  const sessionPlan: SessionPlan = async (source, wishes, language) => {
    const result = await findPlan(source, wishes, language);
    const added = takesAdded(source) ? store.listAdded(db, dayOf(clock())) : [];
    pictures.keep([...exercisesOf(result.plan), ...added]);
    return result;
  };

  consent.onChange((event) => {
    if (event === 'revoked') clearCoachDay(db);
    changed();
  });
  onLocalDataCleared(() => {
    stop();
    // They tell which moves the person was given.
    void keptPictures.clear();
    changed();
  });

  return {
    db,
    store: state,
    settings: () => store.readSettings(db),
    saveSettings: write(store.saveSettings),

    sessions: () => store.listSessions(db),
    session: (id) => store.readSession(db, id),
    workoutDates: () => store.listWorkoutDates(db),
    weekCount: (now, calendar) => countWeek(store.listSessions(db), now, calendar),
    streak: (now) => store.readStreak(db, dayOf(now)),
    leftSession: (source, now) => store.readLeftSession(db, source, now),
    saveSession: write(store.saveSession),
    keepRunning: (session) => store.keepRunning(db, session),
    setSessionFeel: write(store.setSessionFeel),

    programProgress: () => store.readProgress(db),
    startProgram: write(store.startProgram),
    passRestDay: write(store.completeProgramDay),
    leaveProgram: write(store.leaveProgram),

    playerPrefs: () => store.readPlayerPrefs(db),
    setPlayerPrefs: write(store.setPlayerPrefs),
    musicOn: () => store.readMusic(db),
    setMusic: write(store.setMusic),

    addedToday: (now) => store.listAdded(db, dayOf(now)),
    addToToday: (exercise, now) => {
      write(store.addToDay)(exercise, dayOf(now));
      pictures.keep([exercise]);
    },
    removeFromToday: (id, now) => write(store.removeFromDay)(id, dayOf(now)),

    coachConsent: consent.current,
    canUseCoach: session.isSignedIn,
    refreshCoachConsent: () => consent.refresh().catch(consent.current),
    grantCoachConsent: consent.grant,
    revokeCoachConsent: consent.revoke,
    coachSharing: () => readCoachSharing(db),
    setCoachSharing: write(setCoachSharing),

    programs: api.programs,
    program: api.program,
    quickSessions: api.quickSessions,
    sessionPlan,
    setAnother: write(store.setAnother),
    todayPlan: ({ language, ...wishes }) =>
      sessionPlan(TODAY, { ...DEFAULT_PLAN_OPTIONS, ...wishes }, language),
    alternatives: (id, language) => {
      const settings = store.readSettings(db) ?? DEFAULT_WORKOUT_SETTINGS;
      return api.alternatives(id, settings.place, requestEquipment(settings), language);
    },
    pictures,

    start: (plan, extras) => {
      state.setState({ active: { plan, title: null, source: null, music: false, ...extras } });
      // Another try for those that did not come with the plan.
      pictures.keep(exercisesOf(plan));
    },
    stop,
    keepAwake: setKeepAwake,
  };
};
