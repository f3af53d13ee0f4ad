export type Facing = 'front' | 'back';

/** Of the longer edge; a phone held upright turns the picture by itself. */
export const FULL_HD_PX = 1920;

/** In 4:3, and as near to the wanted size as the camera can. */
export const openStream = (facing: Facing, longEdgePx = FULL_HD_PX): Promise<MediaStream> =>
  navigator.mediaDevices.getUserMedia({
    video: {
      facingMode: facing === 'front' ? 'user' : 'environment',
      width: { ideal: longEdgePx },
      height: { ideal: longEdgePx * 0.75 },
      // A picture cut to the wish would no longer show the camera's whole field of view.
      ...{ resizeMode: 'none' },
    },
  });

export const closeStream = (stream: MediaStream): void => {
  for (const track of stream.getTracks()) track.stop();
};
