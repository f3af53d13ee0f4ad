/*
 * Draws what lies on top of a share card: the streak pill, the tilted badge, the caption's panel
 * and the heart. The first three share a backing of shadow, fill and soft border, which is laid
 * down before their contents. Places come from the card's layout and pass through `mirror` where
 * they must change sides. The colours by scheme also serve the caption that the caller sets.
 */
import { type BadgeWords, composeBadge } from '../badges';
import { type Geometry, multiply, rotated, scaled, translated } from '../display-list';
import { moveCommands } from '../drawing/commands';
import { circle, heart, path, roundRect, traced } from '../drawing/geometry';
import { DIGIT_HEIGHT, DIGIT_STROKE, type DigitScript, layoutDigits } from './digits';
import type { Card } from './layouts';

export const STICKER_COLORS = {
  light: { sticker: '#FFFFFF', text: '#1D1B18', shadow: '#3E3548', shadowAlpha: 0.12 },
  dark: { sticker: '#1F1D1A', text: '#F4F1EC', shadow: '#000000', shadowAlpha: 0.35 },
};

/** A leaf and the number of days. The leaf leads in the card's direction. */
export const streakSticker = (card: Card, days: number, script: DigitScript): void => {
  const { pen, theme, rtl, mirror } = card;
  const { x, y, h } = card.layout.streak;
  const { glyphs, width } = layoutDigits(days, script);
  // Digits are half as high as the pill, and start a quarter of `h` down, which centres them.
  const scale = (0.5 * h) / DIGIT_HEIGHT;
  const [start, leaf, gap, end] = [0.3 * h, 0.56 * h, 0.14 * h, 0.27 * h];
  // The width counts advances only; the added stroke makes room for half a line at each end, and
  // the shift by half a stroke further down puts the first half inside.
  const digitsWidth = (width + DIGIT_STROKE) * scale;
  const whole = start + leaf + gap + digitsWidth + end;
  const digitsStart = x + start + leaf + gap;
  // Mirroring turns the right edge of the digits into their left one, so they still read from left
  // to right. In portrait, 10 days are 73.66 wide from 172, which becomes 754.34.
  const digitsLeft = rtl ? mirror(digitsStart + digitsWidth) : digitsStart;

  drawBacking(card, (down) => roundRect(mirror(x + whole / 2), y + h / 2 + down, whole, h, h / 2));
  drawLeaf(card, mirror(x + start + leaf / 2), y + h / 2, leaf);
  pen.push(
    multiply(translated(digitsLeft + (DIGIT_STROKE / 2) * scale, y + h / 4), scaled(scale, scale)),
  );
  for (const { glyph, x: left } of glyphs) {
    for (const stroke of glyph.strokes)
      pen.stroke(traced(moveCommands(stroke, left, 0)), theme.accent, DIGIT_STROKE);
    for (const dot of glyph.dots) pen.fill(circle(left + dot.x, dot.y, dot.r), theme.accent);
  }
  pen.pop();
};

export const badgeSticker = (card: Card, { shape, icon, tone }: BadgeWords): void => {
  const { pen, theme, rtl, mirror } = card;
  const { cx, cy, size } = card.layout.badge;
  const unit = 1 / pen.pxPerUnit;
  drawBacking(card, (down) => circle(mirror(cx), cy + down, 0.58 * size));
  pen.push(
    multiply(
      translated(mirror(cx), cy),
      rotated(rtl ? -8 : 8),
      translated(-size / 2, -size / 2),
      scaled(unit, unit),
    ),
  );
  pen.embed(
    composeBadge({
      shape,
      icon,
      tone,
      earned: true,
      size: size * pen.pxPerUnit,
      room: theme.scheme,
    }),
  );
  pen.pop();
};

export const captionPanel = (card: Card): void => {
  const { x, y, w, h } = card.layout.panel;
  // Not mirrored, as the panel leaves 56 units free at both sides.
  drawBacking(card, (down) => roundRect(x + w / 2, y + h / 2 + down, w, h, 40), {
    drop: 8,
    width: 4,
    alpha: 0.6,
  });
};

/** The heart is left plain: at this size any line on it reads as a crack. */
export const heartMark = ({ pen, layout: { mark }, theme, mirror }: Card): void => {
  const [x, y, k] = [mirror(mark.cx), mark.cy, mark.r / 40];
  const disc = circle(x, y, mark.r);
  pen.fill(disc, theme.accent);
  pen.fill(heart(x, y, k), theme.onAccent);
  pen.stroke(disc, STICKER_COLORS[theme.scheme].sticker, 5);
};

const drawBacking = (
  { pen, theme }: Card,
  shapeAt: (down: number) => Geometry,
  { drop, width, alpha } = { drop: 6, width: 5, alpha: 1 },
) => {
  const { sticker, shadow, shadowAlpha } = STICKER_COLORS[theme.scheme];
  const shape = shapeAt(0);
  // The shadow is the same shape set lower, so it has to come first, or it would cover the
  // sticker.
  pen.fill(shapeAt(drop), shadow, shadowAlpha);
  pen.fill(shape, sticker);
  pen.stroke(shape, theme.accentSoft, width, alpha);
};

const drawLeaf = ({ pen, theme }: Card, x: number, y: number, size: number) => {
  // Runs from -1 to 1 over the leaf's square, with 0 in the middle. Only the leaf's place is
  // mirrored by the caller, so its tip points up and right in both directions.
  const at = (across: number, down: number) =>
    [x + (across * size) / 2, y + (down * size) / 2] as const;
  pen.fill(
    path(
      ['M', ...at(-0.8, 0.8)],
      ['C', ...at(-0.9, -0.2), ...at(-0.1, -0.9), ...at(0.85, -0.85)],
      ['C', ...at(0.9, 0.1), ...at(0.2, 0.9), ...at(-0.8, 0.8)],
      ['Z'],
    ),
    theme.accentSoft,
  );
  pen.stroke(
    path(['M', ...at(-0.64, 0.64)], ['Q', x, y, ...at(0.44, -0.44)]),
    STICKER_COLORS[theme.scheme].sticker,
    4,
  );
};
