/** By the first figure that differs, the lower first. */
export const byFigures = <Item>(
  items: readonly Item[],
  figuresOf: (item: Item) => readonly number[],
): Item[] =>
  items
    .map((item) => ({ item, figures: figuresOf(item) }))
    .sort((a, b) => {
      const at = a.figures.findIndex((figure, index) => figure !== b.figures[index]);
      return (a.figures[at] ?? 0) - (b.figures[at] ?? 0);
    })
    .map(({ item }) => item);
