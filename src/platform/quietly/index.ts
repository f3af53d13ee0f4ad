/** For work whose failure nobody needs to hear of: the answer is then undefined. */
export const quietly = <Result>(work: () => Result): Result | undefined => {
  try {
    return work();
  } catch {
    return undefined;
  }
};
