/** The UUID version 5 of a name (RFC 9562): the same id on every device, for rows that all may create. */
export const uuid5 = (namespace: string, name: string): string => {
  if (!UUID.test(namespace)) throw new Error('uuid5: invalid namespace');
  const prefix = (namespace.match(/\w\w/g) ?? []).map((pair) => Number.parseInt(pair, 16));
  const bytes = sha1([...prefix, ...new TextEncoder().encode(name)]).slice(0, 16);
  bytes[6] = (bytes[6]! & 0x0f) | 0x50;
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  return bytes
    .map((byte) => byte.toString(16).padStart(2, '0'))
    .join('')
    .replace(/(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
};

/** By FIPS 180-4. The browser's own digest answers later, which a transaction cannot wait for. */
export const sha1 = (message: readonly number[]): number[] => {
  const padded = new Uint8Array(Math.ceil((message.length + 9) / 64) * 64);
  padded.set([...message, 0x80]);
  const view = new DataView(padded.buffer);
  view.setBigUint64(padded.length - 8, BigInt(message.length * 8));

  let hash: Words = [0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0];
  const w = new Int32Array(80);
  for (let block = 0; block < padded.length; block += 64) {
    let [a, b, c, d, e] = hash;
    for (let t = 0; t < 80; t += 1) {
      w[t] =
        t < 16
          ? view.getInt32(block + t * 4)
          : rotate(w[t - 3]! ^ w[t - 8]! ^ w[t - 14]! ^ w[t - 16]!, 1);
      const next = (rotate(a, 5) + mix(t, b, c, d) + e + w[t]!) | 0;
      e = d;
      d = c;
      c = rotate(b, 30);
      b = a;
      a = next;
    }
    hash = [a, b, c, d, e].map((word, index) => (word + hash[index]!) | 0) as Words;
  }
  return hash.flatMap((word) => [24, 16, 8, 0].map((shift) => (word >>> shift) & 0xff));
};

type Words = [number, number, number, number, number];

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

const rotate = (word: number, bits: number) => (word << bits) | (word >>> (32 - bits));

/** The function of a round, with its constant. */
const mix = (t: number, b: number, c: number, d: number): number => {
  if (t < 20) return ((b & c) | (~b & d)) + 0x5a827999;
  if (t < 40) return (b ^ c ^ d) + 0x6ed9eba1;
  if (t < 60) return ((b & c) | (b & d) | (c & d)) + 0x8f1bbcdc;
  return (b ^ c ^ d) + 0xca62c1d6;
};
