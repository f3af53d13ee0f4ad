import type { FromPlayer, ToPlayer } from './messages';

/**
 * Plays the page's animated pictures beside it, so that neither scrolling nor a tap waits for a
 * frame. A picture is taken apart once and its frames are kept while it runs; a paused one keeps no
 * more than the frame on its canvas.
 */
type Player = {
  canvas: OffscreenCanvas;
  source: string | null;
  /** The frame that comes next. */
  next: number;
  /** As the page was last told. */
  isShown: boolean;
  /** Grows with every wish: who runs for an older one ends. */
  run: number;
};

type Frame = { image: ImageBitmap; ms: number };

const RETRY_MS = 10_000;

const players = new Map<number, Player>();

self.addEventListener('message', ({ data }: MessageEvent<ToPlayer>) => {
  if (data.kind === 'canvas') {
    const { canvas } = data;
    players.set(data.id, { canvas, source: null, next: 0, isShown: false, run: 0 });
    return;
  }
  const player = players.get(data.id);
  if (!player) return;
  player.run += 1;
  if (data.kind === 'close') players.delete(data.id);
  if (data.kind !== 'play') return;
  if (player.source !== data.source) {
    Object.assign(player, { source: data.source, next: 0, isShown: false });
  }
  const { run } = player;
  const tell = (isPlaying: boolean) => {
    if (player.run !== run) return;
    player.isShown = isPlaying;
    self.postMessage({ id: data.id, isPlaying } satisfies FromPlayer);
  };
  play(player, data.source, tell).catch(() => tell(false));
});

const play = async (
  player: Player,
  source: string,
  tell: (isPlaying: boolean) => void,
): Promise<void> => {
  const { canvas, run } = player;
  const file = await fetchPicture(source);
  if (!file) {
    tell(false);
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
    return player.run === run ? play(player, source, tell) : undefined;
  }
  const decoder = await openPicture(file);
  const count = decoder.tracks.selectedTrack?.frameCount ?? 1;
  const frames = new Map<number, Frame>();
  try {
    let due = 0;
    while (player.run === run) {
      const frame = frames.get(player.next) ?? (await readFrame(decoder, player.next));
      frames.set(player.next, frame);
      const now = await momentAt(due);
      if (player.run !== run) return;
      draw(canvas, frame.image);
      // Once it is on the screen: what stands in for it until then is taken away.
      if (!player.isShown) requestAnimationFrame(() => tell(true));
      // Counted from when the frame was due, so that late frames do not slow the whole loop down.
      due = now - due > frame.ms ? now + frame.ms : due + frame.ms;
      player.next = (player.next + 1) % count;
    }
  } finally {
    for (const { image } of frames.values()) image.close();
    decoder.close();
  }
};

const fetchPicture = async (source: string): Promise<ArrayBuffer | null> => {
  try {
    const response = await fetch(source);
    return response.ok ? await response.arrayBuffer() : null;
  } catch {
    return null;
  }
};

const openPicture = async (data: ArrayBuffer): Promise<ImageDecoder> => {
  const decoder = new ImageDecoder({ data, type: 'image/webp' });
  await decoder.tracks.ready;
  return decoder;
};

const readFrame = async (decoder: ImageDecoder, frameIndex: number): Promise<Frame> => {
  const { image } = await decoder.decode({ frameIndex });
  try {
    return { image: await createImageBitmap(image), ms: (image.duration ?? 0) / 1000 };
  } finally {
    image.close();
  }
};

/** The first moment from `due` on at which the page is drawn: none, while it is hidden. */
const momentAt = (due: number): Promise<number> =>
  new Promise((resolve) => {
    setTimeout(
      () => requestAnimationFrame(() => resolve(performance.now())),
      due - performance.now(),
    );
  });

const draw = (canvas: OffscreenCanvas, image: ImageBitmap) => {
  const { width, height } = image;
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d');
  context?.clearRect(0, 0, width, height);
  context?.drawImage(image, 0, 0);
};
