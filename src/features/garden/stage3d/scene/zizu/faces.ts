import type { Face } from '@design/zizu';
import { ease } from '@design/zizu/poses';

// All have the same brows: every other mouth or brow is a large drawing more.
const face = (changes: Partial<Face>): Face => ({
  ...ease,
  lids: 0.9,
  brows: [0.3, 0],
  ...changes,
});

export const FACES = {
  open: face({}),
  quiet: face({ lids: 0.82, slant: 0.7 }),
  blink: face({ lids: 0, joy: 0.4 }),
  asleep: face({ lids: 0 }),
  grin: face({ mouth: 'grin' }),
  content: face({ lids: 0, joy: 1, mouth: 'grin' }),
  bright: face({ lids: 1, mouth: 'open' }),
  glad: face({ lids: 0, joy: 1, mouth: 'open' }),
  sip: face({ lids: 0, joy: 1, mouth: 'sip' }),
  reading: face({ lids: 0.78, gaze: [-0.1, -0.9] }),
};

export type FaceName = keyof typeof FACES;
