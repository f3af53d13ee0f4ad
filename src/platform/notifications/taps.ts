/** A press on a notification. `id` is null for a message of the server, `action` for its body. */
export type Tap = { id: string | null; action: string | null; link: string };

/** Held by the one window that has the data; so the worker knows that there is one. */
export const WINDOW_LOCK = 'notifications.window';

/** Makes this the window to which taps go, until the answer is called. */
export const receiveTaps = (): (() => void) => {
  const workers = navigator.serviceWorker as ServiceWorkerContainer | undefined;
  const receive = ({ data, ports }: MessageEvent<{ tap?: Tap }>) => {
    if (!data?.tap) return;
    ports[0]?.postMessage('here');
    emitTap(data.tap);
  };
  workers?.addEventListener('message', receive);
  workers?.startMessages();
  let letGo = () => {};
  const ended = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  // Taken by force: the window that had the data before may be frozen.
  navigator.locks?.request(WINDOW_LOCK, { steal: true }, () => ended).catch(() => {});
  return () => {
    workers?.removeEventListener('message', receive);
    letGo();
  };
};

export type TapKind = 'reminder' | 'message';

/** A tap that came before the first listener of its kind is held for it. */
export const onTap = (kind: TapKind, listener: (tap: Tap) => void): (() => void) => {
  const { listeners, held } = receivers[kind];
  listeners.add(listener);
  for (const tap of held.splice(0)) listener(tap);
  return () => listeners.delete(listener);
};

export const emitTap = (tap: Tap): void => {
  const { listeners, held } = receivers[tap.id === null ? 'message' : 'reminder'];
  if (listeners.size === 0) held.push(tap);
  for (const listener of [...listeners]) listener(tap);
};

const receivers: Record<TapKind, { listeners: Set<(tap: Tap) => void>; held: Tap[] }> = {
  reminder: { listeners: new Set(), held: [] },
  message: { listeners: new Set(), held: [] },
};
