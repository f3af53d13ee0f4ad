/** Off, the injection-site screen opens on the flat picture, as on a device without 3D. */
export const siteEngine = { use3d: true };

/** Longest wait for the 3D page before the flat picture takes its place. */
export const SITE_READY_TIMEOUT_MS = 8000;
