import { expect, test } from 'vitest';
import { encodeWithinLimit, fitWithin } from './limits';

test.each([
  [4000, 3000, 1024, 768],
  [1, 3000, 1, 1024],
  [800.5, 600.5, 801, 601],
])('%d × %d fits as %d × %d', (fromWidth, fromHeight, width, height) => {
  expect(fitWithin(fromWidth, fromHeight)).toEqual({ width, height });
});

test('the best quality within the limit is taken', async () => {
  const encode = async (quality: number) => new Uint8Array(quality);
  expect(await encodeWithinLimit(encode, 70)).toHaveLength(65);
  expect(await encodeWithinLimit(encode, 34)).toBeNull();
  expect(await encodeWithinLimit(() => encode(0))).toBeNull();
});
