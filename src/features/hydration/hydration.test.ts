/*
 * Checks the hydration feature from the outside: drinks and settings go through the service into a
 * test database, and what was stored, sent and signalled is compared. The rest tests pure
 * calculations for grids, charts, goals and glasses, some of them by running through whole ranges
 * of values. Each service test opens its own setup, so none depends on another's data.
 */
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { setSingletonFields, upsertLocal } from '@/data/sync';
import { openWriting } from '@/data/test-writing';
import {
  amountGrid,
  dayGlasses,
  fromDisplayAmount,
  GLASS_ML,
  goalShare,
  heatLevel,
  nearestOnGrid,
  reachesGoal,
  shownPick,
} from './amounts';
import { donutArcs, glassFills, trendHeights } from './charts/geometry';
import {
  type MealReminderItem,
  parseMealReminderItems,
  snapMinutes,
  suggestMealReminder,
} from './meal-reminders';
import { NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID, WATER_LOGS } from './records';
import { createHydrationService } from './service';
import {
  DEFAULT_NUTRITION_SETTINGS,
  WATER_GOAL_MAX_ML,
  WATER_GOAL_MIN_ML,
  WATER_UNITS,
  type WaterUnit,
} from './settings';
import { onMealRemindersChanged, onNutritionSettingsChanged } from './signals';
import { listWaterEntries, readMealReminders, readNutritionSettings, readWaterDays } from './store';
import { averageOfLoggedDays, drinkTotals } from './totals';

// Days are cut at local midnight, so the zone is fixed to get the same result on any machine.
// Vitest runs the returned function after each test, which restores the environment.
beforeEach(() => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  return vi.unstubAllEnvs;
});

const open = () => {
  // In Berlin this is 23:59 on 1 June, one minute before the day changes.
  const phone = openWriting('2026-06-01T21:59:00.000Z');
  return Object.assign(phone, { water: createHydrationService(phone) });
};

describe('drinks', () => {
  it('belong to the local day, and are undone newest first on that day alone', () => {
    const phone = open();
    const { water, db } = phone;
    water.addWater(250);
    phone.now = '2026-06-01T22:01:00.000Z';
    const ids = [water.addWater(1, 'tea'), water.addWater(5000)];
    // Two minutes later by the clock it is already 2 June locally, while the UTC date is still the
    // 1st. Water is the default drink and is sent without a drink field.
    expect(phone.sent().slice(0, 2)).toEqual([
      { logged_at: '2026-06-01T21:59:00.000Z', local_date: '2026-06-01', amount_ml: 250 },
      { logged_at: phone.now, local_date: '2026-06-02', amount_ml: 1, drink: 'tea' },
    ]);
    expect(readWaterDays(db).map(({ totalMl }) => totalMl)).toEqual([250, 5001]);
    // The third undo gives null although the first 250 mL still exist: that drink belongs to
    // yesterday.
    expect([water.undoLast(), water.undoLast(), water.undoLast()]).toEqual([ids[1], ids[0], null]);
    expect(water.deleteWater(ids[0]!)).toBe(false);
    expect(listWaterEntries(db)).toHaveLength(1);
    // Three drinks and two undos make five changes; the undo that found nothing and the failed
    // delete add none. Only the three drinks count as care.
    expect(phone.onLocalChange).toHaveBeenCalledTimes(5);
    expect(phone.careActions.mock.calls).toEqual([['water'], ['water'], ['water']]);
  });

  // 0 and 5001 lie just outside the allowed 1 to 5000, and 12.5 is not a whole number.
  it.each([0, 5001, 12.5])('of %s ml are refused, and nobody hears of them', (ml) => {
    const { water, sent, careActions } = open();
    expect(() => water.addWater(ml)).toThrow('hydration.amount_invalid');
    expect([sent(), careActions.mock.calls, water.store.getState().revision]).toEqual([[], [], 0]);
  });

  it('from elsewhere are left out when they break a rule, and an unknown one is water', () => {
    const phone = open();
    const fine = { logged_at: phone.now, local_date: '2026-06-01', amount_ml: 100 };
    const rows = [
      { amount_ml: 0 },
      { logged_at: 'noon' },
      { local_date: '2026-06-1' },
      { drink: 'mead' },
    ];
    // Written past the service, as rows from another device would arrive. Each row breaks one
    // thing; only the one with the unknown drink survives, read as water.
    for (const row of rows) upsertLocal(phone, WATER_LOGS, phone.newId(), { ...fine, ...row });
    expect(listWaterEntries(phone.db)).toMatchObject([{ amountMl: 100, drink: 'water' }]);
  });

  it('are shared out largest first, equal ones in the order of the picker', () => {
    const { water, db } = open();
    water.addWater(250, 'coffee');
    water.addWater(500, 'tea');
    water.addWater(500);
    const totals = drinkTotals(listWaterEntries(db));
    // Of 1250 mL, 500 take 144 degrees and 250 take 72, each drawn 3 shorter to leave a gap. Tea
    // was logged before water, yet water leads the tie.
    expect(donutArcs(totals)).toEqual([
      { drink: 'water', start: -90, sweep: 141 },
      { drink: 'tea', start: 54, sweep: 141 },
      { drink: 'coffee', start: 198, sweep: 69 },
    ]);
    // A single drink stops just short of the full 360 degrees. With no logged day the average is
    // 0, not a division by zero.
    expect(donutArcs([{ drink: 'tea', totalMl: 1, share: 1 }])[0]?.sweep).toBe(359.9);
    expect([averageOfLoggedDays([0, 500, 0, 1000]), averageOfLoggedDays([0])]).toEqual([750, 0]);
  });
});

describe('settings', () => {
  it('tell of a change only when there is one, and store nothing of a faulty patch', () => {
    const { water, db, sent } = open();
    const told = vi.fn();
    onTestFinished(onNutritionSettingsChanged(told));
    // No goal is already the default, so nothing changes and the answer is false.
    expect(water.setSettings({ waterGoalMl: null })).toBe(false);
    expect(() => water.setSettings({ waterGoalMl: 249 })).toThrow('hydration.goal_invalid');
    // The goal in this patch is valid, but the faulty unit rejects the patch as a whole; the next
    // check shows that the goal was not stored either.
    expect(() => water.setSettings({ waterGoalMl: 2000, waterUnit: 'l' as never })).toThrow(
      'hydration.unit_invalid',
    );
    expect(readNutritionSettings(db)).toEqual(DEFAULT_NUTRITION_SETTINGS);
    const patch = { waterUnit: 'oz', waterGoalMl: 6000 } as const;
    expect([water.setSettings(patch), water.setSettings(patch)]).toEqual([true, false]);
    expect(sent()).toEqual([{ water_goal_ml: 6000, water_unit: 'oz' }]);
    expect(told).toHaveBeenCalledOnce();
  });

  const profile = { sex: 'female', birth_year: 1980, height_cm: 50, activity: 'light' };
  // Stored values are checked field by field, and a faulty one falls back to its default. A birth
  // year of 1899 costs the whole profile, while a weekly change of -5 is still within range and
  // 5.01 is not.
  it.each([
    [{ profile }, { profile: { sex: 'female', birthYear: 1980, heightCm: 50, activity: 'light' } }],
    [{ profile: { ...profile, birth_year: 1899 }, water_unit: 'OZ', weekly_change_kg: 5.01 }, {}],
    [
      { targets_enabled: true, weekly_change_kg: -5 },
      { targetsEnabled: true, weeklyChangeKg: -5 },
    ],
  ])('read %j from the account', (fields, read) => {
    const phone = open();
    setSingletonFields(phone, NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID, fields);
    expect(readNutritionSettings(phone.db)).toEqual({ ...DEFAULT_NUTRITION_SETTINGS, ...read });
  });

  it('take five meal reminders, each suggested for a meal that has none', () => {
    const { water, db } = open();
    const told = vi.fn();
    onTestFinished(onMealRemindersChanged(told));
    const items: MealReminderItem[] = [{ meal: 'dinner', time: '23:58', enabled: false }];
    // Ends when there is nothing left to suggest, which happens at five reminders. Dinner is
    // taken, so breakfast, lunch and snack follow, then a second snack.
    for (let next = suggestMealReminder(items); next; next = suggestMealReminder(items)) {
      items.push(next);
    }
    expect([water.setMealReminders(items), water.setMealReminders(items)]).toEqual([true, false]);
    // The list keeps the order in which it was given and is not sorted by time.
    expect(readMealReminders(db).map(({ meal, time }) => `${meal} ${time}`)).toEqual([
      'dinner 23:58',
      'breakfast 08:00',
      'lunch 13:00',
      'snack 16:00',
      'snack 16:00',
    ]);
    expect(told).toHaveBeenCalledOnce();
    // A sixth reminder is refused, and so is 24:00, as the day ends at 23:59.
    for (const faulty of [[...items, items[0]!], [{ ...items[0]!, time: '24:00' }]]) {
      expect(() => water.setMealReminders(faulty)).toThrow('mealReminders.invalid');
    }
    // Reading is more lenient than writing: the null is skipped and whatever goes beyond five is
    // cut off. Snapping 1438 minutes to steps of 5 gives 1440, which wraps round to 0.
    expect(parseMealReminderItems([null, ...items, ...items])).toEqual(items);
    expect([snapMinutes(1438, 5), snapMinutes(422, 5)]).toEqual([0, 420]);
  });
});

it('offers in either unit only amounts that can be stored', () => {
  const [ml, oz] = [amountGrid(1, 5000, 'ml', 10), amountGrid(1, 5000, 'oz', 10)];
  // Limits are rounded inwards so that no offered amount falls outside them: 250 mL is about 8.5
  // oz and becomes 9, 6000 mL is about 202.9 oz and becomes 202.
  expect([ml, oz, amountGrid(250, 6000, 'oz', 50)]).toEqual([
    { min: 10, max: 5000, step: 10 },
    { min: 1, max: 169, step: 1 },
    { min: 9, max: 202, step: 1 },
  ]);
  expect([255, 4, 9000].map((amount) => nearestOnGrid(amount, 'ml', ml))).toEqual([260, 10, 5000]);
  expect(fromDisplayAmount(8, 'oz')).toBe(237);
  // A pick made in ounces is carried over to the other unit: 10 oz is about 296 mL, and the
  // nearest step is 300.
  expect(shownPick({ unit: 'oz', value: 10 }, 'ml', ml)).toBe(300);
});

it('draws days and glasses to their measures', () => {
  const days = [3000, 10, 0].map((totalMl) => ({ localDate: '', totalMl }));
  // The largest day gets the full 122, so the goal of 2000 sits at 2000/3000 of it, 81. A tiny
  // amount rounds to 0, while a day without drinks gives null and can be told apart.
  expect(trendHeights(days, 2000)).toEqual({ bars: [122, 0, null], goal: 81 });
  const fills = (totalMl: number, waterGoalMl: number | null) =>
    glassFills(dayGlasses(totalMl, { waterGoalMl, waterUnit: 'ml' }));
  // 600 mL are two full glasses and 100 of the next 250, so 40 %. A goal of 1000 adds the empty
  // fourth glass.
  expect([fills(0, null), fills(600, null), fills(600, 1000)]).toEqual([
    [0],
    [100, 100, 40],
    [100, 100, 40, 0],
  ]);
  // The row is capped: at 12 glasses without a goal, where 3100 mL would need 13, and at 24 with
  // one, where 7500 mL would need 30.
  expect([fills(3100, null).length, fills(0, 7500).length]).toEqual([12, 24]);
  expect([0, 10, 1000, 1500, 2000].map((ml) => heatLevel(ml, 2000, 9000))).toEqual([0, 1, 2, 3, 4]);
  // Without a goal the third argument becomes the measure for the darkest level.
  expect(heatLevel(1500, null, 1500)).toBe(4);
});

it('reaches a goal in ounces with the bottles that hold it, and not an ounce earlier', () => {
  const ml = (oz: number) => fromDisplayAmount(oz, 'oz');
  for (let bottle = 6; bottle <= 101; bottle += 1) {
    for (let count = 1; count <= 16 && count * bottle <= 202; count += 1) {
      // Each bottle is rounded to whole millilitres before it is added up. Two of 6 oz are 2 × 177
      // = 354 mL, while a goal of 12 oz is stored as 355, so the comparison has to allow for
      // rounding and still refuse 13 oz.
      const drunk = count * ml(bottle);
      const answers = [0, 1].map((more) => reachesGoal(drunk, ml(count * bottle + more)));
      expect([bottle, count, ...answers]).toEqual([bottle, count, true, false]);
    }
  }
  expect([1990, 2000].map((total) => reachesGoal(total, 2000))).toEqual([false, true]);
});

it('gives a goal as many glasses as presses reach it, all of them full and 100 % when it is reached', () => {
  // Failing combinations are collected and compared once at the end, so a failure lists them all.
  const wrong: unknown[] = [];
  for (let waterGoalMl = WATER_GOAL_MIN_ML; waterGoalMl <= WATER_GOAL_MAX_ML; waterGoalMl += 13) {
    let presses = 1;
    while (!reachesGoal(presses * GLASS_ML, waterGoalMl)) presses += 1;
    for (const waterUnit of WATER_UNITS) {
      for (const ml of [50, fromDisplayAmount(8, 'oz'), GLASS_ML]) {
        for (let totalMl = 0; totalMl <= 6500; totalMl += ml) {
          const { full, goal } = dayGlasses(totalMl, { waterGoalMl, waterUnit });
          const percent = Math.round(100 * goalShare(totalMl, waterGoalMl));
          const isReached = reachesGoal(totalMl, waterGoalMl);
          // Comparison binds tighter than equality, so each part asks whether "enough" and
          // "reached" agree, both ways: no full row or 100 % too early, and none missing once the
          // goal is reached.
          const isRight = full >= presses === isReached && percent >= 100 === isReached;
          if (goal !== presses || !isRight) wrong.push([waterGoalMl, waterUnit, totalMl]);
        }
      }
    }
  }
  expect(wrong).toEqual([]);
});

it('counts a glass for every 250 mL, for every 8 oz in ounces, and all of them for a goal', () => {
  const count = (waterUnit: WaterUnit, waterGoalMl: number | null, ...totals: number[]) =>
    totals.map((total) => dayGlasses(total, { waterGoalMl, waterUnit }).full);
  // 1900 mL need eight glasses, the last holding less than 250. So 1890 is still seven, but 1900
  // jumps to eight because the goal is reached; beyond it the count goes on by 250.
  expect(count('ml', 1900, 249, 250, 1890, 1900, 2500)).toEqual([0, 1, 7, 8, 10]);
  const tiles = Array.from({ length: 16 }, (_, index) => (index + 1) * GLASS_ML);
  expect(count('oz', null, ...tiles)).toEqual(tiles.map((ml) => ml / GLASS_ML));
  const shown = glassFills(dayGlasses(4 * GLASS_ML, { waterGoalMl: null, waterUnit: 'oz' }));
  expect(shown).toEqual([100, 100, 100, 100]);
  for (let bottle = 2; bottle <= 64; bottle += 1) {
    for (let oz = bottle; oz <= 128; oz += bottle) {
      const totalMl = (oz / bottle) * fromDisplayAmount(bottle, 'oz');
      // Four bottles of 2 oz are 4 × 59 = 236 mL, one less than the 237 of 8 oz, and must still
      // count as a full glass.
      expect([bottle, oz, ...count('oz', null, totalMl)]).toEqual([bottle, oz, Math.floor(oz / 8)]);
    }
  }
});
