import { BufferAttribute, BufferGeometry, type TypedArray } from 'three';

/** Points lie on a grid of this many steps from the middle to the furthest one. */
const FINE = 32_767;

/** Writes a coloured geometry, with or without joints, as text, small enough to come along with a page. */
export const packSkin = (geometry: BufferGeometry): string => {
  const read = (name: string) => [...(geometry.getAttribute(name)?.array ?? [])];
  const points = read('position');
  const corners = [...geometry.getIndex()!.array];
  const reach = Math.max(...points.map(Math.abs));
  const parts = [
    Float32Array.of(reach),
    Int16Array.from(points, (value) => Math.round((value / reach) * FINE)),
    Int8Array.from(read('normal'), (value) => Math.round(value * 127)),
    Uint8Array.from(read('color'), (value) => Math.round(value * 255)),
    Uint8Array.from(read('skinIndex')),
    Uint8Array.from(read('skinWeight'), (value) => Math.round(value * 255)),
    // From one corner to the next it is never far, and small numbers take less room.
    Int16Array.from(corners, (corner, i) => corner - (corners[i - 1] ?? 0)),
  ];
  return parts.map((part) => toText(new Uint8Array(part.buffer))).join(' ');
};

export const unpackSkin = (packed: string): BufferGeometry => {
  const parts = packed.split(' ').map(toBytes);
  const [reach, points, normals, colors, joints, weights, steps] = parts as [...Seven];
  const scale = new Float32Array(reach)[0]! / FINE;
  const geometry = new BufferGeometry();
  const set = (name: string, array: TypedArray, size: number, normalized = false) =>
    geometry.setAttribute(name, new BufferAttribute(array, size, normalized));
  set(
    'position',
    Float32Array.from(new Int16Array(points), (value) => value * scale),
    3,
  );
  set(
    'normal',
    Float32Array.from(new Int8Array(normals), (value) => value / 127),
    3,
  );
  set('color', new Uint8Array(colors), 3, true);
  if (joints.byteLength > 0) {
    set('skinIndex', new Uint8Array(joints), 4);
    set('skinWeight', new Uint8Array(weights), 4, true);
  }
  let corner = 0;
  const index = Uint16Array.from(new Int16Array(steps), (step) => {
    corner += step;
    return corner;
  });
  return geometry.setIndex(new BufferAttribute(index, 1));
};

type Seven = [B, B, B, B, B, B, B];
type B = ArrayBuffer;

const toText = (bytes: Uint8Array): string => {
  let text = '';
  for (const byte of bytes) text += String.fromCharCode(byte);
  return btoa(text);
};

// Letter by letter in a plain loop, which is ten times as fast as a mapping.
const toBytes = (text: string): ArrayBuffer => {
  const letters = atob(text);
  const bytes = new Uint8Array(letters.length);
  for (let i = 0; i < bytes.length; i += 1) bytes[i] = letters.charCodeAt(i);
  return bytes.buffer;
};
