import { expect, it } from 'vitest';
import { COUNTRIES, countryOf, flagOf, searchCountries } from './countries';

const find = (query: string, language: 'en' | 'fa' = 'en') =>
  searchCountries(query, language).map(({ iso }) => iso);

it.each([
  ['98', ['IR']],
  ['+98', ['IR']],
  ['۰۰۹۸', ['IR']],
  ['٩٨', ['IR']],
  ['44', ['GG', 'IM', 'JE', 'GB']],
  ['+', []],
  ['00', []],
  ['0', []],
  ['aland', ['AX', 'NZ']],
  ['turkiye', ['TR']],
  ['sao tome', ['ST']],
  ['cote', ['CI']],
  ['كيپ ورد', ['CV']],
  ['cayman', ['KY']],
  ['کیمن', []],
  ['xk', ['XK']],
])('finds for %s: %j', (query, found) => {
  expect(find(query)).toEqual(found);
});

it('lists everything sorted by name until something is typed', () => {
  expect(find(' \u200c ')).toHaveLength(245);
  expect(find('').slice(0, 2)).toEqual(['AF', 'AX']);
  expect(find('', 'fa').at(0)).toBe('AR');
  expect(find('1')).toHaveLength(25);
  expect(find('ir')).toEqual(expect.arrayContaining(['IR', 'IE', 'AE']));
});

it('stands in for an unknown country with the default one', () => {
  expect(countryOf('gb').en).toBe('United Kingdom');
  expect([countryOf('ZZ').iso, countryOf(null).iso]).toEqual(['IR', 'IR']);
  expect(flagOf('ir')).toBe('🇮🇷');
  expect(COUNTRIES.every(({ dial, en, fa }) => /^\d{1,3}$/.test(dial) && en && fa)).toBe(true);
});
