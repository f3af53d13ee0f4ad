import { IDENTITY_MATRIX, type Matrix3 } from '@design/companion/core/display-list';
import { useEffect, useState } from 'react';
import type { Picture } from './picture';
import { stepOf } from './replay';

/** A decoded picture, with the size that it has when it stands upright. */
export type Photo = { image: ImageBitmap; upright: Matrix3; width: number; height: number };

/**
 * Decodes a picture in memory, and frees it when it is replaced or no longer shown. Null until
 * then, and for what is no picture. `orientation` is that of EXIF.
 */
export const usePhoto = (base64: string | null, orientation = 1): Photo | null => {
  const [photo, setPhoto] = useState<Photo | null>(null);
  useEffect(() => {
    if (base64 === null) return;
    let isWanted = true;
    const decoded = decode(base64, orientation).catch(() => null);
    void decoded.then((made) => isWanted && setPhoto(made));
    return () => {
      isWanted = false;
      setPhoto(null);
      void decoded.then((made) => made?.image.close());
    };
  }, [base64, orientation]);
  return photo;
};

export const recordPhoto = ({ image, upright, width, height }: Photo): Picture => ({
  width,
  height,
  draw: (canvas) => {
    // One that was freed has no size, and drawing it would throw.
    if (image.width === 0) return;
    stepOf({ op: 'concat', matrix: upright })(canvas);
    canvas.imageSmoothingQuality = 'high';
    canvas.drawImage(image, 0, 0);
  },
});

/** From a point of the stored picture, `w` by `h`, to the upright one. */
export const orientationMatrix = (orientation: number, w: number, h: number): Matrix3 => {
  const turns: Record<number, Matrix3> = {
    2: [-1, 0, w, 0, 1, 0, 0, 0, 1],
    3: [-1, 0, w, 0, -1, h, 0, 0, 1],
    4: [1, 0, 0, 0, -1, h, 0, 0, 1],
    5: [0, 1, 0, 1, 0, 0, 0, 0, 1],
    6: [0, -1, h, 1, 0, 0, 0, 0, 1],
    7: [0, -1, h, -1, 0, w, 0, 0, 1],
    8: [0, 1, 0, -1, 0, w, 0, 0, 1],
  };
  return turns[orientation] ?? IDENTITY_MATRIX;
};

const decode = async (base64: string, tagged: number): Promise<Photo> => {
  const bytes = Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
  const image = await createImageBitmap(new Blob([bytes]));
  const { width, height } = image;
  // A portrait that comes taller than wide has been turned already.
  const orientation = width > height ? tagged : 1;
  const size = orientation >= 5 ? { width: height, height: width } : { width, height };
  return { image, upright: orientationMatrix(orientation, width, height), ...size };
};
