/*
 * Runs the workout service on a test database and checks what it keeps: sessions, streaks, program
 * places, plans and added moves. Each test builds its own service, so no state passes between
 * them. Most of them write through the service and read back through it; some write raw keys, or
 * make the database or the server fail, to reach states that the service would not make itself.
 * The clock stands on Thursday, 2026-03-05, and dates without a zone are read as local time.
 */
import { expect, it } from 'vitest';
import { clearAccountKeys } from '@/data/account/account-keys';
import { getLocal, localKeysOf, setLocal } from '@/data/local-keys';
import { addDays, DAY_MS, daysFrom } from '@/platform/time';
import type { SessionSource } from '@/ui/navigation';
import { exerciseIdsOf } from './plans/figures';
import { optionsFor, TODAY } from './plans/request';
import { testExercise, testSession, WIRE_PLAN } from './test-records';
import { createTestWorkouts, SETUP } from './test-workouts';
import { weekDays } from './training/week';

it('counts the sessions of the week by the calendar, and marks its days', () => {
  const { workouts, clock } = createTestWorkouts();
  // The first of them by a clock that was days ahead.
  ['03-09', '02-28', '03-01', '03-02', '03-02', '03-05'].forEach((day, index) => {
    workouts.saveSession(testSession(`2026-${day}`, { id: String(index) }));
  });
  // The last saved session comes first, so slice(1) takes out the one of 03-05. With it gone,
  // Thursday is shown as "today" and not as done.
  const states = (calendar: string) =>
    weekDays(workouts.sessions().slice(1), SETUP, clock(), calendar).map(({ state }) => state);
  // The jalali week starts on Saturday, 02-28, and holds five of the six sessions, the two of
  // 03-02 counted apart. The gregorian one starts on Monday, 03-02, and holds three. 03-09 is past
  // the end of both.
  expect(workouts.weekCount(clock(), 'jalali')).toBe(5);
  expect(workouts.weekCount(clock(), 'gregorian')).toBe(3);
  expect(states('jalali').join(' ')).toBe('done done done off planned today planned');
  expect(states('gregorian').join(' ')).toBe('done off planned today planned off off');
});

it.each([
  ['a missed Friday ends it', ['03-04', '03-07'], '03-08', 1],
  ['today is not missed yet', ['03-02', '03-04'], '03-06', 2],
  ['a day of rest counts when it was trained', ['03-02', '03-03', '03-04'], '03-05', 3],
  ['a flight west leaves out no workout', ['03-04', '03-06'], '03-05', 2],
  ['two days after one of a program are rest, not three', ['02-24', '03-02'], '03-05', 1, 'a'],
])('keeps a streak: %s', (_, days, today, streak, programId: string | null = null) => {
  const { workouts } = createTestWorkouts();
  for (const day of days) workouts.saveSession(testSession(`2026-${day}`, { programId }));
  // Half past midnight in local time: a day taken from UTC would be the one before in zones east
  // of it. In the last row 03-03 and 03-04 are the two days of rest after 03-02, while the five
  // empty days after 02-24 end the streak there.
  expect(workouts.streak(new Date(`2026-${today}T00:30`))).toBe(streak);
});

it('keeps 200 sessions and the dates of all, so that a longer streak goes on', () => {
  const { db, workouts, clock } = createTestWorkouts();
  // 203 days, the last of them 03-05 itself: 200 are stored directly and three go through
  // saveSession.
  const dates = daysFrom(addDays('2026-03-05', -202), 203);
  const stored = dates.slice(0, 200).map((date) => testSession(date, { exercises: [] }));
  // Reversed because the list is kept newest first and saving cuts off its end; in the other order
  // the newest would be dropped.
  setLocal(db, 'workouts.sessions', JSON.stringify(stored.reverse()));
  // Each of the three new days pushes out the oldest session, whose date moves to the earlier
  // dates. Saving 03-04 again replaces its session and puts it first, so the list stays at 200 and
  // no date is lost.
  for (const date of [...dates.slice(200), '2026-03-04']) workouts.saveSession(testSession(date));
  expect(workouts.sessions()).toHaveLength(200);
  expect(workouts.sessions()[0]?.id).toBe('2026-03-04');
  expect(workouts.workoutDates()).toEqual(dates);
  expect(workouts.streak(clock())).toBe(203);
});

it('stores both or neither: a session with its program day, a switch with the place left', () => {
  const { db, workouts } = createTestWorkouts();
  const session = testSession('2026-03-05', { programId: 'a', programDay: 1 });
  workouts.startProgram('a', 30);
  const { revision } = workouts.store.getState();
  // Created after the first startProgram, which writes this same key. Both calls below write
  // another key before this one, so the refusal comes halfway and the transaction has something to
  // undo.
  db.run(`CREATE TRIGGER refuse BEFORE INSERT ON local_kv WHEN NEW.key = 'workouts.program'
    BEGIN SELECT RAISE(ABORT, 'full'); END`);
  expect(() => workouts.saveSession(session)).toThrow();
  expect(() => workouts.startProgram('b', 14)).toThrow();
  expect(workouts.sessions()).toEqual([]);
  expect(getLocal(db, 'workouts.program_history')).toBe('{}');
  // The revision moves after a change has returned, so one that throws leaves it alone and wakes
  // no reader.
  expect(workouts.store.getState().revision).toBe(revision);

  db.run('DROP TRIGGER refuse');
  workouts.saveSession(session);
  // Saving the same session twice neither doubles it nor moves the program past day 2.
  workouts.saveSession(session);
  expect(workouts.sessions()).toHaveLength(1);
  expect(workouts.programProgress()).toEqual({ id: 'a', day: 2, completed: [1] });
});

it('goes on with a workout on its day until somebody ends it, whatever is done in between', () => {
  const { workouts } = createTestWorkouts();
  const source = { kind: 'program', programId: 'a', day: 1 } as const;
  const left = { source: JSON.stringify(source), at: '2026-03-05T20:20:00.000Z', step: null };
  const begun = testSession('2026-03-05', { programId: 'a', programDay: 1, left });
  const goesOn = (at: string, asked: SessionSource = source) =>
    workouts.leftSession(asked, new Date(at))?.id === begun.id;
  workouts.startProgram('a', 30);
  // The browser was killed under both, so that neither was saved.
  workouts.keepRunning({ ...begun, exercises: [] });
  // The same id takes the place of the running copy, so the list holds one session, with its
  // exercises.
  workouts.keepRunning(begun);
  expect(workouts.sessions()).toEqual([begun]);
  // A different id pushes the first workout into the saved list. It still has its "left" mark, so
  // day 1 is not completed by that.
  workouts.keepRunning(testSession('2026-03-04', { id: 'another' }));
  expect(workouts.programProgress()).toEqual({ id: 'a', day: 1, completed: [] });
  // Twenty to one at night still belongs to the workout of the evening before; seven in the
  // morning does not.
  expect(
    ['2026-03-05T23:59', '2026-03-06T00:40', '2026-03-06T07:00'].map((at) => goesOn(at)),
  ).toEqual([true, true, false]);
  // The source is compared as JSON text, so another day of the same program is another workout.
  expect(goesOn('2026-03-05T23:59', { ...source, day: 2 })).toBe(false);

  workouts.saveSession({ ...begun, left: null });
  expect(goesOn('2026-03-05T23:59')).toBe(false);
  expect(workouts.programProgress()).toEqual({ id: 'a', day: 2, completed: [1] });
  // "another" was still in the running slot, which saving empties. It is kept because the list
  // that saving writes back includes the running session.
  expect(workouts.sessions()).toHaveLength(2);
});

it('parks a program for another, resumes it, and begins a finished one anew', () => {
  const { workouts } = createTestWorkouts();
  const place = () => Object.values(workouts.programProgress() ?? {}).join(' ');
  // Ids that are also names on every plain object: a history that looked them up carelessly would
  // find a built-in member instead of a parked place.
  expect(workouts.startProgram('__proto__', 4)).toBeNull();
  workouts.passRestDay(4, '__proto__');
  workouts.passRestDay(2, '__proto__');
  expect(workouts.startProgram('constructor', 14)).toBe('__proto__');
  // That program is parked now, so neither this nor the session for its day 9 may move any place.
  workouts.passRestDay(9, '__proto__');
  workouts.saveSession(testSession('2026-03-05', { programId: '__proto__', programDay: 9 }));
  expect(place()).toBe('constructor 1 ');
  workouts.startProgram('__proto__');
  // Passing day 4 led to day 5, and passing day 2 afterwards did not lead back.
  expect(place()).toBe('__proto__ 5 2,4');
  // With its length given, day 5 of 4 means finished, so it starts at day 1 with nothing
  // completed. Null, because no other program was left for it.
  expect(workouts.startProgram('__proto__', 4)).toBeNull();
  expect(place()).toBe('__proto__ 1 ');
});

it('has the day’s plans at hand without a signal, until the day or the account ends', async () => {
  const server = { isDown: false };
  const { db, time, workouts } = createTestWorkouts({
    fetch: async () => {
      if (server.isDown) throw new Error('down');
      return Response.json(WIRE_PLAN);
    },
  });
  const ask = (source = TODAY, wishes = {}) =>
    workouts
      .sessionPlan(source, optionsFor('good', wishes), 'en')
      .then(({ plan }) => exerciseIdsOf(plan).length)
      .catch(() => 'none');
  const quick: SessionSource = { kind: 'quick', quickId: 'core' };
  expect([await ask(), await ask(quick)]).toEqual([4, 4]);
  server.isDown = true;
  // The quick session was fetched last, yet today's plan is the one at hand; a quick one needs the
  // server.
  expect([await ask(), await ask(quick)]).toEqual([4, 'none']);
  expect(await ask(TODAY, { regenerations: 1 })).toBe('none');
  time.ms += DAY_MS;
  expect(await ask()).toBe('none');
  time.ms -= DAY_MS;
  // Back on the first day the plan is there again: a miss on another day does not erase it.
  expect(await ask()).toBe(4);
  clearAccountKeys(db);
  expect(await ask()).toBe('none');
});

it('holds an added move once, for its day alone', () => {
  const { workouts, clock } = createTestWorkouts();
  const added = (now: Date) => workouts.addedToday(now).map(({ id }) => id);
  // Adding "a" again moves it to the end: a, b, c becomes b, c, a, and without c that leaves b, a.
  for (const id of ['a', 'b', 'c', 'a']) workouts.addToToday(testExercise(id), clock());
  workouts.removeFromToday('c', clock());
  expect(added(new Date('2026-03-05T23:59'))).toEqual(['b', 'a']);
  expect(added(new Date('2026-03-06T00:01'))).toEqual([]);
});

it.each(['{', 'null', '7', '[null, 1, {"id": 1}]', '{"days":[7],"minutes":30,"place":"home"}'])(
  'reads %s under every key as nothing stored',
  async (text) => {
    const { db, workouts: all, clock } = createTestWorkouts();
    // Takes the keys from the registry and not from a list here, so a new workout key is tried
    // without a change to this test.
    for (const key of [...localKeysOf('person'), ...localKeysOf('account')]) {
      if (key.startsWith('workouts.')) setLocal(db, key, text);
    }
    expect([all.settings(), all.programProgress(), all.streak(clock())]).toEqual([null, null, 0]);
    expect([all.sessions(), all.workoutDates(), all.addedToday(clock())]).toEqual([[], [], []]);
    expect(all.playerPrefs()).toEqual({ sound: true, restS: null });
    expect(Object.values(all.coachSharing())).toEqual([false, false, false]);
    // An unreadable current program counts as none, so there is no id to answer and starting still
    // works.
    expect(all.startProgram('a')).toBeNull();
    await expect(all.todayPlan({ language: 'en' })).rejects.toThrow('workouts.not_set_up');
  },
);
