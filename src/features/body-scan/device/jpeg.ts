export type ExifFacts = { orientation: number; focal35mm: number | null };

/** Whatever is missing or broken reads as an upright photo of unknown focal length. */
export const readExif = (bytes: Uint8Array): ExifFacts => {
  const file = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  if (bytes.length < 4 || file.getUint16(0) !== START_OF_IMAGE) return NO_FACTS;
  for (let at = 2; at + 4 <= bytes.length && bytes[at] === 0xff; ) {
    const [marker, length] = [file.getUint16(at), file.getUint16(at + 2)];
    if (marker === START_OF_SCAN || marker === END_OF_IMAGE || length < 2) break;
    const payload = bytes.subarray(at + 4, at + 2 + length);
    const isExif = String.fromCharCode(...payload.subarray(0, 6)) === 'Exif\0\0';
    if (marker === APP1 && isExif && payload.length >= 14) {
      return readTiff(new DataView(payload.buffer, payload.byteOffset + 6, payload.length - 6));
    }
    at += 2 + length;
  }
  return NO_FACTS;
};

export const bytesToBase64 = (bytes: Uint8Array): string =>
  Array.from({ length: Math.ceil(bytes.length / PIECE_BYTES) }, (_, piece) =>
    btoa(String.fromCharCode(...bytes.subarray(piece * PIECE_BYTES, (piece + 1) * PIECE_BYTES))),
  ).join('');

/** A multiple of three, so that only the last piece ends in padding. */
const PIECE_BYTES = 12_288;

const NO_FACTS: ExifFacts = { orientation: 1, focal35mm: null };
const START_OF_IMAGE = 0xffd8;
const END_OF_IMAGE = 0xffd9;
const START_OF_SCAN = 0xffda;
const APP1 = 0xffe1;
const TAGS = { orientation: 0x0112, exifDirectory: 0x8769, focal35mm: 0xa405 };
const LONG = 4;
const ENTRY_BYTES = 12;

const readTiff = (tiff: DataView): ExifFacts => {
  const isLittle = tiff.getUint16(0) === 0x4949;
  const short = (at: number) => tiff.getUint16(at, isLittle);
  const long = (at: number) => tiff.getUint32(at, isLittle);
  if ((!isLittle && short(0) !== 0x4d4d) || short(2) !== 42) return NO_FACTS;

  const entryOf = (directory: number, tag: number) => {
    const room = Math.floor((tiff.byteLength - directory - 2) / ENTRY_BYTES);
    const count = room > 0 ? Math.min(room, short(directory)) : 0;
    const entries = Array.from(
      { length: count },
      (_, index) => directory + 2 + index * ENTRY_BYTES,
    );
    return entries.findLast((entry) => short(entry) === tag);
  };
  const turned = entryOf(long(4), TAGS.orientation);
  const orientation = turned ? short(turned + 8) : 1;
  const exif = entryOf(long(4), TAGS.exifDirectory);
  const focal = exif && entryOf(long(exif + 8), TAGS.focal35mm);
  return {
    orientation: orientation >= 1 && orientation <= 8 ? orientation : 1,
    focal35mm: (focal && (short(focal + 2) === LONG ? long : short)(focal + 8)) || null,
  };
};
