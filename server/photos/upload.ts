import type { FastifyRequest } from 'fastify';
import { DISH_NAME_MAX } from '@/features/nutrition/photo/service';
import { MAX_EDGE_PX, MAX_JPEG_BYTES } from '@/platform/photos/limits';
import { Problem } from '../http/problem';

export const FORM_LIMITS = { fileSize: MAX_JPEG_BYTES, files: 1, parts: 4, fieldSize: 1024 };
/** The photo and, generously, what stands around it: so much a photo on its way counts. */
export const MAX_FORM_BYTES = MAX_JPEG_BYTES + 16 * 1024;

/** The photo is encoded anew, so that nothing but its pixels goes on. It never reaches the disk. */
export const readUpload = async (request: FastifyRequest) => {
  if (!request.isMultipart()) throw imageInvalid('type');
  const { image, dishName } = await readForm(request).catch(({ code }: { code?: string }) => {
    throw imageInvalid(code === 'FST_REQ_FILE_TOO_LARGE' ? 'size' : 'decode');
  });
  if (!image?.length) throw imageInvalid('size');
  // Before any decoder sees it: the library reads many other formats.
  if (!image.subarray(0, 3).equals(JPEG_START)) throw imageInvalid('type');

  // A few bytes each, and the decoder goes through all pixels for every one.
  if (countScans(image) > MAX_SCANS) throw imageInvalid('decode');

  const { default: sharp } = await import('sharp');
  // Its cache would hold on to the photos.
  sharp.cache(false);
  const damaged = () => Promise.reject(imageInvalid('decode'));
  const { width, height } = await sharp(image, { limitInputPixels: false })
    .metadata()
    .catch(damaged);
  if (Math.max(width, height) > MAX_EDGE_PX) throw imageInvalid('dimensions');
  const jpeg = await sharp(image).rotate().jpeg({ quality: 85 }).toBuffer().catch(damaged);
  return { jpeg, dishName };
};

/** An ordinary photo has at most ten or so. */
const MAX_SCANS = 40;
const SCAN_START = Buffer.from([0xff, 0xda]);

const countScans = (image: Buffer): number => {
  let count = 0;
  for (let at = image.indexOf(SCAN_START); at !== -1; at = image.indexOf(SCAN_START, at + 2)) {
    count += 1;
  }
  return count;
};

const JPEG_START = Buffer.from([0xff, 0xd8, 0xff]);

const imageInvalid = (reason: 'type' | 'size' | 'dimensions' | 'decode') =>
  new Problem(422, 'nutrition.scan_image_invalid', { reason });

const readForm = async (request: FastifyRequest) => {
  const form: { image?: Buffer; dishName?: string } = {};
  for await (const part of request.parts()) {
    if (part.type === 'file') {
      const bytes = await part.toBuffer();
      if (part.fieldname === 'image') form.image = bytes;
    } else if (part.fieldname === 'dish_name' && typeof part.value === 'string') {
      form.dishName = [...part.value.trim()].slice(0, DISH_NAME_MAX).join('') || undefined;
    }
  }
  return form;
};
