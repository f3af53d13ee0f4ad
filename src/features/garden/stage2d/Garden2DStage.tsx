/*
 * Runs the flat garden, where a touch becomes a walk. The selection changes at once, but a pick or
 * an arrival is told to the screen only when the walk ends. The walker's store holds the current
 * walk, and the sky, the land and Zizu are all moved by that one walk, which keeps them in step.
 * Requests from the screen come in through the handle and change only what Zizu does, not where he
 * goes.
 */
import { useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { View } from 'react-native';
import { useStore } from 'zustand';
import { realTimers, systemMonotonic } from '@/platform/time';
import { useReducedMotion } from '@/ui';
import type { GardenStageProps } from '../stage';
import { type GardenLeaf, type GardenPoint, PLACE_POSES, PLACES } from '../vocabulary';
import { treeSize } from './art/plants';
import { unitOf } from './art/sky';
import { GardenFront, GardenScene, GardenSky, SKY_SCREENS } from './GardenScene';
import { cameraOffset, leafSpot, touchAt, WORLD_SCREENS } from './lawn';
import { Following } from './motion';
import { TouchLayer } from './TouchLayer';
import { useSeenPlaces } from './use-seen';
import { WalkingZizu } from './WalkingZizu';
import { createWalker, type Step } from './walker';

/** The flat garden, two screens wide. The view follows Zizu, who walks to whatever is touched. */
export const Garden2DStage = ({ ref, ...props }: GardenStageProps) => {
  const { width, height, part, gifts, waiting, selected, mood, onSelect, onZizu } = props;
  const world = Math.round(width * WORLD_SCREENS);
  const isStill = useReducedMotion();
  // The walker is kept in state, so it lasts as long as the stage is mounted. Leaves that come
  // later do not change where he began.
  const [walker] = useState(() =>
    createWalker({ start: startPoint(waiting), timers: realTimers, now: systemMonotonic }),
  );
  const walk = useStore(walker.store, (state) => state.walk);
  const { stages, wilt } = useSeenPlaces(props, walker);
  // `stop` is handed over without its object, so it must not depend on `this`. It runs when the
  // stage goes away, for instance when the screen is left.
  useEffect(() => {
    walker.show('wave');
    return walker.stop;
  }, [walker]);
  useImperativeHandle(ref, () => ({
    act: (action) => (action === 'cheer' ? walker.cheer() : walker.show('water')),
  }));

  // An arrival is told to the screen as it is then, not as it was at the touch.
  const latest = useRef(props);
  // There is no dependency list on purpose: it has to run after each render to keep the props
  // fresh for a walk already under way.
  useEffect(() => {
    latest.current = props;
  });
  const onTouch = (point: GardenPoint) => {
    const { trunk, crown } = treeSize(stages.workout);
    // Turns the height of the crown's middle from drawing units into a share of the stage's
    // height. With a trunk of 10, a crown of 20, a unit of 6 px and a height of 600, it is (10 +
    // 10) * 6 / 600 = 0.2. It uses the stages that are being shown, so the touch fits the tree in
    // sight.
    const crownRise = ((trunk + crown / 2) * unitOf({ world, height, part })) / height;
    const touch = touchAt(point, waiting, world / height, crownRise);
    // Touching a leaf or the bare lawn clears the selection.
    onSelect(touch.kind === 'place' ? touch.place : null);
    switch (touch.kind) {
      // The leaf may be picked from the controls while he is still on his way; `onPick` ignores
      // one that no longer waits.
      case 'leaf':
        return walker.walkTo(touch.spot, isStill, () => {
          latest.current.onPick(touch.leaf);
          walker.cheer();
        });
      case 'place':
        return walker.walkTo(PLACES[touch.place].stand, isStill, () => {
          latest.current.onArrived(touch.place);
          walker.show(PLACE_POSES[touch.place]);
        });
      case 'lawn':
        return walker.walkTo(touch.spot, isStill);
    }
  };
  const greet = () => {
    onZizu();
    walker.cheer();
  };

  const camera = useCallback(
    ({ x }: Step) => `translateX(${-cameraOffset(x, world, width)}px)`,
    [world, width],
  );
  // The sky is narrower than the garden and passes more slowly, which makes it seem far away.
  const farCamera = useCallback(
    ({ x }: Step) => `translateX(${-cameraOffset(x, world, width) * SKY_PACE}px)`,
    [world, width],
  );
  return (
    <View testID="garden-2d" style={{ width, height }}>
      <Following walk={walk} transformAt={farCamera}>
        <GardenSky world={Math.ceil(width * SKY_SCREENS)} height={height} part={part} />
      </Following>
      <Following walk={walk} transformAt={camera} style={{ width: world, height }}>
        <GardenScene {...{ world, height, part, stages, wilt, gifts, waiting, selected }} />
        <TouchLayer onTouch={onTouch} />
        <WalkingZizu walker={walker} world={world} height={height} mood={mood} onPress={greet} />
        <GardenFront world={world} height={height} part={part} />
      </Following>
    </View>
  );
};

/**
 * The spare width of the sky over that of the garden, so both reach their ends together. With 1.35
 * and 2 screens it is 0.35: when the garden has moved one whole screen, the sky has moved 0.35 of
 * one.
 */
const SKY_PACE = (SKY_SCREENS - 1) / (WORLD_SCREENS - 1);

const START = { x: 0.5, y: 0.8 };

/** He begins a step aside where he would stand in front of the only leaves there are. */
const startPoint = (waiting: readonly GardenLeaf[]): GardenPoint => {
  // A leaf at 0.55, 0.7 is hidden, being 0.05 aside and above 0.83. One at 0.55, 0.85 lies before
  // his feet and stays in sight.
  const isHidden = ({ x, y }: GardenPoint) => Math.abs(x - START.x) < 0.07 && y < START.y + 0.03;
  // `every` is true for an empty list, so without the check of the length he would step aside for
  // no leaf at all.
  const hidesAll = waiting.length > 0 && waiting.map(leafSpot).every(isHidden);
  return hidesAll ? { ...START, x: 0.36 } : START;
};
