import type { ComponentType, RefObject } from 'react';
import type { GravityVector } from '@/platform/body-scan';
import type { CameraPermission } from '@/platform/camera';
import type { ScanDetection } from '../geometry/landmarks';

/** It exists only in memory. `orientation` is that of EXIF, 1 to 8. */
export type ScanPhoto = { jpegBase64: string; orientation: number };

export type CaptureCallbacks = {
  onPhotoTaken: () => void;
  onPhotoReady: (photo: ScanPhoto) => void;
};

/** The camera's view fills these for as long as it is shown. */
export type CameraSlots = {
  captureRef: RefObject<((callbacks: CaptureCallbacks) => Promise<ScanDetection>) | null>;
  /** Quicker, and without an outline. */
  probeRef: RefObject<(() => Promise<ScanDetection>) | null>;
};

export type CameraViewProps = CameraSlots & { active: boolean; onError: () => void };

/** Everything that the scan needs of the phone. */
export type BodyScanDevice = {
  /** Whether there are a camera and a gravity sensor. Never fails. */
  isSupported: () => Promise<boolean>;
  cameraPermission: () => CameraPermission;
  /** Reads the permission again, and from then on tells of every change. */
  watchCameraPermission: (onChange: () => void) => () => void;
  requestCameraPermission: () => Promise<boolean>;
  CameraView: ComponentType<CameraViewProps>;
  /** Across the long side of the picture, in degrees. */
  fieldOfView: () => Promise<number | null>;
  /** Each `open` is followed by one `close`, also when it failed. */
  model: { keep: () => Promise<void>; open: () => Promise<void>; close: () => void };
  motion: { start: () => void; stop: () => void; read: () => Promise<GravityVector | null> };
  voice: {
    isAvailable: (locale: string) => Promise<boolean>;
    speak: (text: string, locale: string) => void;
    stop: () => void;
  };
};
