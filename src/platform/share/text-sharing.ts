import type { ShareDevice, ShareOutcome } from './device';

export type TextSharing = {
  readonly available: boolean;
  shareText: (message: string, title: string) => Promise<ShareOutcome>;
};

export const createTextSharing = (device: ShareDevice | null): TextSharing => ({
  available: device !== null,
  shareText: async (message, title) => {
    if (!device) throw new Error('share: no share device');
    return device.shareText(message, title);
  },
});
