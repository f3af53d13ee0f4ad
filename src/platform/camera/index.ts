// `CameraPreview` stands apart, so that the first download holds none of it.
export {
  type CameraAccess,
  type CameraPermission,
  type CameraState,
  createCameraAccess,
} from './access';
export type { Facing } from './stream';
export { useCamera } from './useCamera';
