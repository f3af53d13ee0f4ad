import { createElement, lazy } from 'react';
import type { BodyScanModule } from '@/platform/body-scan';
import type { CameraAccess } from '@/platform/camera';
import type { BodyScanDevice } from './types';

/** Null where the browser gives pages no camera. */
export const createNativeBodyScanDevice = (
  camera: CameraAccess | null,
  module: BodyScanModule,
): BodyScanDevice | null =>
  camera && {
    isSupported: async () => {
      await camera.refresh();
      return camera.store.getState().isPresent && module.hasGravity();
    },
    cameraPermission: () => camera.store.getState().permission,
    watchCameraPermission: (onChange) => {
      void camera.refresh();
      return camera.store.subscribe(onChange);
    },
    requestCameraPermission: () => camera.requestPermission('front'),
    CameraView: (props) => createElement(BodyCameraView, { ...props, module }),
    fieldOfView: () =>
      module.cameraFieldOfView().then(
        ({ available, longSideDeg }) => (available && longSideDeg > 0 ? longSideDeg : null),
        () => null,
      ),
    model: sharedModel(module),
    motion: { start: module.startMotion, stop: module.stopMotion, read: module.readGravity },
    voice: { isAvailable: module.isVoiceAvailable, speak: module.speak, stop: module.stopSpeaking },
  };

/** A second scan can be opened above the first, by way of the weight log. The last to leave closes. */
const sharedModel = (module: BodyScanModule): BodyScanDevice['model'] => {
  let holders = 0;
  return {
    keep: module.keepModel,
    open: async () => {
      holders += 1;
      // The view's code comes with it, so that a scan which can be started can also be run.
      await Promise.all([module.openModel(), loadView()]);
    },
    close: () => {
      holders -= 1;
      if (holders === 0) module.closeModel();
    },
  };
};

const loadView = async () => ({ default: (await import('./BodyCameraView')).BodyCameraView });

const BodyCameraView = lazy(loadView);
