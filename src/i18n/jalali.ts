/** A day of one of the two calendars; months count from 1. */
export type CalendarDate = { year: number; month: number; day: number };

/** The Julian day number of a proleptic Gregorian date. */
export const g2d = (year: number, month: number, day: number): number => {
  const shifted = year + div(month - 8, 6) + 100100;
  const days = div(shifted * 1461, 4) + div(153 * mod(month + 9, 12) + 2, 5) + day - 34840408;
  return days - div(div(shifted, 100) * 3, 4) + 752;
};

/**
 * The Solar Hijri date of a Gregorian one, by the arithmetic calendar of 33-year cycles. It agrees
 * with the official calendar in the years that people live in, and is defined for 560 to 3798.
 */
export const toJalali = (gregorianYear: number, month: number, day: number): CalendarDate => {
  const dayNumber = g2d(gregorianYear, month, day);
  const year = gregorianYear - 621;
  const { marchDay, sinceLeap } = newYear(year);
  const sinceNewYear = dayNumber - g2d(gregorianYear, 3, marchDay);
  if (sinceNewYear >= 186) return autumnOn(year, sinceNewYear - 186);
  if (sinceNewYear >= 0) {
    return { year, month: 1 + div(sinceNewYear, 31), day: mod(sinceNewYear, 31) + 1 };
  }
  return autumnOn(year - 1, sinceNewYear + 179 + (sinceLeap === 1 ? 1 : 0));
};

// The first six months have 31 days each, the others 30.
const autumnOn = (year: number, sinceMehr: number): CalendarDate => ({
  year,
  month: 7 + div(sinceMehr, 30),
  day: mod(sinceMehr, 30) + 1,
});

// Years at which the rhythm of leap years changes.
const BREAKS = [
  -61, 9, 38, 199, 426, 686, 756, 818, 1111, 1181, 1210, 1635, 2060, 2097, 2192, 2262, 2324, 2394,
  2456, 3178,
] as const;

/** The day of March on which a Jalali year begins, and how many years ago the last leap year was. */
const newYear = (year: number): { marchDay: number; sinceLeap: number } => {
  if (!(year >= BREAKS[0] && year < BREAKS[BREAKS.length - 1]!)) {
    throw new RangeError(`Jalali year out of range: ${year}`);
  }
  let leapDays = -14;
  let start: number = BREAKS[0];
  let length = 0;
  for (const next of BREAKS.slice(1)) {
    length = next - start;
    if (year < next) break;
    leapDays += div(length, 33) * 8 + div(mod(length, 33), 4);
    start = next;
  }
  const into = year - start;
  leapDays += div(into, 33) * 8 + div(mod(into, 33) + 3, 4);
  if (mod(length, 33) === 4 && length - into === 4) leapDays += 1;

  const gregorian = year + 621;
  const gregorianLeapDays = div(gregorian, 4) - div((div(gregorian, 100) + 1) * 3, 4) - 150;

  const place = length - into < 6 ? into - length + div(length + 4, 33) * 33 : into;
  const sinceLeap = mod(mod(place + 1, 33) - 1, 4);
  return {
    marchDay: 20 + leapDays - gregorianLeapDays,
    sinceLeap: sinceLeap === -1 ? 4 : sinceLeap,
  };
};

// Both truncate toward zero, as the published rules of this calendar expect.
const div = (a: number, b: number): number => Math.trunc(a / b);
const mod = (a: number, b: number): number => a - div(a, b) * b;
