/** For work that only adds to the application: its failure is logged, and never reaches the person. */
export const orElse = <Result>(fallback: Result, work: () => Result): Result => {
  try {
    return work();
  } catch (error) {
    console.error('A failure was worked around', error);
    return fallback;
  }
};

/** For a calculation within such work: one that failed is a failure, and no empty answer. */
export const resultOf = <Value>(
  result: { ok: true; value: Value } | { ok: false; error: object },
): Value => {
  if (result.ok) return result.value;
  throw new Error(`No result: ${JSON.stringify(result.error)}`);
};
