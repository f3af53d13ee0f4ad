/** "web" is any device that is neither an Android one nor an iPhone or iPad. */
export type DeviceKind = 'android' | 'ios' | 'web';

export const readDeviceKind = (): DeviceKind => {
  const { userAgent, maxTouchPoints } = navigator;
  if (userAgent.includes('Android')) return 'android';
  // An iPad calls itself a Mac, and no Mac has a touch screen.
  const isTablet = userAgent.includes('Macintosh') && maxTouchPoints > 1;
  return isTablet || /iPhone|iPad/.test(userAgent) ? 'ios' : 'web';
};

/** Opened from the home screen of an iPhone or iPad. Browsers elsewhere do not know the word. */
export const isOnHomeScreen = (): boolean =>
  'standalone' in navigator && navigator.standalone === true;
