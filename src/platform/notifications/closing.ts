import { type Host, ICONS, type ShownNotification } from './host';

/** By then Android has drawn what was shown again. */
export const LEAVING_MS = 3000;

/**
 * Takes notifications off the screen. Chrome on Android closes only what it has shown since its own last
 * start, so there each is first shown once more in its place, without a sound.
 */
export const closeShown = async (
  host: Host,
  matches: (shown: ShownNotification) => boolean,
): Promise<void> => {
  const leavingSince = host.clock().getTime();
  for (const shown of await host.listShown()) {
    const { title, body, tag, data, timestamp, actions } = shown;
    // Shown once more just before it is closed, it would stay for good.
    const isLeaving = Math.abs(leavingSince - data?.leavingSince) < 2 * LEAVING_MS;
    if (isLeaving || !matches(shown)) continue;
    // Without a tag it would stand there twice.
    if (!host.closesOnlyRecent || !tag) {
      shown.close();
      continue;
    }
    const again = { ...ICONS, body, tag, timestamp, actions, silent: true };
    await host.show(title, { ...again, data: { ...data, leavingSince } }).catch(() => {});
    host.closeSoon(tag);
  }
};
