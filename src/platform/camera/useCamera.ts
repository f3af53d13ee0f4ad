import { useEffect } from 'react';
import { useStore } from 'zustand';
import { createObservableStore } from '../observable';
import type { CameraAccess, CameraState } from './access';

/** The camera's state, read anew when the caller first shows, and followed from then on. */
export const useCamera = (camera: CameraAccess | null): CameraState => {
  useEffect(() => void camera?.refresh(), [camera]);
  return useStore(camera?.store ?? NO_CAMERA);
};

const NO_CAMERA = createObservableStore<CameraState>({
  isKnown: true,
  isPresent: false,
  permission: 'denied',
});
