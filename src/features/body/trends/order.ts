/** A sorted copy. Those of one instant keep their order. */
export const oldestFirst = <Item extends { measuredAt: string }>(items: readonly Item[]): Item[] =>
  items
    .map((item) => ({ item, at: Date.parse(item.measuredAt) }))
    .sort((a, b) => a.at - b.at)
    .map(({ item }) => item);
