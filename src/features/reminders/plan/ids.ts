// The same reminder has the same id at every re-plan and on every device.

export const DOSE_REMINDER_ID_PREFIX = 'dose-';
export const MEAL_REMINDER_ID_PREFIX = 'mealreminder-';
export const NUDGE_REMINDER_ID_PREFIX = 'nudge-';
export const RULE_REMINDER_ID_PREFIX = 'rulereminder-';

export const reminderId = (medicationId: string, ms: number): string =>
  DOSE_REMINDER_ID_PREFIX + stableHash(`${medicationId}|${ms}`);

/** `ms` is the instant of the dose, not of the follow-up. */
export const followUpId = (medicationId: string, ms: number): string =>
  DOSE_REMINDER_ID_PREFIX + stableHash(`${medicationId}|${ms}|follow-up`);

export const mealReminderId = (meal: string, ms: number): string =>
  MEAL_REMINDER_ID_PREFIX + stableHash(`${meal}|${ms}`);

export const nudgeGroupPrefix = (group: string): string => `${NUDGE_REMINDER_ID_PREFIX}${group}-`;

export const nudgeReminderId = (group: string, ms: number): string =>
  nudgeGroupPrefix(group) + stableHash(`${group}|${ms}`);

export const ruleReminderId = (ruleId: string, ms: number): string =>
  RULE_REMINDER_ID_PREFIX + stableHash(`${ruleId}|${ms}`);

/** Follow-ups are among them. */
export const isDoseReminderId = (id: string): boolean => id.startsWith(DOSE_REMINDER_ID_PREFIX);
export const isMealReminderId = (id: string): boolean => id.startsWith(MEAL_REMINDER_ID_PREFIX);
export const isNudgeReminderId = (id: string): boolean => id.startsWith(NUDGE_REMINDER_ID_PREFIX);
export const isRuleReminderId = (id: string): boolean => id.startsWith(RULE_REMINDER_ID_PREFIX);

export const isManagedReminderId = (id: string): boolean =>
  isDoseReminderId(id) || isMealReminderId(id) || isNudgeReminderId(id) || isRuleReminderId(id);

/** Changes with everything that decides how a notification is shown. */
export const fingerprint = (values: readonly (string | number | boolean)[]): string =>
  stableHash(values.join('\u001F'));

/** Two passes of 32-bit FNV-1a over the UTF-16 code units, as 16 hexadecimal digits. */
export const stableHash = (text: string): string => fnv(text, 0x811c9dc5) + fnv(text, 0x050c5d1f);

const fnv = (text: string, basis: number): string => {
  let state = basis;
  for (let index = 0; index < text.length; index += 1) {
    state = Math.imul(state ^ text.charCodeAt(index), 16_777_619);
  }
  return (state >>> 0).toString(16).padStart(8, '0');
};
