import { FAMILIES } from './families';

/** In the order of their counts, so that what is near stands first. */
export const badgeCatalog = {
  version: 1,
  records: FAMILIES.flatMap(({ word, criterion, shape, icon, badges }) =>
    badges.map(({ n, tone, en, fa }) => ({
      id: `${word}-${n}`,
      released: true,
      criterion: { ...criterion, n },
      names: { en: en[0], fa: fa[0] },
      descriptions: { en: en[1], fa: fa[1] },
      art: { shape, icon, tone },
      unlocks: [],
    })),
  ).sort((a, b) => a.criterion.n - b.criterion.n),
};
