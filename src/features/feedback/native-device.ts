import { loadSound, mixWithOtherSound, vibrate } from '@/platform/feedback';
import { systemMonotonic } from '@/platform/time';
import { createFeedbackDevice, type FeedbackLibs } from './device';
import { type FeedbackDevice, soundId } from './plan';

export { LATE_SOUND_MS, SOUND_VOLUME } from './device';

// Found by the build, so a missing sound is simply absent here.
const files: Record<string, string | undefined> = import.meta.glob('/assets/sounds/*.wav', {
  eager: true,
  query: '?url',
  import: 'default',
});

export const nativeFeedbackLibs: FeedbackLibs = {
  haptic: vibrate,
  configureAudio: mixWithOtherSound,
  loadSound: (kind, animal, done) => {
    const file = files[`/assets/sounds/${soundId(kind, animal)}.wav`];
    if (!file) throw new Error('sound asset not bundled');
    return loadSound(file, done);
  },
  now: systemMonotonic,
};

/** Vibration and sounds of the phone itself. */
export const createNativeFeedbackDevice = (libs = nativeFeedbackLibs): FeedbackDevice =>
  createFeedbackDevice(libs);
