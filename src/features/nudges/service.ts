import { onLocalDataCleared } from '@/data/account';
import type { Database } from '@/data/database';
import { readFirstName, writeFirstName } from '@/data/first-name';
import { orElse } from '@/data/or-else';
import type { Revised } from '@/data/writer';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { Clock } from '@/platform/time';
import { type DayReaders, readDayActivity } from './activity';
import { type DayActivity, type DayFacts, type Region, regionOf } from './plan/day';
import {
  type NudgeSettings,
  readNudgeSettings,
  readZoneSince,
  writeNudgeSettings,
} from './settings';

/** The one way to what Zizu's nudges know of a person's day. */
export type NudgeService = {
  readonly db: Database;
  /** The revision grows with every change of what the day's facts are read from. */
  store: ObservableStore<Revised & { settings: NudgeSettings }>;
  settings: () => NudgeSettings;
  /** Changes the given members and leaves the others. */
  update: (changes: Partial<NudgeSettings>) => void;
  firstName: () => string | null;
  /** Stores the cleaned name, or removes the stored one when nothing is left of it. */
  setFirstName: (name: string) => void;
  region: () => Region;
  /** When the phone came to this time zone, in milliseconds. */
  hereSince: () => number;
  activity: (now?: Date) => DayActivity;
  /** Settings, activity and region together, as the plans of the day take them. */
  facts: (now: Date) => DayFacts;
  /** After whatever can move a nudge. */
  onChanged: (listener: () => void) => () => void;
};

type Options = {
  db: Database;
  clock: Clock;
  timezone: () => string;
  readers: DayReaders;
  /** Every service whose entries `readDayActivity` reads. */
  diary: readonly { store: Pick<ObservableStore<Revised>, 'subscribe'> }[];
};

export const createNudgeService = (options: Options): NudgeService => {
  const { db, clock, timezone, readers, diary } = options;
  const store = createObservableStore({ revision: 0, settings: readNudgeSettings(db) });
  // Not the care actions: what is taken back, deleted or comes from another device is none.
  for (const service of diary) {
    service.store.subscribe((now, before) => {
      if (now.revision === before.revision) return;
      store.setState(({ revision }) => ({ revision: revision + 1 }));
    });
  }
  onLocalDataCleared(() => store.setState({ settings: readNudgeSettings(db) }));
  const settings = () => store.getState().settings;
  const hereSince = () => orElse(0, () => readZoneSince(db, timezone(), clock()));
  const activity = (now = clock()) => readDayActivity(db, now, readers, hereSince());
  const region = () => {
    try {
      return regionOf(timezone());
    } catch {
      return 'other';
    }
  };
  return {
    db,
    store,
    settings,
    update: (changes) => {
      const changed = { ...settings(), ...changes };
      writeNudgeSettings(db, changed);
      store.setState({ settings: changed });
    },
    firstName: () => readFirstName(db),
    setFirstName: (name) => writeFirstName(db, name),
    region,
    hereSince,
    activity,
    facts: (now) => ({
      settings: settings(),
      activity: activity(now),
      region: region(),
      now: now.getTime(),
    }),
    onChanged: (listener) => store.subscribe(() => listener()),
  };
};
