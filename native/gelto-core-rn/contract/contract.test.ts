import { beforeAll, expect, test } from 'vitest';
import { installCore } from '../../gelto-core/install';
import { memoryOf } from '../memory';
import type { Memory } from './codec';
import { lift, lower } from './crossing';
import type { CoreBuffer } from './entries';
import { CoreErrorDetail } from './error';
import { type Fields, type Kind, list, optional, text, u32 } from './kinds';
import * as records from './records';

let memory: Memory;

beforeAll(() => {
  installCore();
  memory = memoryOf(globalThis.NativeGeltoCoreFfi!);
});

const roundTrip = <T>(kind: Kind<T>, value: T): T => lift(kind, lower(kind, value, memory), memory);

test('every record and enum survives the boundary with random values', () => {
  const random = seededRandom(20261226);
  const kinds: Kind[] = [...Object.values(records), CoreErrorDetail];
  expect(kinds.filter(({ is }) => is === 'record')).toHaveLength(37);
  for (const kind of kinds) {
    for (let i = 0; i < 100; i++) {
      const value = randomValue(kind, random);
      expect(roundTrip(kind, value)).toEqual(value);
    }
  }
  for (const { variants, ...kind } of kinds.filter((kind) => kind.is === 'enum')) {
    for (const variant of variants) expect(roundTrip({ variants, ...kind }, variant)).toBe(variant);
  }
});

test('a value takes no more bytes than its parts', () => {
  const size = <T>(kind: Kind<T>, value: T) => (lower(kind, value, memory) as CoreBuffer).length;
  expect(size(records.Recurrence, { variant: 'Daily' })).toBe(4);
  expect(size(CoreErrorDetail, { variant: 'NoOccurrence' })).toBe(4);
  expect(size(list(text), [])).toBe(4);
  expect(size(list(text), [''])).toBe(8);
  expect(size(optional(text), undefined)).toBe(1);
  expect(size(list(text), ['🐈 گربه'])).toBe(8 + 4 + 1 + 8);
});

test.each<[string, Kind, unknown]>([
  ['a missing field', records.PkDose, { at: 'now' }],
  ['a number in place of a text', records.PkDose, { at: 1, amount: 1 }],
  ['null in place of absence', records.LogRef, { id: '', status: 'Taken', takenAt: null }],
  ['a fraction in place of a count', u32, 1.5],
  ['a single value in place of a list', list(text), 'mon'],
  ['a variant of no enum', records.Sex, 'constructor'],
  ['a variant without its number', records.Recurrence, { variant: 'Yearly' }],
])('refuses to write %s', (_, kind, value) => {
  expect(() => lower(kind, value, memory)).toThrow();
});

test.each<[string, Kind, number[]]>([
  ['the variant 0', records.Sex, [0, 0, 0, 0]],
  ['a variant past the last', records.Sex, [3, 0, 0, 0]],
  ['a variant past the last, with fields', records.Recurrence, [5, 0, 0, 0]],
  ['a text that ends outside', list(text), [1, 0, 0, 0, 9, 0, 0, 0, 65]],
  ['more than the value', records.Sex, [1, 0, 0, 0, 0]],
])('refuses to read %s', (_, kind, bytes) => {
  expect(() => lift(kind, new Uint8Array(bytes), memory)).toThrow();
});

type Random = () => number;

function randomValue(kind: Kind, random: Random): unknown {
  const below = (count: number) => Math.floor(random() * count);
  switch (kind.is) {
    case 'real':
      return [0, -1.5, random() * 1e9, Number.MIN_VALUE, Number.POSITIVE_INFINITY][below(5)];
    case 'u32':
      return [0, 1, below(2 ** 32), 2 ** 32 - 1][below(4)];
    case 'boolean':
      return random() < 0.5;
    case 'text':
      return Array.from(
        { length: below(6) },
        () => ['a', 'ß', 'ی', '漢', '🐈', '\ufeff'][below(6)],
      ).join('');
    case 'optional':
      return random() < 0.5 ? undefined : randomValue(kind.of, random);
    case 'list':
      return Array.from({ length: below(4) }, () => randomValue(kind.of, random));
    case 'record':
      return randomFields(kind.fields, random);
    case 'enum':
      return kind.variants[below(kind.variants.length)];
    case 'union': {
      const [variant, fields] = Object.entries(kind.variants)[
        below(Object.keys(kind.variants).length)
      ]!;
      return { variant, ...randomFields(fields, random) };
    }
  }
}

function randomFields(fields: Fields, random: Random): object {
  return Object.fromEntries(
    Object.entries(fields).map(([name, kind]) => [name, randomValue(kind, random)]),
  );
}

function seededRandom(seed: number): Random {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}
