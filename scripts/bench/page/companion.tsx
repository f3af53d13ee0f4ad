import { AppRegistry } from 'react-native';
import { clearBakedCompanions, SkiaCompanionRenderer } from '@/features/companion';
import { bakeClip } from '@/features/companion/vector/bake';
import { backgroundBakeSet, moodProgram, programClips } from '@/features/companion/vector/playback';
import { median } from '../row';

declare global {
  interface Window {
    companion: typeof companion;
  }
}

const LOOK = { size: 220, room: 'light', accessory: null } as const;
const FRAMES = 300;

const nextFrame = () => new Promise<number>(requestAnimationFrame);

const companion = {
  /** The time until the panda is on the screen, and that of its frames from then on. */
  showPanda: async () => {
    const start = performance.now();
    AppRegistry.registerComponent('Panda', () => () => (
      <SkiaCompanionRenderer
        {...LOOK}
        animal="panda"
        mood="idle"
        reactionKey={0}
        reactionClip="happy"
        reacting={false}
        reducedMotion={false}
        feeling={null}
      />
    ));
    AppRegistry.runApplication('Panda', { rootTag: document.getElementById('root') });
    while (!document.querySelector('canvas')) await nextFrame();
    let last = await nextFrame();
    const firstShow = performance.now() - start;
    const frames: number[] = [];
    while (frames.length < FRAMES) {
      const now = await nextFrame();
      frames.push(now - last);
      last = now;
    }
    return { firstShow, frame: median(frames) };
  },
  /** The number of pictures. */
  bakeSloth: () =>
    [
      ...new Set([
        ...programClips(moodProgram('idle', { variety: true })),
        ...backgroundBakeSet('idle'),
      ]),
    ].reduce((sum, clip) => sum + bakeClip({ ...LOOK, animal: 'sloth' }, clip).pictures.length, 0),
  clear: clearBakedCompanions,
};

window.companion = companion;
