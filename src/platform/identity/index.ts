export { RETURN_PATHS } from './addresses';
export {
  type AppleResult,
  type AppleSignIn,
  type AppleWebFlow,
  appleSignIn,
  appleWebFlow,
} from './apple';
export { type GoogleSignIn, googleSignIn } from './google';
export { type Obstacle, SignInObstacleError } from './sign-in-window';
