/** From the page to the worker that plays its pictures; `id` names the canvas. */
export type ToPlayer =
  | { kind: 'canvas'; id: number; canvas: OffscreenCanvas }
  /** Goes on where the same picture was paused. */
  | { kind: 'play'; id: number; source: string }
  | { kind: 'pause'; id: number }
  | { kind: 'close'; id: number };

/** From the worker: the first frame of a picture is to be seen, or there is none. */
export type FromPlayer = { id: number; isPlaying: boolean };
