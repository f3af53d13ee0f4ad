import { whenIdle } from '../idle';

export type PicturePlayer = {
  /** Holds the current frame, or goes on from it. */
  setPaused: (paused: boolean) => void;
  stop: () => void;
};

/**
 * Plays an animated picture in a loop, each frame for as long as the picture says. It is taken apart
 * only while it can be seen and let go in between. `onPlaying` tells when the canvas shows it, and
 * when it never will: the picture cannot be read, or the browser cannot take pictures apart.
 */
export const playPicture = (
  canvas: HTMLCanvasElement,
  source: string,
  onPlaying: (isPlaying: boolean) => void,
): PicturePlayer => {
  let isPaused = false;
  let isInSight = false;
  let run: AbortController | undefined;
  const progress: Progress = { frame: 0, isShown: false };

  const update = () => {
    const shouldRun = isInSight && !isPaused;
    if (shouldRun === (run !== undefined)) return;
    run?.abort();
    run = shouldRun ? new AbortController() : undefined;
    if (run) play(canvas, source, progress, onPlaying, run.signal).catch(() => onPlaying(false));
  };

  const sight = new IntersectionObserver((entries) => {
    isInSight = entries.at(-1)?.isIntersecting ?? false;
    update();
  });
  sight.observe(canvas);

  return {
    setPaused: (paused) => {
      isPaused = paused;
      update();
    },
    stop: () => {
      sight.disconnect();
      run?.abort();
    },
  };
};

type Progress = { frame: number; isShown: boolean };

const play = async (
  canvas: HTMLCanvasElement,
  source: string,
  progress: Progress,
  onPlaying: (isPlaying: boolean) => void,
  signal: AbortSignal,
): Promise<void> => {
  // What a tap has just brought onto the screen comes first.
  await step(signal, (done) => whenIdle(done, LATEST_START_MS));
  if (signal.aborted) return;
  const decoder = await openPicture(source);
  try {
    const frames = decoder.tracks.selectedTrack?.frameCount ?? 1;
    let due = 0;
    while (!signal.aborted) {
      const { image } = await decoder.decode({ frameIndex: progress.frame % frames });
      try {
        const now = await frameAt(due, signal);
        if (signal.aborted) return;
        draw(canvas, image);
        if (!progress.isShown) onPlaying(true);
        progress.isShown = true;
        // Counted from when the frame was due, so that late frames do not slow the whole loop down.
        const duration = (image.duration ?? 0) / 1000;
        due = now - due > duration ? now + duration : due + duration;
        progress.frame = (progress.frame + 1) % frames;
      } finally {
        image.close();
      }
    }
  } finally {
    decoder.close();
  }
};

const LATEST_START_MS = 500;

const openPicture = async (source: string): Promise<ImageDecoder> => {
  const response = await fetch(source);
  if (!response.ok) throw new Error(`No picture at ${source}`);
  const decoder = new ImageDecoder({ data: await response.arrayBuffer(), type: 'image/webp' });
  await decoder.tracks.ready;
  return decoder;
};

const draw = (canvas: HTMLCanvasElement, image: VideoFrame) => {
  const { displayWidth: width, displayHeight: height } = image;
  if (canvas.width !== width || canvas.height !== height) {
    canvas.width = width;
    canvas.height = height;
  }
  const context = canvas.getContext('2d');
  context?.clearRect(0, 0, width, height);
  context?.drawImage(image, 0, 0);
};

/** The first moment from `due` on at which the page is drawn: never, while it is hidden. */
const frameAt = async (due: number, signal: AbortSignal): Promise<number> => {
  const wait = due - performance.now();
  if (wait > 0) {
    await step(signal, (done) => {
      const timer = setTimeout(done, wait);
      return () => clearTimeout(timer);
    });
  }
  await step(signal, (done) => {
    const request = requestAnimationFrame(done);
    return () => cancelAnimationFrame(request);
  });
  return performance.now();
};

/** Waits for `start` to call back. Calls it off, and waits no longer, once the signal says so. */
const step = (signal: AbortSignal, start: (done: () => void) => () => void): Promise<void> =>
  new Promise((resolve) => {
    if (signal.aborted) return resolve();
    const cancel = start(() => {
      signal.removeEventListener('abort', stop);
      resolve();
    });
    const stop = () => {
      cancel();
      resolve();
    };
    signal.addEventListener('abort', stop, { once: true });
  });
