import type { ObservableStore } from '@/platform/observable';
import { afterCommit } from './signal';
import type { WriteContext } from './sync';

/** Grows with every change of a service's data, from here or another device: read again. */
export type Revised = { revision: number };

/** What the container gives every service that writes for the server. */
export type ServiceOptions = WriteContext & { onLocalChange: () => void };

export type Writer = {
  /** Moves the revision and tells the followers. Sync stores call it after a pull. */
  changed: () => void;
  /**
   * Makes an operation of a service from a function of its store. When that has returned, the
   * followers are told and a sync is asked for; when it throws, nobody hears of it.
   */
  write: <Args extends unknown[], Result>(
    change: (context: WriteContext, ...args: Args) => Result,
  ) => (...args: Args) => Result;
  /** The same, but nobody hears of it when the answer is false or null: nothing was changed. */
  writeIfChanged: Writer['write'];
};

export const createWriter = <State extends Revised>(
  { db, newId, clock, onLocalChange }: ServiceOptions,
  store: ObservableStore<State>,
  onChanged: () => void = () => {},
): Writer => {
  const changed = () => {
    afterCommit(() => store.setState((state) => ({ ...state, revision: state.revision + 1 })));
    afterCommit(onChanged);
  };
  const writeAndTell =
    (isChange: (result: unknown) => boolean): Writer['write'] =>
    (change) =>
    (...args) => {
      const result = change({ db, newId, clock }, ...args);
      if (isChange(result)) {
        changed();
        afterCommit(onLocalChange);
      }
      return result;
    };
  return { changed, write: writeAndTell(() => true), writeIfChanged: writeAndTell(Boolean) };
};
