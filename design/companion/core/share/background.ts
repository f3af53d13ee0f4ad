/*
 * Paints the backdrop of a share card from back to front: wall and panelling, an arched window
 * with its view, a string of flags, and the floor with a rug. Sizes come from the card's layout in
 * units of a 1000-wide card, so the same code serves both formats. The scheme alone picks the sky,
 * and the card's `mirror` turns the view's light, clouds and stars around for right-to-left cards.
 */
import type { Geometry } from '../display-list';
import { type Pair, QUARTER_CIRCLE } from '../drawing/commands';
import { circle, oval, ovalAt, path, rect, roundRect, star } from '../drawing/geometry';
import { BLACK, mixHex, WHITE } from '../themes/colors';
import { SKIES, STARLIGHT } from '../themes/daylight';
import { PROP_PALETTES } from '../themes/props';
import { type Card, SHARE_UNITS } from './layouts';

/** The room behind the companion: by day in the light scheme, by night in the dark one. */
export const drawBackground = (card: Card): void => {
  const { pen, layout, theme } = card;
  // The rail sits a fifth of the companion's side above the floor: 880 - 156 = 724 in portrait,
  // 676 - 120 = 556 in square.
  const rail = layout.floorTop - 0.2 * layout.char;
  pen.fill(band(0, layout.floorTop), theme.roomWall);
  pen.fill(band(rail, layout.floorTop), mixHex(theme.roomWall, theme.roomTrim, 0.14));
  pen.fill(band(rail - 5, rail + 5), mixHex(theme.roomWall, theme.roomTrim, 0.4));
  drawWindow(card);
  drawBunting(card);
  drawFloor(card);
};

const band = (top: number, bottom: number) => rect(0, top, SHARE_UNITS, bottom);

/**
 * Two cubic curves form a half circle over straight sides. The sides start at `top + w / 2`, so
 * `h` must be at least half of `w`, or they would run upward.
 */
const archPath = (cx: number, top: number, w: number, h: number): Geometry => {
  const half = w / 2;
  const k = QUARTER_CIRCLE * half;
  return path(
    ['M', cx - half, top + h],
    ['L', cx - half, top + half],
    ['C', cx - half, top + half - k, cx - k, top, cx, top],
    ['C', cx + k, top, cx + half, top + half - k, cx + half, top + half],
    ['L', cx + half, top + h],
    ['Z'],
  );
};

const drawWindow = (card: Card) => {
  const { pen, theme } = card;
  const { cx, top, w, h } = card.layout.window;
  // 18 units wider than the glass at each side and at the top, while both end at the same lower
  // edge.
  const frame = archPath(cx, top - 18, w + 36, h + 18);
  const sill = roundRect(cx, top + h + 16, w + 90, 26, 13);
  // In both layouts this is below the start of the straight sides (408.5 against 370 in portrait),
  // so a bar of the full width meets the frame.
  const barY = top + 0.55 * h;
  pen.fill(frame, theme.windowFrame);
  pen.stroke(frame, theme.roomLine, 5, 0.5);
  pen.clip(archPath(cx, top, w, h));
  drawView(card);
  pen.pop();
  pen.fill(rect(cx - 5, top, cx + 5, top + h), theme.windowFrame);
  pen.fill(rect(cx - w / 2, barY - 5, cx + w / 2, barY + 5), theme.windowFrame);
  pen.fill(sill, theme.roomTrim);
  pen.stroke(sill, theme.roomLine, 5, 0.5);
};

// Across from the window's middle and down from its top, as shares of it; then the size.
const CLOUDS = [
  [-0.22, 0.36, 1.6],
  [0.12, 0.5, 1.1],
] as const;
const STARS = [
  [-0.3, 0.2, 9],
  [-0.1, 0.12, 6],
  [-0.22, 0.42, 7],
  [0.34, 0.46, 6],
  [0.06, 0.32, 5],
] as const;

const drawView = ({ pen, layout, theme: { scheme }, mirror }: Card) => {
  const { cx, top, w, h } = layout.window;
  const [left, right, bottom] = [cx - w / 2, cx + w / 2, top + h];
  const sky = scheme === 'light' ? SKIES.day : SKIES.night;
  const glass = rect(left, top, right, bottom);
  // The window is centred on the card, so mirroring keeps these points within it: in portrait the
  // light's x of 605.6 becomes 394.4. The hills are not mirrored.
  const at = (across: number, down: number): Pair => [mirror(cx + across * w), top + down * h];
  const foot = [['L', right, bottom], ['L', left, bottom], ['Z']] as const;

  pen.linear(
    glass,
    [0, top],
    [0, bottom],
    [
      [sky.top, 1, 0],
      [sky.horizon, 1, 1],
    ],
  );
  pen.fill(circle(...at(0.24, 0.26), 34), sky.light, 0.35);
  pen.fill(circle(...at(0.24, 0.26), 22), sky.light);
  if (sky.extras === 'clouds') {
    for (const [across, down, k] of CLOUDS) {
      for (const puff of cloud(...at(across, down), k)) pen.fill(puff, WHITE, 0.92);
    }
  } else {
    for (const [across, down, reach] of STARS)
      pen.fill(star(...at(across, down), reach, 0.16), STARLIGHT, 0.9);
  }
  pen.fill(
    path(
      ['M', left, bottom - 70],
      ['Q', left + 0.3 * w, bottom - 120, left + 0.58 * w, bottom - 78],
      ['Q', left + 0.8 * w, bottom - 46, right, bottom - 92],
      ...foot,
    ),
    sky.hills,
  );
  pen.fill(
    path(
      ['M', left, bottom - 34],
      ['Q', left + 0.45 * w, bottom - 82, right, bottom - 40],
      ...foot,
    ),
    mixHex(sky.hills, PROP_PALETTES[scheme].hill, 0.18),
  );
  // Comes last so that it dims the whole view, light and stars included.
  if (scheme === 'dark') pen.fill(glass, BLACK, 0.16);
};

const cloud = (x: number, y: number, k: number) => [
  ovalAt(x, y, 22 * k, 11 * k),
  oval(x - 30 * k, y - 4 * k, x - 2 * k, y + 10 * k),
  oval(x + 2 * k, y - 4 * k, x + 32 * k, y + 10 * k),
];

const FLAGS = 7;

const drawBunting = ({ pen, theme }: Card) => {
  // The points of the stroked curve below, whose control point (500, 82) gives the 104; x grows
  // evenly since 500 is halfway. Both must change together, or the flags come off the string.
  const onString = (u: number): Pair => [250 + 500 * u, 30 + 104 * u * (1 - u)];
  const pale = mixHex(theme.roomDecor, WHITE, theme.scheme === 'light' ? 0.6 : 0.25);
  pen.stroke(path(['M', 250, 30], ['Q', 500, 82, 750, 30]), theme.roomLine, 4, 0.45);
  for (const x of [250, 750])
    pen.fill(circle(x, 30, 7), mixHex(theme.roomTrim, theme.roomLine, 0.3));
  for (let index = 0; index < FLAGS; index += 1) {
    // Each flag takes the middle 70 percent of its seventh of the string: 50 units wide, with gaps
    // of about 21.
    const [from, to] = [onString((index + 0.15) / FLAGS), onString((index + 0.85) / FLAGS)];
    const [x, y] = [(from[0] + to[0]) / 2, (from[1] + to[1]) / 2];
    // The middle flag reaches down to about y 100. The square format's window frame starts at 74,
    // so the flags must be drawn after the window to hang in front of it.
    const flag = path(
      ['M', ...from],
      ['L', ...to],
      ['Q', x + 4, y + 30, x, y + 44],
      ['Q', x - 4, y + 30, ...from],
      ['Z'],
    );
    pen.fill(flag, index % 2 === 0 ? theme.roomDecor : pale);
    pen.stroke(flag, theme.roomLine, 3, 0.4);
  }
};

const drawFloor = ({ pen, layout: { floorTop, height, char, ground }, theme }: Card) => {
  pen.fill(band(floorTop - 16, floorTop), theme.roomTrim);
  pen.fill(band(floorTop, height), theme.roomFloor);
  pen.fill(band(floorTop, floorTop + 14), mixHex(theme.roomFloor, theme.roomTrim, 0.35));
  for (const share of [0.3, 0.62]) {
    const y = floorTop + share * (height - floorTop);
    pen.fill(band(y - 1.5, y + 1.5), theme.roomLine, 0.14);
  }
  const ring = mixHex(theme.roomDecor, WHITE, theme.scheme === 'light' ? 0.5 : 0.25);
  // The rug is centred on the line that the companion stands on, and is drawn after the floor
  // lines, as in the square format one of them runs under its lower edge.
  pen.fill(ovalAt(SHARE_UNITS / 2, ground, 0.44 * char, 40), theme.roomDecor);
  pen.stroke(ovalAt(SHARE_UNITS / 2, ground, 0.86 * 0.44 * char, 28), ring, 6);
};
