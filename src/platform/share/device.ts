import { bytesOf, saveFile } from './save-file';

export type ShareOutcome = 'shared' | 'dismissed';

/** The system's share sheet, and a folder for the files on their way to it. */
export type ShareDevice = {
  /** Without a slash at its end. */
  cacheDir: () => string;
  writeFile: (path: string, base64: string) => Promise<void>;
  /** A file that is missing is no failure. */
  deleteFile: (path: string) => Promise<void>;
  /** Names, not paths. */
  listFiles: (directory: string) => Promise<string[]>;
  shareFile: (url: string, mimeType: string, title: string) => Promise<ShareOutcome>;
  shareText: (message: string, title: string) => Promise<ShareOutcome>;
};

type Sharer = Partial<Pick<Navigator, 'share' | 'canShare'>>;

/** Null where the browser cannot hand anything to another application. */
export const createNativeShareDevice = (
  sharer: Sharer | undefined = globalThis.navigator,
): ShareDevice | null => {
  if (!sharer?.share) return null;
  // A file is only needed until the sheet has taken it, so the page's memory is folder enough.
  const files = new Map<string, Uint8Array<ArrayBuffer>>();

  const share = async (data: ShareData): Promise<ShareOutcome> => {
    try {
      await sharer.share?.(data);
      return 'shared';
    } catch (error) {
      if (error instanceof Error && error.name === 'AbortError') return 'dismissed';
      throw error;
    }
  };

  return {
    cacheDir: () => CACHE_DIR,
    writeFile: async (path, base64) => {
      files.set(path, bytesOf(base64));
    },
    deleteFile: async (path) => {
      files.delete(path);
    },
    listFiles: async (directory) =>
      [...files.keys()]
        .filter((path) => path.startsWith(`${directory}/`))
        .map((path) => path.slice(directory.length + 1)),
    shareFile: async (url, type, title) => {
      const path = url.replace(/^file:\/\//, '');
      const bytes = files.get(path);
      if (!bytes) throw new Error(`No such file: ${path}`);
      const name = path.slice(path.lastIndexOf('/') + 1);
      const file = new File([bytes], name, { type });
      if (sharer.canShare?.({ files: [file] })) return share({ title, files: [file] });
      // Some browsers have a sheet for texts alone, which would get the title and no picture.
      saveFile(name, file);
      return 'shared';
    },
    shareText: (text, title) => share({ title, text }),
  };
};

const CACHE_DIR = '/cache';
