/** Off, the garden opens on the flat stage, as on a device without 3D. */
export const gardenEngine = { use3d: true };

/** Longest wait for the 3D page before the flat stage takes its place. */
export const READY_TIMEOUT_MS = 8000;
