/*
 * Gives the flat garden its small movements: bobbing leaves, drifting clouds, butterflies and
 * fireflies. A movement is a list of keyframes with a period, which `Looping` plays from a given
 * phase, so things that share a loop can be at different points of it. `loopOf` makes the frames
 * from a function of an angle, and `flightOf` builds the flying figure on top of it. Loops that
 * move by pixels are made again when the garden's size changes.
 */
import { memo, useMemo, useState } from 'react';
import { View } from 'react-native';
import { type GardenKind, LEAF_COLORS } from '../vocabulary';
import { BUTTERFLY, CLOUD, FIREFLY, LEAF, LEAF_SHADOW } from './art/life';
import { type Land, unitOf } from './art/sky';
import { AT_ORIGIN, type Loop, Looping, sampled } from './motion';
import { Sprite } from './Sprite';

export const WaitingLeaf = memo(({ kind, unit, index }: LeafProps) => {
  // Its bobbing goes on evenly when a leaf before it is picked.
  const [phase] = useState(index * 0.13);
  // The leaf does not sink below its resting place: the lift goes from 0 to 1.2 units while the
  // scale goes from 0.96 to 1.04. The shadow is outside the loop and lies still.
  const bob = useMemo(
    () =>
      loopOf(3750, 16, (turn) => ({
        transform: `translateY(${-0.6 * unit * (1 + Math.sin(turn))}px) scale(${1 + 0.04 * Math.sin(turn)})`,
      })),
    [unit],
  );
  return (
    <View testID={`garden-leaf-${kind}`}>
      <Sprite art={LEAF_SHADOW} unit={unit} />
      <Looping loop={bob} phase={phase}>
        <Sprite art={LEAF} unit={unit} color={LEAF_COLORS[kind]} />
      </Looping>
    </View>
  );
});

/** They cross the whole sky, and come round again out of sight. */
export const Clouds = memo(({ world, height, part }: Land) => {
  // The phase is the share of the whole path, margins included, at which a cloud begins. With a
  // world of 820 and a height of 500, the margin is 90 and the path 1000, so `x` 0.24 gives (196.8
  // + 90) / 1000, about 0.29. A speed of 0.6 makes one crossing last 120 / 0.6 = 200 seconds.
  const clouds = useMemo(() => {
    const margin = 0.18 * height;
    const frames = [-margin, world + margin].map((x) => ({ transform: `translateX(${x}px)` }));
    return CLOUDS.map(({ x, speed, ...cloud }) => ({
      ...cloud,
      phase: (x * world + margin) / (world + 2 * margin),
      loop: { frames, periodMs: (2 * TURN_MS) / speed },
    }));
  }, [world, height]);
  return clouds.map(({ y, size, phase, loop }) => (
    <Looping key={y} loop={loop} phase={phase} style={{ top: y * height }}>
      <Sprite art={CLOUD} unit={(size * height) / 100} part={part} />
    </Looping>
  ));
});

export const Butterflies = memo((land: Land) => {
  const unit = unitOf(land);
  // A reach of 1.5 units carries them 13.5 units to either side and 6 up and down. `flightOf` uses
  // whole multiples of `turn`, so the end of the figure meets its beginning without a jump.
  const flight = useMemo(() => flightOf(1.5 * unit), [unit]);
  // Flight and wing beat need an element each, because both set `transform` and on one element
  // only one of them would hold.
  return BUTTERFLIES.map(({ x, y, phase, color }) => (
    <View key={x} style={[AT_ORIGIN, { start: x * land.world, top: y * land.height }]}>
      <Looping loop={flight} phase={phase}>
        <Looping loop={WING_BEAT} phase={phase}>
          <Sprite art={BUTTERFLY} unit={unit} color={color} />
        </Looping>
      </Looping>
    </View>
  ));
});

export const Fireflies = memo((land: Land) => {
  const unit = unitOf(land);
  // A dimming of 0.35 lets the opacity swing between 1 and 1 - 0.35 * 2 = 0.3, so a light grows
  // faint but does not go out.
  const flight = useMemo(() => flightOf(0.7 * unit, 0.35), [unit]);
  return FIREFLIES.map(({ x, y, phase }) => (
    <Looping
      key={x}
      loop={flight}
      phase={phase}
      style={{ start: x * land.world, top: y * land.height }}
    >
      <Sprite art={FIREFLY} unit={unit} />
    </Looping>
  ));
});

type LeafProps = { kind: GardenKind; unit: number; index: number };

const TURN_MS = 60_000;

/**
 * `y` is also the React key of a cloud, as `x` is for butterflies and fireflies, so no two entries
 * in a list may share it.
 */
const CLOUDS = [
  { x: 0.24, y: 0.15, size: 1, speed: 1 },
  { x: 0.48, y: 0.26, size: 0.7, speed: 0.6 },
  { x: 0.88, y: 0.19, size: 1.1, speed: 0.8 },
];

const BUTTERFLIES = [
  { x: 0.5, y: 0.42, phase: 0, color: '#F6C453' },
  { x: 0.76, y: 0.42, phase: 0.4, color: '#EE7FA8' },
];

/**
 * Spread evenly from 0.1 to 0.87 of the width, in turn at heights of 0.5, 0.55 and 0.6.
 */
const FIREFLIES = Array.from({ length: 8 }, (_, index) => ({
  x: 0.1 + 0.11 * index,
  y: 0.5 + 0.05 * (index % 3),
  phase: 0.21 * index,
}));

/** `turn` goes once round the circle in a period. */
const loopOf = (periodMs: number, count: number, frameAt: (turn: number) => Keyframe): Loop => ({
  periodMs,
  frames: sampled(count, (time) => frameAt(2 * Math.PI * time)),
});

/** A looping figure, twice across and three times up and down. `dimming` lets a light come and go. */
const flightOf = (reach: number, dimming = 0): Loop =>
  loopOf(TURN_MS, 120, (turn) => ({
    transform: `translate(${9 * reach * Math.sin(2 * turn)}px, ${4 * reach * Math.cos(3 * turn)}px)`,
    opacity: 1 - dimming * (1 - Math.cos(13 * turn)),
  }));

/**
 * The width goes from 1 down to 0.36 and back, as if the wings folded. This is worked out when the
 * module loads, so it has to stay below `loopOf`.
 */
const WING_BEAT = loopOf(520, 8, (turn) => ({
  transform: `rotate(14deg) scaleX(${0.68 + 0.32 * Math.cos(turn)})`,
}));
