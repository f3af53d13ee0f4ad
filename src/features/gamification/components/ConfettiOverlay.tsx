/*
 * Plays one burst of 18 falling pieces with the Web Animations API. Each path is computed
 * beforehand from the piece's index, without chance, and handed to the browser as keyframes. The
 * flights start in a layout effect, once the pieces are in the DOM, and are cancelled on unmount.
 */
import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react';
import { useAppSize } from '@/ui';

export const CONFETTI_MS = 2400;

/** One burst over the whole screen. The browser moves the pieces, so a busy script stops none. */
export const ConfettiOverlay = () => {
  const overlay = useRef<HTMLDivElement>(null);
  // A turn of the phone does not start it again.
  const [{ width, height }] = useState(useAppSize());
  useLayoutEffect(() => {
    // A div and its flight are matched by index, so the overlay may hold nothing but the pieces,
    // in the order of PIECES.
    const flights = PIECES.map((piece, index) =>
      overlay.current?.children[index]?.animate(flightOf(piece, width, height), CONFETTI_MS),
    );
    return () => {
      for (const flight of flights) flight?.cancel();
    };
  }, [width, height]);
  return (
    <div ref={overlay} dir="ltr" aria-hidden data-testid="confetti" style={OVERLAY}>
      {PIECES.map(({ x, color, wide }) => (
        <div
          key={x}
          style={{ ...PIECE, width: wide ? 10 : 6, height: wide ? 6 : 10, background: color }}
        />
      ))}
    </div>
  );
};

const COLORS = ['#F2B84B', '#7FC4AE', '#F49AC1', '#8FB8F2', '#C9A7EB', '#F7D774'];

/**
 * The first four x values are 0, 0.618, 0.236 and 0.854, spread over the width. They are React
 * keys too and must stay distinct.
 */
const PIECES = Array.from({ length: 18 }, (_, i) => ({
  x: (i * 0.618034) % 1,
  delay: ((7 * i) % 18) / 54,
  drift: ((i % 5) - 2) * 12,
  spin: (180 + (i % 4) * 90) * (i % 2 === 0 ? 1 : -1),
  color: COLORS[i % COLORS.length],
  wide: i % 3 === 0,
}));

const KEYFRAMES = 48;

const flightOf = (piece: (typeof PIECES)[number], width: number, height: number): Keyframe[] =>
  Array.from({ length: KEYFRAMES + 1 }, (_, frame) => {
    const progress = 1 - (1 - frame / KEYFRAMES) ** 2;
    // A piece's own progress: 0 until its delay is over, and 1 in the last frame whatever the
    // delay. Halfway through the frames progress is 0.75, so a delay of 1/6 gives 0.7.
    const t = Math.max(0, (progress - piece.delay) / (1 - piece.delay));
    const x = piece.x * width + piece.drift * Math.sin(6 * t);
    return {
      opacity: t === 0 ? 0 : Math.min(1, (1 - t) / 0.15),
      transform: `translate(${x}px, ${t * 0.7 * height - 24}px) rotate(${piece.spin * t}deg)`,
    };
  });

const OVERLAY: CSSProperties = {
  position: 'absolute',
  inset: 0,
  overflow: 'hidden',
  pointerEvents: 'none',
};

/**
 * A finished flight no longer sets the opacity, so the 0 here keeps the pieces hidden afterwards.
 */
const PIECE: CSSProperties = { position: 'absolute', top: 0, borderRadius: 2, opacity: 0 };
