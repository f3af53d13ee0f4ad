export type PicturePlayer = {
  /** Holds the current frame, or goes on from it. */
  setPaused: (paused: boolean) => void;
  stop: () => void;
};

/**
 * Plays an animated picture in a loop, each frame for as long as the picture says, scaled to fill
 * the canvas. A picture that cannot be read or a browser that cannot take it apart leaves the canvas
 * empty: `onFirstFrame` tells when there is something to see.
 */
export const playPicture = (
  canvas: HTMLCanvasElement,
  source: string,
  onFirstFrame: () => void,
): PicturePlayer => {
  let isPaused = false;
  let isStopped = false;
  let isDrawing = false;
  let decoder: ImageDecoder | undefined;
  let frameCount = 0;
  let next = 0;
  let due = 0;
  let request = 0;

  const schedule = () => {
    if (decoder && !request && !isPaused && !isStopped) request = requestAnimationFrame(tick);
  };

  const tick = (now: number) => {
    request = 0;
    if (now >= due && !isDrawing) void draw(now);
    schedule();
  };

  const draw = async (now: number) => {
    isDrawing = true;
    try {
      const { image } = await decoder!.decode({ frameIndex: next });
      if (!isStopped) {
        const context = canvas.getContext('2d');
        context?.clearRect(0, 0, canvas.width, canvas.height);
        context?.drawImage(image, 0, 0, canvas.width, canvas.height);
        if (due === 0) onFirstFrame();
      }
      // Counted from when the frame was due, so that slow frames do not slow the whole loop down.
      const duration = (image.duration ?? 0) / 1000;
      due = now - due > duration ? now + duration : due + duration;
      next = (next + 1) % frameCount;
      image.close();
    } catch {
      stop();
    }
    isDrawing = false;
  };

  const stop = () => {
    isStopped = true;
    cancelAnimationFrame(request);
    decoder?.close();
    decoder = undefined;
  };

  open(source).then((opened) => {
    if (!opened || isStopped) return opened?.decoder.close();
    decoder = opened.decoder;
    frameCount = opened.frameCount;
    schedule();
  });

  return {
    setPaused: (paused) => {
      isPaused = paused;
      if (!paused) schedule();
    },
    stop,
  };
};

const open = async (source: string) => {
  if (typeof ImageDecoder === 'undefined') return null;
  try {
    const response = await fetch(source);
    if (!response.ok) return null;
    const decoder = new ImageDecoder({
      data: await response.arrayBuffer(),
      type: response.headers.get('content-type') ?? 'image/webp',
    });
    await decoder.tracks.ready;
    return { decoder, frameCount: decoder.tracks.selectedTrack?.frameCount ?? 1 };
  } catch {
    return null;
  }
};
