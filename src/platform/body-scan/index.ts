import { createGravity, type Gravity } from './gravity';
import type { PoseModel } from './model/client';
import { createVoice, type Voice } from './voice';

export type { GravityVector } from './gravity';
export type { Detection, PoseLandmark } from './model/messages';

/** What the body scan needs of the phone, besides the camera. */
export type BodyScanModule = Gravity &
  Voice &
  Pick<PoseModel, 'detect' | 'detectPose'> & {
    /** Fetches the model's files, unless the phone has them. Never fails. */
    keepModel: () => Promise<void>;
    /** Resolves when the model can answer, and rejects when it could not be fetched or run. */
    openModel: () => Promise<void>;
    closeModel: () => void;
    cameraFieldOfView: () => Promise<{ available: boolean; longSideDeg: number }>;
  };

export const createBodyScanModule = (): BodyScanModule => {
  const model = async () => (await import('./model/client')).poseModel;
  return {
    ...createGravity(),
    ...createVoice(),
    keepModel: () =>
      model()
        .then(({ keep }) => keep())
        .catch(ignore),
    openModel: async () => (await model()).open(),
    closeModel: () => void model().then(({ close }) => close(), ignore),
    detect: async (jpegBase64, maskColumns) => (await model()).detect(jpegBase64, maskColumns),
    detectPose: async (jpegBase64) => (await model()).detectPose(jpegBase64),
    // No browser tells it.
    cameraFieldOfView: async () => ({ available: false, longSideDeg: 0 }),
  };
};

const ignore = () => {};
