/** For work that only adds to the application: its failure must not reach the person. */
export const orElse = <Result>(fallback: Result, work: () => Result): Result => {
  try {
    return work();
  } catch {
    return fallback;
  }
};
