export { type HapticPattern, vibrate } from './haptics';
export {
  loadSound,
  makeRoomForMicrophone,
  mixWithOtherSound,
  type ShortSound,
  wakeSound,
} from './sounds';
