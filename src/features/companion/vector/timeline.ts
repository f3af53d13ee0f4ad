import type { Picture } from '@/ui/canvas';
import { bakeClip, type Look } from './bake';
import {
  type ClipProgram,
  type Posture,
  type ProgramEntry,
  postureOf,
  programClips,
} from './playback';

/** A program as strips of baked pictures and the times at which they show. It never changes. */
export type Timeline = Readonly<{
  id: number;
  strips: readonly (readonly Picture[])[];
  intro: readonly TimelineSegment[];
  loop: readonly TimelineSegment[];
  loopMs: number;
  handover: typeof HANDOVER_CUT | typeof HANDOVER_BOUNDARY;
  mountPosture: number;
}>;

export type TimelineSegment = Readonly<{
  strip: number;
  frameMs: number;
  frames: number;
  durMs: number;
  /** The bits of the postures from which it plays. */
  when: number;
  /** The bit of the posture in which it ends. */
  posture: number;
}>;

/** The place of play. `start` and `segEnd` are frame timestamps. */
export type TimelineCursor = Readonly<{
  id: number;
  start: number;
  /** One bit for each segment of the intro that is left out. */
  skip: number;
  segEnd: number;
  posture: number;
  strip: number;
  frame: number;
}>;

export const POSTURE_BIT: Record<Posture, number> = { sitting: 1, standing: 2, asleep: 4, cozy: 8 };
export const ALWAYS = 15;
export const HANDOVER_CUT = 0;
export const HANDOVER_BOUNDARY = 1;

export const NO_CURSOR: TimelineCursor = {
  id: -1,
  start: 0,
  skip: 0,
  segEnd: 0,
  posture: 1,
  strip: -1,
  frame: -1,
};

/** Bakes whatever clips of the program are not baked yet. */
export const buildTimeline = (id: number, program: ClipProgram, look: Look): Timeline => {
  const clips = programClips(program);
  const segmentOf = ({ clip, when }: ProgramEntry): TimelineSegment => {
    const { loop, frameMs, pictures } = bakeClip(look, clip);
    // The end pose of a clip that plays once is the first pose of what follows.
    const frames = Math.max(1, loop ? pictures.length : pictures.length - 1);
    return {
      strip: clips.indexOf(clip),
      frameMs,
      frames,
      durMs: frames * frameMs,
      when: when?.reduce((mask, posture) => mask | POSTURE_BIT[posture], 0) ?? ALWAYS,
      posture: POSTURE_BIT[postureOf(clip)],
    };
  };
  const loop = program.loop.map(segmentOf);
  return {
    id,
    strips: clips.map((clip) => bakeClip(look, clip).pictures),
    intro: program.intro.map(segmentOf),
    loop,
    loopMs: loop.reduce((sum, { durMs }) => sum + durMs, 0),
    handover: program.handover === 'cut' ? HANDOVER_CUT : HANDOVER_BOUNDARY,
    mountPosture: POSTURE_BIT[program.mountPosture],
  };
};

export const skipMask = (intro: readonly TimelineSegment[], posture: number): number =>
  intro.reduce((mask, { when }, index) => (when & posture ? mask : mask | (1 << index)), 0);

/** Nothing once the intro is over, if there is no loop. */
export const locate = (
  { intro, loop, loopMs }: Timeline,
  elapsed: number,
  skip: number,
): { segment: TimelineSegment; start: number; frame: number } | null => {
  let start = 0;
  const found = (segment: TimelineSegment) => {
    const frame = Math.floor((elapsed - start) / segment.frameMs);
    return { segment, start, frame: Math.max(0, Math.min(segment.frames - 1, frame)) };
  };
  for (const [index, segment] of intro.entries()) {
    if (skip & (1 << index)) continue;
    if (start + segment.durMs > elapsed) return found(segment);
    start += segment.durMs;
  }
  if (loopMs <= 0) return null;
  start += Math.floor((elapsed - start) / loopMs) * loopMs;
  for (const [index, segment] of loop.entries()) {
    if (start + segment.durMs > elapsed || index === loop.length - 1) return found(segment);
    start += segment.durMs;
  }
  return null;
};

/** Moves on to a frame's time. The cursor stays the same record while its picture stays. */
export const advance = (
  playing: Timeline,
  pending: Timeline,
  cursor: TimelineCursor,
  timestamp: number,
): { timeline: Timeline; cursor: TimelineCursor } => {
  const isNewer = pending.id !== playing.id && pending.id !== cursor.id;
  const isDue =
    cursor.id < 0 || (isNewer && (pending.handover === HANDOVER_CUT || timestamp >= cursor.segEnd));
  const timeline = isDue ? pending : playing;
  const from = isDue ? takeOver(pending, cursor, timestamp) : cursor;
  const place = locate(timeline, timestamp - from.start, from.skip);
  if (!place) return { timeline, cursor: from };
  const {
    segment: { strip, posture, durMs },
    frame,
  } = place;
  const segEnd = from.start + place.start + durMs;
  const isSame = strip === from.strip && frame === from.frame && segEnd === from.segEnd;
  return { timeline, cursor: isSame ? from : { ...from, segEnd, posture, strip, frame } };
};

export const pictureAt = (
  { strips }: Timeline,
  { strip, frame }: TimelineCursor,
): Picture | undefined => strips[strip]?.[frame];

const takeOver = (
  timeline: Timeline,
  cursor: TimelineCursor,
  timestamp: number,
): TimelineCursor => {
  const isFresh = cursor.id < 0;
  const posture = isFresh ? timeline.mountPosture : cursor.posture;
  // At a boundary the new clock starts where the old segment ended, however late the frame is.
  const start = isFresh || timeline.handover === HANDOVER_CUT ? timestamp : cursor.segEnd;
  return {
    ...NO_CURSOR,
    id: timeline.id,
    start,
    skip: skipMask(timeline.intro, posture),
    segEnd: start,
    posture,
  };
};
