import type { WireFields } from './oplog';
import { type RecordParser, sameValue } from './rows';
import { groupOf, type TableSpec } from './table-spec';

/** How what a form collects is stored and checked. */
export type DraftKind<Draft> = {
  readonly spec: TableSpec;
  readonly parse: RecordParser<Draft>;
  readonly fields: (draft: Draft) => WireFields;
  /** What is wrong with a draft; nothing when it may be stored. */
  readonly validate: (draft: Draft) => readonly string[];
};

/**
 * What a form saves. Another device may have changed the entry since the form was `opened`: what the
 * person left as it was then keeps the value of `stored`. Should the two changes not fit together,
 * what the person sees is saved.
 */
export const keepUntouched = <Draft>(
  { spec, parse, fields, validate }: DraftKind<Draft>,
  { edited, opened, stored }: Record<'edited' | 'opened' | 'stored', Draft>,
): Draft => {
  const [mine, before, now] = [fields(edited), fields(opened), fields(stored)] as const;
  if (sameValue(now, before)) return edited;
  const isTouched = (name: string) => !sameValue(mine[name], before[name]);
  // The stored ones first: in another order the same values would count as a change.
  const merged = Object.keys({ ...now, ...mine }).map((name) => [
    name,
    (groupOf(spec, name).some(isTouched) ? mine : now)[name],
  ]);
  // A draft has no id.
  const draft = parse('', Object.fromEntries(merged));
  return draft && validate(draft).length === 0 ? draft : edited;
};
