/** Remembers the last `most` things that were made, by name. */
export function keeper<T>(most: number): (name: string, make: () => T) => T {
  const kept = new Map<string, T>();
  return (name, make) => {
    const known = kept.get(name);
    if (known) return known;
    const made = make();
    kept.set(name, made);
    if (kept.size > most) kept.delete(kept.keys().next().value!);
    return made;
  };
}
