import { createHash } from 'node:crypto';
import { expect, it } from 'vitest';
import { sha1, uuid5 } from './uuid5';

const NAMESPACE = '6f1d3c2e-7a43-5b9e-9c1d-2b7e4f0a9d11';

it('digests as the system does, at every length around the ends of blocks', () => {
  for (let length = 0; length < 140; length += 1) {
    const bytes = Array.from({ length }, (_, index) => (index * 37 + length) % 256);
    expect(sha1(bytes)).toEqual([...createHash('sha1').update(Uint8Array.from(bytes)).digest()]);
  }
});

it('makes one id of a name, and takes only a plain UUID as its namespace', () => {
  expect(uuid5(NAMESPACE.toUpperCase(), '2025-01-15')).toBe('5e4c276b-2f9c-5510-9e19-b359d8ee8abd');
  for (const namespace of [NAMESPACE.slice(1), `{${NAMESPACE}}`, `urn:uuid:${NAMESPACE}`]) {
    expect(() => uuid5(namespace, '')).toThrow('uuid5: invalid namespace');
  }
});
