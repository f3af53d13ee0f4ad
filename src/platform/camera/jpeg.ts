/** Encodes a frame in memory, at its full size, and closes it. */
export const jpegOfFrame = async (frame: ImageBitmap): Promise<Uint8Array> => {
  const canvas = new OffscreenCanvas(frame.width, frame.height);
  canvas.getContext('2d')?.drawImage(frame, 0, 0);
  frame.close();
  const jpeg = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 });
  return new Uint8Array(await jpeg.arrayBuffer());
};
