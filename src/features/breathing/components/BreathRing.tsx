/*
 * Draws the ring that grows and shrinks with the breath. The curve of one breath is sampled into
 * keyframes when the module loads, and the browser repeats them endlessly. The exercise's anchor
 * only says how much time has passed and whether it runs, and each change of it starts, halts and
 * repositions the animation, so React need not render per frame.
 */
import { breathLevel, breathPhaseAt } from '@design/companion/core';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import type { ObservableStore } from '@/platform/observable';
import { elementOf, radii, usePalette, withAlpha } from '@/ui';
import type { BreathAnchor } from '../exercise';
import { CYCLE_MS } from '../timer';

/** The discs at empty lungs; full ones are 1. */
export const RING_MIN_SCALE = 0.62;

/**
 * The colour must be a six-digit hex value, because two alpha digits are appended to it below.
 */
type Look = { size: number; color: string };

/** The browser moves the discs by itself: a busy script costs the ring no frame. */
export const BreathRing = ({
  anchor,
  ...look
}: Look & { anchor: ObservableStore<BreathAnchor> }) => {
  const discs = useRef<View>(null);
  const { accent } = usePalette();
  useLayoutEffect(() => {
    const breath = elementOf(discs)?.animate(ONE_BREATH, {
      duration: CYCLE_MS,
      iterations: Infinity,
    });
    // Without an element to animate the discs simply stand still.
    if (!breath) return;
    const follow = ({ elapsedMs, running }: BreathAnchor) => {
      if (running) breath.play();
      else breath.pause();
      // Set after play or pause, so that a pause rests exactly on the anchor's time. The time
      // covers the whole run, and the endless iterations wrap it: with breaths of 14 seconds, 15
      // 000 ms is one second into the second breath.
      breath.currentTime = elapsedMs;
    };
    // Applied once by hand, so that a ring mounted in the middle of a run joins at the right
    // point.
    follow(anchor.getState());
    const stopFollowing = anchor.subscribe(follow);
    return () => {
      stopFollowing();
      breath.cancel();
    };
  }, [anchor]);
  return (
    <Track {...look}>
      <View ref={discs} style={LAYER} testID="breath-ring">
        <Discs {...look} glow={withAlpha(accent, 0.25)} />
      </View>
    </Track>
  );
};

/** The ring at empty lungs, standing still. */
export const BreathBackdrop = ({ size, color }: Look) => (
  <Track size={size} color={color}>
    <Discs size={size * RING_MIN_SCALE} color={color} />
  </Track>
);

/**
 * Mere decoration: hidden from screen readers, and touches pass through it. The thin outer circle
 * has the full size and stays outside the scaled layer, marking how far the breath can go.
 */
const Track = ({ size, color, children }: Look & { children: ReactNode }) => (
  <View aria-hidden style={[LAYER, { pointerEvents: 'none' }]}>
    <View style={[circle(size), { borderWidth: 1, borderColor: `${color}40` }]} />
    {children}
  </View>
);

/**
 * The alpha doubles as the key, so each disc needs its own. The glow appears only when a colour
 * for it is given, which the still backdrop does not do.
 */
const Discs = ({ size, color, glow }: Look & { glow?: string }) =>
  DISCS.map(({ share, alpha, glows }) => (
    <View
      key={alpha}
      style={[
        circle(size * share),
        { backgroundColor: color + alpha },
        glows && glow !== undefined && { boxShadow: `0 0 30px ${glow}` },
      ]}
    />
  ));

/**
 * Widest first, as later discs are painted over earlier ones.
 */
const DISCS = [
  { share: 0.93, alpha: '1A', glows: false },
  { share: 0.73, alpha: '24', glows: false },
  { share: 0.53, alpha: '38', glows: true },
];

/**
 * Should divide CYCLE_MS evenly, so that the last keyframe falls on the end of the breath.
 */
const KEYFRAME_MS = 100;

/**
 * The extra entry includes both ends of the breath. Keyframes without offsets are spread evenly,
 * so the index alone sets the time. A level of 0 gives a scale of 0.62, 0.5 gives 0.81 and 1 gives
 * 1.
 */
const ONE_BREATH = Array.from({ length: CYCLE_MS / KEYFRAME_MS + 1 }, (_, index) => {
  const level = breathLevel(breathPhaseAt(index * KEYFRAME_MS));
  return { transform: `scale(${RING_MIN_SCALE + (1 - RING_MIN_SCALE) * level})` };
});

const LAYER: ViewStyle = {
  position: 'absolute',
  width: '100%',
  height: '100%',
  alignItems: 'center',
  justifyContent: 'center',
};

const circle = (side: number): ViewStyle => ({
  position: 'absolute',
  width: side,
  height: side,
  borderRadius: radii.pill,
});
