/**
 * Stands once this browser has kept files. On a full phone the folder may refuse to open, which looks
 * just like a private window. A private window has its own caches, and on a full phone their names can
 * still be read, unlike everything else that a page may store.
 */
export const KEPT_MARK = 'files-kept';

export const noteFilesKept = async (): Promise<void> => {
  try {
    await caches.open(KEPT_MARK);
  } catch {
    // There may be room for it at the next start.
  }
};

export const wereFilesKept = async (): Promise<boolean> => {
  try {
    return await caches.has(KEPT_MARK);
  } catch {
    return false;
  }
};
