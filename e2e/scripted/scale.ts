import type { Page } from 'playwright-core';
import type { ScalePreparation } from '@/platform/scale';
import { scriptPorts } from '.';

/** 80.35 kg with 512 ohms, as the Body Composition service sends it. */
export const WEIGH_IN = [2, 0x26, 0xe9, 7, 1, 0x1f, 7, 5, 9, 0, 2, 0xc6, 0x3e];

/** What the page holds as `scale`: a test sets what it answers and sends, and sees who listens. */
export type ScriptedScale = { answer: ScalePreparation; bytes: number[] | null; scans: number };

/** A smart scale that repeats one frame for as long as somebody listens. */
export const scriptScale = (page: Page, bytes: number[] | null = WEIGH_IN): Promise<void> =>
  scriptPorts(
    page,
    (first) => {
      const scale: ScriptedScale = { answer: 'ready', bytes: first, scans: 0 };
      Object.assign(globalThis, { scale });
      return {
        scaleBle: {
          supported: true,
          prepare: async () => scale.answer,
          scan: async (onAdvert) => {
            scale.scans += 1;
            const beat = setInterval(() => {
              const { bytes } = scale;
              if (bytes) onAdvert({ deviceId: 'MIBFS', serviceUuid: '181b', bytes });
            }, 50);
            return () => {
              scale.scans -= 1;
              clearInterval(beat);
            };
          },
        },
      };
    },
    bytes,
  );
