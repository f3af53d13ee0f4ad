/*
 * Builds a whole share card as a list of drawing operations, and tells the caller where to set the
 * caption's text and where the companion's square lies. Everything is drawn in layout units under
 * one scaling, back to front: room, companion, stickers, caption panel, heart. The text itself is
 * not drawn; its box, colours and font size are returned in pixels.
 */
import type { BadgeWords } from '../badges';
import type { Accessory } from '../composer/accessories';
import { composeCompanion } from '../composer/compose';
import { type DisplayList, multiply, scaled, translated } from '../display-list';
import { Pen } from '../drawing/pen';
import type { CompanionPose } from '../motion/pose';
import type { CompanionRig } from '../rigs/format';
import type { AnimalThemes } from '../themes/animals';
import type { Scheme } from '../themes/colors';
import { drawBackground } from './background';
import type { DigitScript } from './digits';
import { type Card, SHARE_LAYOUTS, SHARE_UNITS, type ShareFormat } from './layouts';
import { badgeSticker, captionPanel, heartMark, STICKER_COLORS, streakSticker } from './stickers';

export type ShareCardOptions = Readonly<{
  format: ShareFormat;
  /** The width of the image, in pixels. */
  size: number;
  theme: AnimalThemes;
  scheme: Scheme;
  pose: CompanionPose;
  accessory: Accessory | null;
  /** Without one there is no panel. */
  caption?: Readonly<{ direction: 'ltr' | 'rtl'; lines?: number }>;
  options: Readonly<{ streak?: number; badge?: BadgeWords; digits?: DigitScript }>;
  /** "none" leaves the place to a picture that the caller draws. */
  companion?: 'none' | 'vector';
}>;

export type ShareRect = Readonly<{ x: number; y: number; w: number; h: number }>;

/** Where and how the caller sets the caption's text. */
export type ShareCaption = Readonly<{
  rect: ShareRect;
  panel: ShareRect;
  rtl: boolean;
  align: 'start';
  maxLines: number;
  textColor: string;
  panelColor: string;
  fontSize: number;
}>;

/** All in pixels. */
export type ShareCardLayout = Readonly<{
  ops: DisplayList;
  width: number;
  height: number;
  caption: ShareCaption | null;
  /** The companion's square, whose lower edge is the line that it stands on. */
  companion: ShareRect;
}>;

export const composeShareCard = (rig: CompanionRig, request: ShareCardOptions): ShareCardLayout => {
  const { size, scheme, caption } = request;
  const { streak = 0, badge, digits = 'latin' } = request.options;
  const layout = SHARE_LAYOUTS[request.format];
  const { char, ground } = layout;
  const scale = size / SHARE_UNITS;
  const pen = new Pen(scale);
  // The direction comes from the caption, so a card without one is laid out left to right.
  const rtl = caption?.direction === 'rtl';
  const mirror = (x: number) => (rtl ? SHARE_UNITS - x : x);
  const card: Card = { pen, layout, theme: request.theme[scheme], rtl, mirror };
  const left = (SHARE_UNITS - char) / 2;

  pen.push(scaled(scale, scale));
  drawBackground(card);
  if (request.companion !== 'none') {
    // Puts the rig's own ground line on the card's. If that line lies nine tenths down the view
    // box, portrait gives 948 - 0.9 * 780 = 246.
    const top = ground - (char * (rig.ground.y - rig.viewBox.y)) / rig.viewBox.size;
    const look = {
      size: char * scale,
      room: scheme,
      background: false,
      accessory: request.accessory,
    };
    // The companion is composed in pixels already, so the outer scaling is undone here; otherwise
    // it would be scaled twice.
    pen.push(multiply(translated(left, top), scaled(1 / scale, 1 / scale)));
    pen.embed(composeCompanion(rig, request.pose, look));
    pen.pop();
  }
  // Zero, negative and fractional streaks get no sticker, which also keeps them from
  // `layoutDigits`, where the last two would throw. Higher counts stop at five digits.
  if (Number.isInteger(streak) && streak >= 1)
    streakSticker(card, Math.min(streak, STREAK_MAX), digits);
  if (badge) badgeSticker(card, badge);
  if (caption) captionPanel(card);
  // Drawn with or without a caption, and after the panel, which would otherwise cover it.
  heartMark(card);
  pen.pop();

  return {
    ops: pen.ops,
    width: size,
    height: (layout.height * size) / SHARE_UNITS,
    caption: caption ? captionOf(card, caption.lines) : null,
    companion: inPixels({ x: left, y: ground - char, w: char, h: char }, scale),
  };
};

const STREAK_MAX = 99_999;

const captionOf = (
  { pen, layout: { panel, mark }, theme, rtl }: Card,
  maxLines = 2,
): ShareCaption => {
  // Keeps the text 30 units clear of the heart on either side. In portrait the text runs from 96
  // to 806 with the heart's edge at 836; right to left it runs from 194 to 904, with the heart
  // ending at 164.
  const markRoom = 2 * mark.r + 28;
  const text = {
    x: panel.x + (rtl ? markRoom + 30 : 40),
    y: panel.y + 26,
    w: panel.w - 70 - markRoom,
    h: panel.h - 52,
  };
  return {
    rect: inPixels(text, pen.pxPerUnit),
    panel: inPixels(panel, pen.pxPerUnit),
    rtl,
    align: 'start',
    maxLines,
    textColor: STICKER_COLORS[theme.scheme].text,
    panelColor: STICKER_COLORS[theme.scheme].sticker,
    fontSize: Math.round((text.h / (maxLines === 1 ? 1.6 : 2.6)) * pen.pxPerUnit),
  };
};

const inPixels = ({ x, y, w, h }: ShareRect, scale: number): ShareRect => ({
  x: x * scale,
  y: y * scale,
  w: w * scale,
  h: h * scale,
});
