import { readDeviceKind } from '@/platform/device-kind';

/**
 * An iPhone can leave the page moved up once its keyboard has gone. The page itself never scrolls, only what
 * stands in it, so it is put back.
 */
export const keepPageInPlace = (): (() => void) => {
  if (readDeviceKind() !== 'ios') return () => {};
  const putBack = () => {
    const isTyping = document.activeElement?.matches('input, textarea');
    const isZoomed = (visualViewport?.scale ?? 1) > ZOOMED_FROM;
    if (!isTyping && !isZoomed) scrollTo(0, 0);
  };
  // Not at once: the tap that took the focus is still on its way to what it has hit.
  const wait = () => void setTimeout(putBack, KEYBOARD_GONE_MS);
  document.addEventListener('focusout', wait);
  // A field that went with its screen says nothing, only what has the focus next.
  document.addEventListener('focusin', wait);
  return () => {
    document.removeEventListener('focusout', wait);
    document.removeEventListener('focusin', wait);
  };
};

const KEYBOARD_GONE_MS = 300;
/** Fingers that only rest on the screen already change the scale a little. */
const ZOOMED_FROM = 1.01;
