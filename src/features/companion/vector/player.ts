import type { ClipId } from '@design/companion/core';
import type { Picture } from '@/ui/canvas';
import type { CompanionMood } from '../moods';
import { bakeInBackground, isBaked, keyOf, type Look, type Scheduler } from './bake';
import {
  backgroundBakeSet,
  type ClipProgram,
  hasVariety,
  moodProgram,
  reactionProgram,
  VARIETY_CLIPS,
} from './playback';
import { advance, buildTimeline, NO_CURSOR, pictureAt } from './timeline';

export type PlayerInputs = Readonly<{
  look: Look;
  mood: CompanionMood;
  reactionKey: number;
  reactionClip: ClipId;
}>;

/** Decides what a moving companion plays, and which picture that is at each frame. */
export type Player = {
  picture: () => Picture;
  /** A reaction or a new look cuts in at once; a new mood waits for the end of the clip. */
  update: (inputs: PlayerInputs) => void;
  /** Prepares what may be asked for later; the answer calls it off. */
  bakeAhead: (warmUp: readonly ClipId[]) => () => void;
  /** True when another picture is due. */
  tick: (timestamp: number) => boolean;
};

/** For the bakes that start afterwards; none brings the ordinary timer back. */
export const setBackgroundBakeScheduler = (scheduler?: Scheduler): void => {
  backgroundScheduler = scheduler;
};

let backgroundScheduler: Scheduler | undefined;

export const createPlayer = (first: PlayerInputs): Player => {
  let inputs = first;
  const isVarietyBaked = () => VARIETY_CLIPS.every((clip) => isBaked(inputs.look, clip));
  let variety = isVarietyBaked();
  let isVarietyWaiting = false;
  let playing = buildTimeline(0, moodProgram(inputs.mood, { variety }), inputs.look);
  let track = playing;
  let cursor = NO_CURSOR;
  // Not the first strip's picture: that is of sitting down, which whoever sits or sleeps skips.
  const opening = pictureAt(playing, advance(playing, track, cursor, 0).cursor);
  if (!opening) throw new Error('A companion timeline needs at least one frame');
  let picture = opening;

  const play = (program: ClipProgram) => {
    track = buildTimeline(track.id + 1, program, inputs.look);
  };

  const bringVariety = () => {
    isVarietyWaiting = false;
    if (variety || !hasVariety(inputs.mood)) return;
    variety = true;
    play(moodProgram(inputs.mood, { variety }));
  };

  return {
    picture: () => picture,
    update: (next) => {
      const { mood, reactionKey, reactionClip } = next;
      const reacts = reactionKey !== inputs.reactionKey && reactionKey > 0;
      const looksOther = keyOf(next.look) !== keyOf(inputs.look);
      const feelsOther = mood !== inputs.mood;
      inputs = next;
      if (!reacts && !looksOther && !feelsOther) return;
      variety = isVarietyBaked();
      isVarietyWaiting = false;
      if (reacts) play(reactionProgram(mood, reactionClip, { variety }));
      else play({ ...moodProgram(mood, { variety }), ...(looksOther && { handover: 'cut' }) });
    },
    bakeAhead: (warmUp) =>
      bakeInBackground(
        inputs.look,
        backgroundBakeSet(inputs.mood, warmUp),
        () => {
          // A reaction that no frame has picked up yet would be replaced and never seen.
          if (track === playing) bringVariety();
          else isVarietyWaiting = true;
        },
        backgroundScheduler,
      ),
    tick: (timestamp) => {
      ({ timeline: playing, cursor } = advance(playing, track, cursor, timestamp));
      if (isVarietyWaiting && track === playing) bringVariety();
      const before = picture;
      picture = pictureAt(playing, cursor) ?? picture;
      return picture !== before;
    },
  };
};
