/**
 * Sizes of the body from a front and a side photo, which never leave the phone's memory.
 *
 * `geometry` measures a photo, `capture` takes the two, `device` is the phone. The screens are
 * reached by the names of their routes.
 */
export {
  type BodyScanDeps,
  BodyScanProvider,
  bodyScanDeps,
  isBodyScanAllowed,
  keepModelWhenSwitchedOn,
} from './deps';
export { createNativeBodyScanDevice } from './device/native';
export type { BodyScanDevice } from './device/types';
