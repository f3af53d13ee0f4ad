import type { NotificationService } from '@/platform/notifications';
import { onTap } from '@/platform/notifications/taps';

/** A message that opens a closed application does so by the page's address, and does not come here. */
export type PushDevice = {
  /** Null while this phone cannot be sent anything. */
  getToken: () => string | null;
  onToken: (listener: () => void) => () => void;
  onOpened: (listener: (link: string) => void) => () => void;
};

/** The token is the subscription that the wake-ups use. */
export const createNativePushDevice = ({ delivery }: NotificationService): PushDevice => ({
  getToken: () => delivery.getState().token,
  onToken: (listener) =>
    delivery.subscribe(({ token }, before) => token !== before.token && listener()),
  onOpened: (listener) => onTap('message', ({ link }) => listener(link)),
});
