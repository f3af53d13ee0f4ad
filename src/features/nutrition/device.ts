import type { CameraAccess } from '@/platform/camera';
import { createNativeSpeechPort, type SpeechPort } from '@/platform/speech';

/** Where a port is null, the screens do not offer its way of logging. */
export type NutritionDevice = { camera: CameraAccess | null; speech: SpeechPort | null };

export const noNutritionDevice: NutritionDevice = { camera: null, speech: null };

export const createNativeNutritionDevice = (camera: CameraAccess | null): NutritionDevice => ({
  camera,
  speech: createNativeSpeechPort(),
});
