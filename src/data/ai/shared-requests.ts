/** Whoever asks for what is being asked for already gets the same promise. */
export const createSharedRequests = <Answer>() => {
  const running = new Map<string, Promise<Answer>>();
  return {
    share: (key: string, request: () => Promise<Answer>): Promise<Answer> => {
      const shared: Promise<Answer> =
        running.get(key) ??
        request().finally(() => {
          if (running.get(key) === shared) running.delete(key);
        });
      running.set(key, shared);
      return shared;
    },
    /** The next to ask starts a request of their own. */
    forget: (): void => running.clear(),
  };
};
