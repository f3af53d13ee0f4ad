import { type Checkin, type CheckinInput, parseScores, validateCheckin } from '../../records';

/**
 * What the person left as it was `opened` takes the value of `stored`, which a sync may have changed
 * since. Each rating counts by itself.
 */
export const keepUntouched = (
  input: CheckinInput,
  opened: Checkin,
  stored: Checkin,
): CheckinInput => {
  const own = mergeRatings(ownRatings(input), ownRatings(opened), ownRatings(stored));
  const merged = {
    loggedAt: pick(input.loggedAt, opened.loggedAt, stored.loggedAt),
    mood: pick(input.mood, opened.mood, stored.mood),
    scores: parseScores(
      Object.fromEntries(mergeRatings(input.scores, opened.scores, stored.scores)),
    ),
    customScores: own.map(([symptomId, score]) => ({ symptomId, score })),
    notes: pick(input.notes, opened.notes ?? '', stored.notes ?? ''),
  };
  // Together the two changes can leave nothing, or too much: then what the person sees is saved.
  return validateCheckin(merged).length === 0 ? merged : input;
};

type Ratings = Readonly<Record<string, number | undefined>>;

const pick = <Value>(mine: Value, opened: Value, stored: Value): Value =>
  mine === opened ? stored : mine;

const ownRatings = ({ customScores }: Pick<CheckinInput, 'customScores'>): Ratings =>
  Object.fromEntries(customScores.map(({ symptomId, score }) => [symptomId, score]));

/** The stored ones first: in another order the same ratings would count as a change. */
const mergeRatings = (mine: Ratings, opened: Ratings, stored: Ratings) =>
  Object.keys({ ...stored, ...mine }).flatMap((id): [string, number][] => {
    const score = pick(mine[id], opened[id], stored[id]);
    return score === undefined ? [] : [[id, score]];
  });
