/**
 * What a page of this server may load and do. Each feature that needs more than the server's own
 * address names it here, so that one look tells everything that is open.
 */

/** Origins that the application asks directly: packaged products by their barcode. */
const CONNECT_ORIGINS: readonly string[] = ['https://world.openfoodfacts.org'];

const contentPolicy = (sceneScripts: readonly string[]): Record<string, readonly string[]> => ({
  'default-src': ["'self'"],
  // SQLite is WebAssembly, which the browser counts as compiled code.
  'script-src': ["'self'", "'wasm-unsafe-eval'", ...sceneScripts.map((hash) => `'${hash}'`)],
  'style-src': ["'self'"],
  'img-src': ["'self'", 'data:', 'blob:', 'https://images.openfoodfacts.org'],
  'connect-src': ["'self'", ...CONNECT_ORIGINS],
  'frame-src': ["'self'"],
  'frame-ancestors': ["'none'"],
  'base-uri': ["'none'"],
  'form-action': ["'self'"],
  'object-src': ["'none'"],
});

const PERMISSIONS: Record<string, 'self' | 'none'> = {
  camera: 'self',
  microphone: 'self',
  accelerometer: 'self',
  gyroscope: 'self',
  geolocation: 'none',
  payment: 'none',
  usb: 'none',
};

/** `sceneScripts`: the inline scripts of the 3D scene pages, as 'sha256-…' of their text. */
export const securityHeaders = (
  sceneScripts: readonly string[] = [],
): Readonly<Record<string, string>> => ({
  'Content-Security-Policy': Object.entries(contentPolicy(sceneScripts))
    .map(([directive, sources]) => `${directive} ${sources.join(' ')}`)
    .join('; '),
  'X-Content-Type-Options': 'nosniff',
  // The page's address can name a dose: no other site and no proxy's log learns it.
  'Referrer-Policy': 'no-referrer',
  'Permissions-Policy': Object.entries(PERMISSIONS)
    .map(([feature, who]) => `${feature}=(${who === 'self' ? 'self' : ''})`)
    .join(', '),
});
