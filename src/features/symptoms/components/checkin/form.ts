import type { DigitStyle, Translator } from '@/i18n';
import { type ClockText, type DayKey, instantOfForm, localDateParts } from '@/platform/time';
import { customName, symptomName } from '../../format';
import type { SymptomIconName } from '../../glyphs';
import {
  type Checkin,
  type CheckinInput,
  CUSTOM_SCORES_MAX,
  type CustomSymptom,
  type Mood,
  parseScores,
} from '../../records';
import { SYMPTOM_KEYS, type SymptomKey } from '../../scores';

export type FormTime = {
  date: DayKey;
  time: ClockText;
  /** The instant from which the two were set. The pickers know no seconds. */
  exact: string;
};

export type CheckinForm = FormTime & {
  mood: Mood | null;
  /** By the id of a choice. */
  ratings: Readonly<Record<string, number>>;
  /** Choices that were opened or rated during this visit. */
  opened: readonly string[];
  /** Of these, whose rating was cleared. */
  cleared: readonly string[];
  /** The choice whose missing rating the saving button has last asked for. */
  asked: string | null;
  showsAll: boolean;
  notes: string;
};

export type SymptomChoice = {
  id: string;
  icon: SymptomIconName;
  label: string;
  value: number | null;
  /** Its slider shows. */
  picked: boolean;
  disabled?: boolean;
};

/** What decides, beside the form, which symptoms it offers. */
export type ChoiceFacts = {
  edited: Checkin | null;
  /** Ever rated above 0. */
  felt: readonly SymptomKey[];
  customs: readonly CustomSymptom[];
  injects: boolean;
};

export const formTime = (exact: string): FormTime => ({
  ...localDateParts(new Date(exact)),
  exact,
});

export const openForm = (edited: Checkin | null, now: Date): CheckinForm => ({
  ...formTime(edited?.loggedAt ?? now.toISOString()),
  mood: edited?.mood ?? null,
  ratings: {
    ...edited?.scores,
    ...Object.fromEntries(
      edited?.customScores.map(({ symptomId, score }) => [OWN + symptomId, score]) ?? [],
    ),
  },
  opened: [],
  cleared: [],
  asked: null,
  showsAll: false,
  notes: edited?.notes ?? '',
});

/** Closing a choice drops its rating. */
export const toggleChoice = (form: CheckinForm, id: string): CheckinForm => {
  const without = (ids: readonly string[]) => ids.filter((other) => other !== id);
  return isPicked(form, id)
    ? { ...rateChoice(form, id, null), opened: without(form.opened) }
    : { ...form, opened: [...form.opened, id], cleared: without(form.cleared) };
};

export const rateChoice = (form: CheckinForm, id: string, score: number | null): CheckinForm => {
  const { [id]: _, ...others } = form.ratings;
  return {
    ...form,
    ratings: score === null ? others : { ...form.ratings, [id]: score },
    opened: form.opened.includes(id) ? form.opened : [...form.opened, id],
  };
};

/** Whoever takes a rating away has answered. */
export const clearChoice = (form: CheckinForm, id: string): CheckinForm => ({
  ...rateChoice(form, id, null),
  cleared: [...form.cleared, id],
});

/** The first open choice without an answer. An own symptom that was switched off meanwhile is not open. */
export const findUnrated = (form: CheckinForm, facts: OwnFacts): string | undefined => {
  const own = offeredOwnIds(form, facts).map((id) => OWN + id);
  return form.opened.find(
    (id) =>
      !(id in form.ratings) &&
      !form.cleared.includes(id) &&
      (!id.startsWith(OWN) || own.includes(id)),
  );
};

export const inputOf = (form: CheckinForm): CheckinInput => {
  const { date, time, exact, mood, ratings, notes } = form;
  return {
    loggedAt: instantOfForm(exact, date, time),
    mood,
    scores: parseScores(ratings),
    customScores: ownScores(form),
    notes,
  };
};

/** The cards of the picker, and how many standard symptoms wait behind "more". */
export const listChoices = (
  form: CheckinForm,
  facts: ChoiceFacts,
  t: Translator,
  _digits: DigitStyle,
) => {
  const offered = SYMPTOM_KEYS.filter(
    (key) => facts.injects || !OF_INJECTIONS.includes(key) || isPicked(form, key),
  );
  const usual = facts.felt.length > 0 ? facts.felt : offered.slice(0, SHOWN_AT_FIRST);
  const shown = offered.filter(
    (key) => form.showsAll || usual.includes(key) || isPicked(form, key),
  );
  const isFull = ownScores(form).length >= CUSTOM_SCORES_MAX;
  const stateOf = (id: string) => ({
    id,
    value: form.ratings[id] ?? null,
    picked: isPicked(form, id),
  });
  const choices: SymptomChoice[] = [
    ...shown.map((key) => ({ ...stateOf(key), icon: key, label: symptomName(key, t) })),
    ...offeredOwnIds(form, facts).map((id) => ({
      ...stateOf(OWN + id),
      icon: 'custom' as const,
      label: customName(id, facts.customs, t),
      disabled: isFull && !(OWN + id in form.ratings),
    })),
  ];
  return { choices, hidden: offered.length - shown.length, isFull };
};

/** Begins the choice id of an own symptom. */
const OWN = 'custom-';

const SHOWN_AT_FIRST = 6;

const OF_INJECTIONS: readonly SymptomKey[] = ['shot_anxiety', 'injection_site_reaction'];

type OwnFacts = Pick<ChoiceFacts, 'edited' | 'customs'>;

const isPicked = ({ opened, ratings }: CheckinForm, id: string): boolean =>
  opened.includes(id) || id in ratings;

const ownScores = ({ ratings }: CheckinForm) =>
  Object.entries(ratings)
    .filter(([id]) => id.startsWith(OWN))
    .map(([id, score]) => ({ symptomId: id.slice(OWN.length), score }));

/** No rating is saved unseen: one of a symptom that is archived or unknown here has its card too. */
const offeredOwnIds = (form: CheckinForm, { edited, customs }: OwnFacts): string[] => {
  const rated = [...(edited?.customScores ?? []), ...ownScores(form)].map(
    ({ symptomId }) => symptomId,
  );
  const known = customs.filter(({ id, archived }) => !archived || rated.includes(id));
  return [...new Set([...known.map(({ id }) => id), ...rated])];
};
