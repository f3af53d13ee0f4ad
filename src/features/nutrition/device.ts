import { type ComponentType, lazy } from 'react';
import type { BarcodeViewProps } from '@/platform/barcode/BarcodeView';
import type { CameraAccess } from '@/platform/camera';
import { createNativeSpeechPort, type SpeechPort } from '@/platform/speech';

export type CameraPort = CameraAccess & { BarcodeView: ComponentType<BarcodeViewProps> };

/** Where a port is null, the screens do not offer its way of logging. */
export type NutritionDevice = { camera: CameraPort | null; speech: SpeechPort | null };

export const noNutritionDevice: NutritionDevice = { camera: null, speech: null };

export const createNativeNutritionDevice = (camera: CameraAccess | null): NutritionDevice => ({
  camera: camera && { ...camera, BarcodeView },
  speech: createNativeSpeechPort(),
});

const BarcodeView = lazy(async () => ({
  default: (await import('@/platform/barcode/BarcodeView')).BarcodeView,
}));
