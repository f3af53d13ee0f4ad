import { whenIdle } from '../idle';
import type { FromPlayer, ToPlayer } from './messages';

export type PicturePlayer = {
  /** Shows an animated picture from its start; the one before stays until there is something. */
  show: (source: string) => void;
  /** Holds the current frame, or goes on from it. */
  setPaused: (paused: boolean) => void;
  close: () => void;
};

/**
 * Plays animated pictures in a loop on a canvas that it puts into `box`, each frame for as long as
 * the picture says, and only while the box is in sight. `onPlaying` tells when there is something to
 * see, and when there is not: the picture has not come, or cannot be read by this browser.
 */
export const createPicturePlayer = (
  box: HTMLElement,
  onPlaying: (isPlaying: boolean) => void,
): PicturePlayer => {
  const canvas = document.createElement('canvas');
  Object.assign(canvas.style, {
    display: 'block',
    width: '100%',
    height: '100%',
    objectFit: 'contain',
  });
  box.append(canvas);
  const line = openLine(canvas, onPlaying);

  let source: string | null = null;
  let isPaused = false;
  let isInSight = false;
  let playing: string | null = null;
  let cancelStart = () => {};

  const update = () => {
    const wanted = isInSight && !isPaused ? source : null;
    if (wanted === playing) return;
    playing = wanted;
    cancelStart();
    // What a tap has just brought onto the screen comes first.
    if (wanted === null) line.send({ kind: 'pause' });
    else cancelStart = whenIdle(() => line.send({ kind: 'play', source: wanted }), LATEST_START_MS);
  };

  const sight = new IntersectionObserver((entries) => {
    isInSight = entries.at(-1)?.isIntersecting ?? false;
    update();
  });
  sight.observe(canvas);

  return {
    show: (next) => {
      source = new URL(next, location.href).href;
      update();
    },
    setPaused: (paused) => {
      isPaused = paused;
      update();
    },
    close: () => {
      cancelStart();
      sight.disconnect();
      line.close();
      canvas.remove();
    },
  };
};

const LATEST_START_MS = 500;

type Wish<Message = ToPlayer> = Message extends { id: number } ? Omit<Message, 'id'> : never;

const listeners = new Map<number, (isPlaying: boolean) => void>();
let worker: Worker | undefined;
let lastId = 0;

/** All canvases share one worker. */
const openLine = (canvas: HTMLCanvasElement, onPlaying: (isPlaying: boolean) => void) => {
  worker ??= startWorker();
  lastId += 1;
  const id = lastId;
  listeners.set(id, onPlaying);
  const offscreen = canvas.transferControlToOffscreen();
  worker.postMessage({ kind: 'canvas', id, canvas: offscreen } satisfies ToPlayer, [offscreen]);
  return {
    send: (wish: Wish) => worker?.postMessage({ ...wish, id }),
    close: () => {
      listeners.delete(id);
      worker?.postMessage({ kind: 'close', id } satisfies ToPlayer);
    },
  };
};

const startWorker = () => {
  const started = new Worker(new URL('./player.worker.ts', import.meta.url), { type: 'module' });
  started.addEventListener('message', ({ data }: MessageEvent<FromPlayer>) =>
    listeners.get(data.id)?.(data.isPlaying),
  );
  return started;
};
