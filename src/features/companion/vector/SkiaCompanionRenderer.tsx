/*
 * Draws the companion in one of three ways: a single picture under reduced motion, the breathing
 * guide while a breath is given, and otherwise a player that runs through clips. All three work
 * from one memoized `look`. The two moving ones swap pictures through `repaint` without a React
 * render, and do so only while their screen is focused.
 */
import { breatheGuideStill, type ClipId } from '@design/companion/core';
import { useCallback, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { everyFrame } from '@/platform/frames';
import { useScreenFocused } from '@/ui';
import { Canvas } from '@/ui/canvas';
import type { Breath } from '../breath';
import type { CompanionMood } from '../moods';
import type { CompanionRendererProps } from '../renderer';
import { rigFor } from '../rigs';
import { bakeBreatheGuide, type Look, picturePose } from './bake';
import { PictureCanvas, useLivePicture } from './PictureCanvas';
import { guideFrameIndex, stillPose } from './playback';
import { createPlayer, type PlayerInputs } from './player';

/** Draws the chosen animal from its rig, in the place of Zizu's pictures. */
export const SkiaCompanionRenderer = (props: CompanionRendererProps) => {
  const { animal, size, room, accessory, mood, breath, reactionKey, reactionClip } = props;
  // Its identity has to hold between renders: a fresh object each time would record the still
  // picture again and restart the baking ahead.
  const look = useMemo(() => ({ animal, size, room, accessory }), [animal, size, room, accessory]);
  // Tested before `breath`, so reduced motion wins and a breathing exercise is shown as a still
  // too.
  if (props.reducedMotion) {
    return (
      <StillCompanion
        {...{ look, mood }}
        isBreathing={breath !== undefined}
        clip={props.reacting ? reactionClip : undefined}
      />
    );
  }
  if (breath) return <BreathingCompanion look={look} breath={breath} />;
  return <AnimatedCompanion {...{ look, mood, reactionKey, reactionClip }} warmUp={props.warmUp} />;
};

type StillProps = { look: Look; mood: CompanionMood; isBreathing: boolean; clip?: ClipId };

const StillCompanion = ({ look, mood, isBreathing, clip }: StillProps) => {
  // While breathing, mood and clip have no influence on the pose.
  const picture = useMemo(() => {
    const rig = rigFor(look.animal);
    return picturePose(
      rig,
      isBreathing ? breatheGuideStill(rig) : stillPose(rig, mood, clip),
      look,
    );
  }, [look, mood, isBreathing, clip]);
  return <PictureCanvas picture={picture} size={look.size} testID="companion-still" />;
};

const BreathingCompanion = ({ look, breath }: { look: Look; breath: Breath }) => {
  const isFocused = useScreenFocused();
  const strip = useMemo(() => bakeBreatheGuide(look), [look]);
  // Returns the same object for the same moment of the strip, which lets the effect below compare
  // pictures by identity.
  const current = useCallback(() => {
    const picture = strip[guideFrameIndex(breath.getState())] ?? strip[0];
    if (!picture) throw new Error('breathe_guide needs at least one frame');
    return picture;
  }, [strip, breath]);
  const { canvas, repaint } = useLivePicture(current);

  // The breath may have moved on while the screen was out of focus, so the current picture is
  // painted first. After that, a change of state that lands on the same picture costs no repaint.
  useEffect(() => {
    if (!isFocused) return;
    let shown = current();
    repaint();
    return breath.subscribe(() => {
      if (current() === shown) return;
      shown = current();
      repaint();
    });
  }, [isFocused, breath, current, repaint]);

  return <Canvas {...canvas} width={look.size} height={look.size} testID="companion-breathing" />;
};

type AnimatedProps = PlayerInputs & { warmUp?: readonly ClipId[] };

const AnimatedCompanion = ({
  look,
  mood,
  reactionKey,
  reactionClip,
  warmUp = [],
}: AnimatedProps) => {
  const isFocused = useScreenFocused();
  // Created once with the first inputs; later ones reach it through `update`.
  const [player] = useState(() => createPlayer({ look, mood, reactionKey, reactionClip }));
  const { canvas, repaint } = useLivePicture(player.picture);

  // A layout effect, because it has to run before the effect that bakes ahead: `bakeAhead` reads
  // the look and mood that the player holds at that moment.
  useLayoutEffect(
    () => player.update({ look, mood, reactionKey, reactionClip }),
    [player, look, mood, reactionKey, reactionClip],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new look needs its own clips, and a new list of the same clips does not
  useEffect(() => player.bakeAhead(warmUp), [player, look, warmUp.join()]);

  // `tick` answers true only when the picture has changed, so a frame that shows the same one is
  // not painted again.
  useEffect(() => {
    if (!isFocused) return;
    return everyFrame((timestamp) => {
      if (player.tick(timestamp)) repaint();
    });
  }, [isFocused, player, repaint]);

  return <Canvas {...canvas} width={look.size} height={look.size} testID="companion-animated" />;
};
