export {
  type AppleResult,
  type AppleSignIn,
  type AppleWebFlow,
  appleSignIn,
  appleWebFlow,
} from './apple';
export { type GoogleSignIn, googleSignIn } from './google';

/** The address under which this deployment is reached. */
export const webOrigin = globalThis.location?.origin ?? 'https://localhost';
