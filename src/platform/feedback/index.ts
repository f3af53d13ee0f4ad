export { type HapticPattern, vibrate } from './haptics';
export { loadSound, mixWithOtherSound, type ShortSound } from './sounds';
