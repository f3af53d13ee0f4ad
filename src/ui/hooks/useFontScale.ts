import { useSyncExternalStore } from 'react';
import { deviceAppearance } from '@/platform/appearance';

/** How much larger the person has set the device's text: 1 at the ordinary size. */
export const useFontScale = (): number =>
  useSyncExternalStore(deviceAppearance.onFontScaleChange, deviceAppearance.fontScale);
