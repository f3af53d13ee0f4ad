import { bootDatabase, loadSqlite } from '@/data/database';
import { detectDefaultLanguage, directionOf, type Language, loadLanguage } from '@/i18n';
import { layOutPage } from '@/platform/locale';
import { openStorage, type Storage, type StorageAnswer } from '@/platform/storage';
import { loadFonts } from '@/ui/fonts';
import type { App } from '../App';
import type { AppServices } from '../composition/create-services';
import type { Ports } from '../composition/default-services';
import { DATABASE_NAME } from '../database-name';

/** How a start ended. */
export type StartState =
  | { kind: 'ready'; App: typeof App; services: AppServices; storage: Storage }
  /** Another window has the data; "unsaved" if it cannot hand it over yet. */
  | { kind: 'busy' | 'unsaved' }
  /** Code that did not arrive, or data that cannot be opened. */
  | { kind: 'unloaded' | 'failed'; error: unknown };

/**
 * Opens the data and builds the services over it. The page began to open its storage before this code
 * had even been loaded, and hands it in.
 */
export const startApplication = async (
  ports: Ports,
  takeOver: boolean,
  opening: Promise<StorageAnswer> = openStorage(DATABASE_NAME, takeOver),
): Promise<StartState> => {
  let fault: 'unloaded' | 'failed' = 'unloaded';
  try {
    // A library that does not fit this build refuses to load and names itself.
    const loading = import('../application');
    Promise.all([loading, opening]).then(
      ([code, answer]) => {
        // What a new phone shows first is known before its database is made.
        if (answer.kind === 'open' && isEmpty(answer.storage))
          void loadFirstLook(code, detectDefaultLanguage(), false);
      },
      () => {},
    );
    const [application] = await Promise.all([loading, loadSqlite()]);
    fault = 'failed';
    const answer = await opening;
    if (answer.kind !== 'open') return answer;
    await bootDatabase(answer.storage);
    const services = application.createDefaultServices({ storage: answer.storage, ...ports });
    const { language } = services.preferences.store.getState().effective;
    await loadFirstLook(application, language, services.shellStore.getState().onboarded);
    layOutPage(directionOf(language));
    return { kind: 'ready', App: application.App, services, storage: answer.storage };
  } catch (error) {
    // Another try opens the files anew, which it could not while this one holds them.
    const answer = await opening.catch(() => null);
    if (answer?.kind === 'open') await answer.storage.close();
    return { kind: fault, error };
  }
};

const isEmpty = ({ files }: Storage): boolean => !files.get(DATABASE_NAME)?.byteLength;

const loadFirstLook = (
  { loadFirstScreen }: typeof import('../application'),
  language: Language,
  onboarded: boolean,
) =>
  Promise.all([
    // A table that cannot be loaded leaves English, which is no reason to withhold the data.
    loadLanguage(language).catch(() => {}),
    loadFonts(language),
    loadFirstScreen(onboarded),
  ]);
