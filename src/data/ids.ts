import type { RandomBytes } from '@/platform/random';
import type { Clock } from '@/platform/time';

/** Makes a new id: a lower-case UUID version 7, above every earlier one of the same generator. */
export type IdGenerator = () => string;

const MAX_COUNTER = 0xfff;
/** A new millisecond starts in the lower half, so that at least 2049 ids fit into it. */
const START_MASK = 0x7ff;
const UUID_V7 = /^[0-9a-f]{8}-[0-9a-f]{4}-7[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/;

export const createUuidV7Generator = (clock: Clock, randomBytes: RandomBytes): IdGenerator => {
  let lastMs = -1;
  let counter = 0;
  return () => {
    const now = clock().getTime();
    if (now > lastMs) {
      lastMs = now;
      const start = randomBytes(2);
      counter = (((start[0] ?? 0) << 8) | (start[1] ?? 0)) & START_MASK;
    } else {
      counter += 1;
      if (counter > MAX_COUNTER) {
        lastMs += 1;
        counter = 0;
      }
    }
    const random = randomBytes(8);
    const variant = 0x80 | ((random[0] ?? 0) & 0x3f);
    const rest = Array.from({ length: 7 }, (_, index) => hex(random[index + 1] ?? 0, 2)).join('');
    const time = hex(lastMs, 12);
    return `${time.slice(0, 8)}-${time.slice(8)}-7${hex(counter, 3)}-${hex(variant, 2)}${rest.slice(0, 2)}-${rest.slice(2)}`;
  };
};

export const isUuidV7 = (text: string): boolean => UUID_V7.test(text);

/** The millisecond that an id of this kind carries. The id is not checked. */
export const timestampMs = (id: string): number =>
  Number.parseInt(id.replaceAll('-', '').slice(0, 12), 16);

const hex = (value: number, digits: number): string => value.toString(16).padStart(digits, '0');
