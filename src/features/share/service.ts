import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';
import { getLocal, setLocal } from '@/data/local-keys';
import type { ShareDevice, ShareOutcome } from '@/platform/share';

export type ShareToggles = { showStreak: boolean; showBadge: boolean };

/** The one way to the system's share sheet. A dismissed sheet is no failure. */
export type ShareService = {
  readonly available: boolean;
  shareImage: (pngBase64: string, title: string) => Promise<ShareOutcome>;
  shareText: (message: string, title: string) => Promise<ShareOutcome>;
  toggles: () => ShareToggles;
  setToggles: (toggles: ShareToggles) => void;
  /** Removes the files of earlier shares. Never fails. */
  sweep: () => Promise<void>;
};

type Options = { device?: ShareDevice | null; newId: IdGenerator; db: Database };

export const createShareService = ({ device, newId, db }: Options): ShareService => {
  const requireDevice = (): ShareDevice => {
    if (!device) throw new Error('share: no share device');
    return device;
  };
  return {
    available: Boolean(device),
    shareImage: async (pngBase64, title) => {
      const sharer = requireDevice();
      const path = `${sharer.cacheDir()}/${FILE_PREFIX}${newId()}.png`;
      let outcome: ShareOutcome | null = null;
      try {
        await sharer.writeFile(path, pngBase64);
        outcome = await sharer.shareFile(`file://${path}`, 'image/png', title);
        return outcome;
      } finally {
        // The receiving application may still be reading a file that was shared.
        if (outcome !== 'shared') await sharer.deleteFile(path).catch(() => {});
      }
    },
    shareText: async (message, title) => requireDevice().shareText(message, title),
    toggles: () => readShareToggles(db),
    setToggles: (toggles) => writeShareToggles(db, toggles),
    sweep: async () => {
      if (device) await deleteCards(device).catch(() => {});
    },
  };
};

const FILE_PREFIX = 'share-card-';
const STREAK_KEY = 'share.show_streak';
const BADGE_KEY = 'share.show_badge';

const deleteCards = async (device: ShareDevice) => {
  const folder = device.cacheDir();
  const cards = (await device.listFiles(folder)).filter((name) => name.startsWith(FILE_PREFIX));
  await Promise.all(cards.map((name) => device.deleteFile(`${folder}/${name}`)));
};

const readShareToggles = (db: Database): ShareToggles => ({
  showStreak: getLocal(db, STREAK_KEY) === '1',
  showBadge: getLocal(db, BADGE_KEY) === '1',
});

const writeShareToggles = (db: Database, { showStreak, showBadge }: ShareToggles): void =>
  db.transaction(() => {
    setLocal(db, STREAK_KEY, showStreak ? '1' : '0');
    setLocal(db, BADGE_KEY, showBadge ? '1' : '0');
  });
