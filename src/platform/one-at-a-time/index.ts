/**
 * Runs `work` when asked, never twice at once: however often it is asked meanwhile, one more run
 * follows. The answer comes when the last has ended, and never fails.
 */
export const oneAtATime = (work: () => Promise<unknown>): (() => Promise<void>) => {
  let running: Promise<void> | null = null;
  let isAskedAgain = false;
  const run = async () => {
    do {
      isAskedAgain = false;
      await work().catch(() => {});
    } while (isAskedAgain);
    running = null;
  };
  return () => {
    isAskedAgain = true;
    running ??= run();
    return running;
  };
};
