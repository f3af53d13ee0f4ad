/*
 * Draws the room's window with the sky of a given time of day, and the curtains beside it. The
 * window paints its frame first, then the view inside a clip to the glass, and last the bars and
 * the sill on top. The view is placed by shares of the glass, and its colours, light and extras
 * come from the entry in `SKIES`. The cloud shape is also used outside the window.
 */
import { mapCommands, type Pair, parseCommands } from '../drawing/commands';
import { circle, line, ovalAt, path, rect, roundRect, star, traced } from '../drawing/geometry';
import { BLACK, mixHex, WHITE } from '../themes/colors';
import { SKIES, STARLIGHT, type TimeOfDay } from '../themes/daylight';
import type { Painter } from './painter';

/**
 * The glass is 124 by 132 units around (128, 138). The frame, the bars and the sill repeat that
 * centre as plain numbers, so they must move along with these edges.
 */
const [LEFT, TOP, RIGHT, BOTTOM] = [66, 72, 190, 204];
const [WIDTH, HEIGHT] = [RIGHT - LEFT, BOTTOM - TOP];
const GLASS = roundRect(128, 138, WIDTH, HEIGHT, 8);

export const drawWindow = (p: Painter, timeOfDay: TimeOfDay): void => {
  const { windowFrame, roomTrim } = p.theme;
  p.thing(roundRect(128, 138, 146, 154, 16), windowFrame);
  p.clip(GLASS);
  drawSky(p, timeOfDay);
  p.pop();
  // Comes after the pop, since the clip would cut off the outer half of the line.
  p.outline(GLASS, 0.35, 2);
  p.fill(rect(125, TOP, 131, BOTTOM), windowFrame);
  p.fill(rect(LEFT, 135, RIGHT, 141), windowFrame);
  p.thing(roundRect(128, 222, 174, 14, 7), roomTrim);
};

export const drawCurtains = (p: Painter): void => {
  const { roomTrim, roomDecor } = p.theme;
  p.stroke(line(34, 50, 222, 50), roomTrim, 7);
  for (const x of [34, 222]) p.fill(circle(x, 50, 7), roomTrim);
  // The second curtain is the first one mirrored about x = 128: the tie at 46 lands at 210. Only x
  // changes, so one set of paths serves both sides.
  for (const place of [(x: number) => x, (x: number) => 256 - x]) {
    const placed = (text: string) =>
      traced(mapCommands(parseCommands(text), (x, y) => [place(x), y]));
    p.thing(
      placed('M36 52 L66 52 C66 96 62 128 54 150 C62 176 65 206 64 236 Q50 243 36 238 Z'),
      roomDecor,
      0.5,
    );
    p.outline(placed('M51 58 C51 96 49 124 45 150 C49 178 50 206 49 232'), 0.22, 2);
    p.detail(roundRect(place(46), 150, 24, 9, 4.5), p.paler(roomDecor, 0.45), 0.45);
  }
};

export const cloud = (x: number, y: number, size: number) => [
  ovalAt(x, y, 14 * size, 7 * size),
  ovalAt(x - 8 * size, y + 2 * size, 9 * size, 5.5 * size),
  ovalAt(x + 9 * size, y + 2 * size, 10 * size, 5.5 * size),
];

// Places as shares of the window, then the size, and for clouds the alpha.
const CLOUDS = [
  [0.3, 0.26, 1, 0.9],
  [0.78, 0.48, 0.75, 0.75],
] as const;
const STARS = [
  [0.18, 0.18, 5],
  [0.42, 0.1, 3.5],
  [0.34, 0.38, 4],
  [0.86, 0.56, 3.5],
  [0.55, 0.3, 3],
  [0.12, 0.5, 3],
] as const;

/**
 * The shares 0.3 and 0.26 give the point (103.2, 106.32).
 */
const at = (across: number, down: number): Pair => [LEFT + across * WIDTH, TOP + down * HEIGHT];

const drawSky = (p: Painter, timeOfDay: TimeOfDay) => {
  const sky = SKIES[timeOfDay];
  const whole = rect(LEFT, TOP, RIGHT, BOTTOM);
  const light = at(...sky.lightAt);
  // Across is a share of the width, but the height is in units up from the lower edge.
  const hill = (across: number, height: number): Pair => [LEFT + across * WIDTH, BOTTOM - height];
  const foot = [['L', RIGHT, BOTTOM], ['L', LEFT, BOTTOM], ['Z']] as const;

  p.linear(
    whole,
    [0, TOP],
    [0, BOTTOM],
    [
      [sky.top, 1, 0],
      [sky.horizon, 1, 1],
    ],
  );
  // The light comes before the hills, so one that stands low is partly hidden by them.
  p.glow(...light, 3 * sky.lightR, sky.light, timeOfDay === 'night' ? 0.35 : 0.55);
  p.fill(circle(...light, sky.lightR), sky.light);
  for (const [across, down, size, alpha] of sky.extras === 'clouds' ? CLOUDS : []) {
    for (const puff of cloud(...at(across, down), size)) p.fill(puff, WHITE, alpha);
  }
  for (const [across, down, reach] of sky.extras === 'stars' ? STARS : [])
    p.fill(star(...at(across, down), reach, 0.16), STARLIGHT, 0.9);
  p.fill(
    path(
      ['M', ...hill(0, 26)],
      ['Q', ...hill(0.28, 46), ...hill(0.55, 28)],
      ['Q', ...hill(0.78, 14), ...hill(1, 34)],
      ...foot,
    ),
    sky.hills,
  );
  p.fill(
    path(['M', ...hill(0, 12)], ['Q', ...hill(0.4, 30), ...hill(1, 14)], ...foot),
    mixHex(sky.hills, p.pal.hill, 0.18),
  );
  // Goes by the scheme and not by the hour: a day sky in a dark room is dimmed too.
  if (p.theme.scheme === 'dark') p.fill(whole, BLACK, 0.18);
};
