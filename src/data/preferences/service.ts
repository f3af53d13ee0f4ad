import type { WriteContext } from '@/data/sync';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import {
  type ExplicitPreferences,
  type PreferenceField,
  type Preferences,
  resolvePreferences,
} from './model';
import { loadExplicitPreferences, setPreference } from './records';

export type PreferencesState = { explicit: ExplicitPreferences; effective: Preferences };

export type PreferencesService = {
  store: ObservableStore<PreferencesState>;
  set: <Field extends PreferenceField>(field: Field, value: Preferences[Field]) => void;
  /** Reads again what sync has changed, without asking for another sync. */
  reload: () => void;
};

type Options = WriteContext & {
  defaultLanguage: Preferences['language'];
  onLocalChange: () => void;
};

export const createPreferencesService = ({
  defaultLanguage,
  onLocalChange,
  ...context
}: Options): PreferencesService => {
  const load = (): PreferencesState => {
    const explicit = loadExplicitPreferences(context.db);
    return { explicit, effective: resolvePreferences(explicit, defaultLanguage) };
  };
  const store = createObservableStore(load());
  const reload = () => store.setState(load(), true);
  return {
    store,
    reload,
    set: (field, value) => {
      if (!setPreference(context, field, value)) return;
      reload();
      onLocalChange();
    },
  };
};
