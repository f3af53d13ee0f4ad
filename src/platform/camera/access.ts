import { subscribeForeground } from '../foreground';
import { createObservableStore, type ObservableStore } from '../observable';
import { closeStream, type Facing, openStream } from './stream';

export type CameraPermission = 'granted' | 'denied' | 'undetermined';

export type CameraState = {
  /** False until the browser has been asked for the first time. */
  isKnown: boolean;
  /** A laptop may have none. */
  isPresent: boolean;
  permission: CameraPermission;
};

/** Whether there is a camera and whether it may be used. Nothing here ever fails. */
export type CameraAccess = {
  readonly store: ObservableStore<CameraState>;
  /** Reads both again. From the first call on they also follow the browser by themselves. */
  refresh: () => Promise<void>;
  /** Asks the person. True unless they refused: a camera that does not work is the preview's to tell. */
  requestPermission: (facing?: Facing) => Promise<boolean>;
};

/** Null where the browser gives pages no camera. */
export const createCameraAccess = (): CameraAccess | null => {
  const devices: MediaDevices | undefined = globalThis.navigator?.mediaDevices;
  if (!devices) return null;
  const store = createObservableStore<CameraState>({
    isKnown: false,
    isPresent: true,
    permission: 'undetermined',
  });
  // Kept, since a status that nobody holds stops telling of changes.
  let status: Promise<PermissionStatus | null> | undefined;
  // Chrome tells of the permission while the question still holds a camera, and many phones open no second.
  let isAsking = false;

  const follow = async () => {
    subscribeForeground(refresh);
    devices.addEventListener('devicechange', refresh);
    const found = await navigator.permissions.query({ name: 'camera' });
    found.addEventListener('change', refresh);
    return found;
  };
  const refresh = async () => {
    status ??= follow().catch(() => null);
    const [read, list] = await Promise.all([status, devices.enumerateDevices().catch(() => null)]);
    const { permission } = store.getState();
    // Some browsers cannot tell, or go on saying "prompt" after they were allowed for one visit.
    const isUntold = isAsking || !read || (read.state === 'prompt' && permission === 'granted');
    store.setState({
      isKnown: true,
      isPresent: list?.some(({ kind }) => kind === 'videoinput') ?? true,
      permission: isUntold ? permission : PERMISSIONS[read.state],
    });
  };

  return {
    store,
    refresh,
    requestPermission: async (facing = 'back') => {
      isAsking = true;
      const isAllowed = await openStream(facing)
        .then(closeStream)
        .then(
          () => true,
          (error: Error) => error.name !== 'NotAllowedError',
        );
      isAsking = false;
      store.setState({ permission: isAllowed ? 'granted' : 'denied' });
      return isAllowed;
    },
  };
};

const PERMISSIONS: Record<PermissionState, CameraPermission> = {
  granted: 'granted',
  denied: 'denied',
  prompt: 'undetermined',
};
