import { createStore, type StoreApi } from 'zustand/vanilla';

/** A state record with `getState`, `setState` (merge or replace) and `subscribe`. */
export type ObservableStore<State> = StoreApi<State>;

export const createObservableStore = <State>(initial: State): ObservableStore<State> =>
  createStore<State>(() => initial);
