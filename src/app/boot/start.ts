import { bootDatabase } from '@/data/database';
import { directionOf, loadLanguage } from '@/i18n';
import { layOutPage } from '@/platform/locale';
import { openStorage, type Storage, type StorageAnswer } from '@/platform/storage';
import { loadFonts } from '@/ui/fonts';
import type { App } from '../App';
import type { AppServices } from '../composition/create-services';
import { DATABASE_NAME } from '../database-name';

/** How far the start has come: what the entry shows is one of these. */
export type StartState =
  | { kind: 'starting' }
  | { kind: 'busy' }
  | { kind: 'failed'; error: unknown }
  | { kind: 'ready'; App: typeof App; services: AppServices; storage: Storage };

/**
 * Opens the data and builds the services over it. `early` is the storage that the page began to open
 * before this code had even been loaded.
 */
export const startApplication = async (
  takeOver: boolean,
  early?: Promise<StorageAnswer>,
): Promise<StartState> => {
  let storage: Storage | null = null;
  try {
    const answer = await (early ?? openStorage(DATABASE_NAME, takeOver));
    if (answer.kind === 'busy') return { kind: 'busy' };
    storage = answer.storage;
    await bootDatabase(storage);
    // A library that does not fit this build refuses to load and names itself.
    const { App, createDefaultServices, loadFirstScreen } = await import('../application');
    const services = createDefaultServices();
    const { language } = services.preferences.store.getState().effective;
    // A table that cannot be loaded leaves English, which is no reason to withhold the data.
    await Promise.all([
      loadLanguage(language).catch(() => {}),
      loadFonts(language),
      loadFirstScreen(services.shellStore.getState().onboarded),
    ]);
    layOutPage(directionOf(language));
    return { kind: 'ready', App, services, storage };
  } catch (error) {
    // Another try opens the files anew, which it could not while this one holds them.
    await storage?.close();
    return { kind: 'failed', error };
  }
};
