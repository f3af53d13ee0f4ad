import { readDeviceKind } from '../device-kind';

export type Facing = 'front' | 'back';

/** Of the longer edge; a phone held upright turns the picture by itself. */
export const FULL_HD_PX = 1920;

/** In 4:3, and as near to the wanted size as the camera can. */
export const openStream = async (facing: Facing, longEdgePx = FULL_HD_PX): Promise<MediaStream> => {
  const open = (lens?: string) =>
    navigator.mediaDevices.getUserMedia({
      video: {
        facingMode: facing === 'front' ? 'user' : 'environment',
        width: { ideal: longEdgePx },
        height: { ideal: longEdgePx * 0.75 },
        // A picture cut to the wish would no longer show the camera's whole field of view.
        ...{ resizeMode: 'none' },
        ...(lens && { deviceId: { exact: lens } }),
      },
    });
  // Nobody else waits: an iPhone has to be asked within the press.
  const isChoosing = facing === 'back' && readDeviceKind() === 'android';
  const lens = isChoosing ? await findMainLens() : undefined;
  if (!lens) return open();
  return open(lens).catch((error: DOMException) => {
    // Whoever has just refused is not asked again.
    if (error.name === 'NotAllowedError') throw error;
    return open();
  });
};

export const closeStream = (stream: MediaStream): void => {
  for (const track of stream.getTracks()) track.stop();
};

/**
 * Of several back cameras Chrome opens the last one, often an ultra-wide one that sees nothing near
 * sharply. They have names once the person has allowed the camera.
 */
const findMainLens = async (): Promise<string | undefined> => {
  const devices = await navigator.mediaDevices.enumerateDevices().catch(() => []);
  return devices.find(({ label }) => label.includes('camera2 0, facing back'))?.deviceId;
};
