/*
 * Paints the floor and the furniture on it at fixed places in room units. Each function draws back
 * to front with the painter it is given and returns nothing; the order between functions is up to
 * the caller. Colours come from the theme and the painter's palette, shifted lighter or darker for
 * edges and folds. A function that clips also pops, so the painter is handed on as it was
 * received.
 */
import { circle, drawn, line, ovalAt, rect, roundRect, turnedOval } from '../drawing/geometry';
import { mixHex } from '../themes/colors';
import { ROOM_SIZE } from './layout';
import type { Painter } from './painter';
import { FLOOR_TOP } from './wall';

/**
 * Rows grow taller towards the viewer, 34, 40 and then the rest. The middle row begins its joints
 * elsewhere so that they do not line up with its neighbours.
 */
const BOARDS = [
  { top: 398, bottom: 432, firstJoint: 96 },
  { top: 432, bottom: 472, firstJoint: 40 },
  { top: 472, bottom: ROOM_SIZE, firstJoint: 96 },
];

export const drawFloor = (p: Painter): void => {
  const { roomFloor, roomTrim } = p.theme;
  p.fill(rect(0, 356, ROOM_SIZE, FLOOR_TOP), roomTrim);
  p.outline(line(0, 356, ROOM_SIZE, 356), 0.35, 2);
  // Darkest at the wall, plain floor colour at about a third of the way, then slightly darker
  // again at the front.
  p.linear(
    rect(0, FLOOR_TOP, ROOM_SIZE, ROOM_SIZE),
    [0, FLOOR_TOP],
    [0, ROOM_SIZE],
    [
      [mixHex(roomFloor, roomTrim, 0.25), 1, 0],
      [roomFloor, 1, 0.35],
      [mixHex(roomFloor, roomTrim, 0.18), 1, 1],
    ],
  );
  for (const { top, bottom, firstJoint } of BOARDS) {
    p.outline(line(0, top, ROOM_SIZE, top), 0.16, 2);
    // Joints come every 168 units: 96, 264, 432 in the first row and 40, 208, 376 in the second.
    // They stop 4 short of the row's edges so as not to touch the lines between boards.
    for (let x = firstJoint; x < ROOM_SIZE; x += 168)
      p.outline(line(x, top + 4, x, bottom - 4), 0.1, 2);
  }
};

export const drawRug = (p: Painter): void => {
  p.detail(ovalAt(256, 446, 156, 30), p.theme.roomDecor, 0.35);
  p.stroke(ovalAt(256, 446, 132, 21), p.paler(p.theme.roomDecor, 0.5, 0.25), 4);
};

export const drawTable = (p: Painter): void => {
  // Legs come first, so that the table top covers their upper ends.
  for (const x of [356, 428])
    p.detail(roundRect(x, 382, 8, 88, 3), p.deeper(p.theme.roomTrim, 0.15), 0.4);
  p.thing(roundRect(392, 336, 104, 12, 5), p.theme.roomTrim);
};

export const drawCushion = (p: Painter): void => {
  const cloth = p.paler(p.pal.pot, 0.35, 0.1);
  const top = drawn(
    'M357 414 C360 400 378 398 393 398 C408 398 426 400 429 414 C426 425 408 426 393 426 C378 426 360 425 357 414 Z',
  );
  p.fill(ovalAt(393, 436, 38, 4.5), p.theme.roomLine, 0.18);
  // The side of the cushion in a stronger mix of the pot colour; the paler top is laid over it and
  // leaves only the lower edge in view.
  p.thing(roundRect(393, 424, 74, 24, 11), mixHex(cloth, p.pal.pot, 0.6), 0.5);
  p.fill(top, cloth);
  // Four creases run from the button at (393, 411) towards the corners. They are drawn between the
  // fill and the outline of the top, so the fill does not hide them.
  for (const x of [372, 414]) {
    for (const y of [403, 422]) p.outline(line(393, 411, x, y), 0.25, 2);
  }
  p.outline(top, 0.45, 2);
  for (const [x, y] of [
    [393, 411],
    [357, 414],
    [429, 414],
  ] as const)
    p.fill(circle(x, y, 3.5), p.theme.roomDecor);
};

export const drawWaterGlass = (p: Painter): void => {
  const { glass, water, glint } = p.pal;
  const shape = drawn(
    'M356 286 L388 286 L384.5 326 Q384 330 380 330 L364 330 Q360 330 359.5 326 Z',
  );
  p.fill(shape, glass, 0.95);
  // The glass narrows towards its foot while the water is a plain rectangle, so without the clip
  // the water would stick out at the sides.
  p.clip(shape);
  p.fill(rect(356, 302, 388, 330), water, 0.9);
  p.fill(ovalAt(372, 302, 15, 2.5), p.paler(water, 0.4));
  p.pop();
  // Drawn after the pop, since the clip would cut away the outer half of the line.
  p.outline(shape);
  p.stroke(line(363, 293, 365, 321), glint, 2, 0.9);
};

/**
 * Only the shade's colour depends on isLit; composeRoom adds the glow itself after the tint.
 */
export const drawLamp = (p: Painter, isLit: boolean): void => {
  const { roomTrim, lampGlow } = p.theme;
  p.fill(ovalAt(420, 328, 15, 4.5), p.deeper(roomTrim, 0.2));
  p.fill(rect(418, 292, 422, 328), p.deeper(roomTrim, 0.3));
  // Reaches down to 294, over the top of the stem at 292, so no gap shows between them.
  p.thing(
    drawn('M406 258 L434 258 L444 294 L396 294 Z'),
    isLit ? mixHex(p.pal.shade, lampGlow, 0.35) : p.pal.shade,
  );
};

export const drawPlant = (p: Painter): void => {
  const { leaf, leafDark, pot } = p.pal;
  p.detail(turnedOval(465, 377, 9, 24, -32), leafDark, 0.4);
  p.detail(turnedOval(497, 378, 9, 23, 30), leafDark, 0.4);
  p.detail(turnedOval(474, 368, 9, 29, -12), leaf, 0.4);
  p.detail(turnedOval(491, 369, 9, 28, 14), leaf, 0.4);
  p.detail(ovalAt(482, 364, 9, 33), leaf, 0.4);
  // Leaves are drawn before the pot and its rim, which hide their lower ends: the middle leaf ends
  // at 397, behind a rim that begins at 394.5.
  p.thing(drawn('M460 398 L504 398 L499 444 Q498 450 492 450 L472 450 Q466 450 465 444 Z'), pot);
  p.detail(roundRect(482, 400, 52, 11, 5), p.deeper(pot, 0.15), 0.5);
};

export const drawBed = (p: Painter): void => {
  const { bedBase, bedCushion, pillow } = p.pal;
  const { roomDecor } = p.theme;
  p.thing(roundRect(86, 404, 140, 58, 29), bedBase);
  p.fill(ovalAt(86, 420, 56, 14), bedCushion);
  p.detail(roundRect(58, 410, 42, 18, 9), pillow, 0.4);
  p.detail(drawn('M84 432 C82 414 90 402 106 401 C128 399 146 408 148 432 Z'), roomDecor, 0.45);
  p.stroke(drawn('M95 426 C94 416 99 409 108 407'), p.paler(roomDecor, 0.45), 2, 0.9);
  // The front edge comes last and covers the bottom of the blanket, which ends at 432, so the
  // blanket seems tucked inside.
  p.thing(roundRect(86, 440, 152, 30, 15), p.deeper(bedBase, 0.08));
};

export const drawScale = (p: Painter): void => {
  p.thing(roundRect(106, 486, 96, 22, 10), p.pal.scaleEdge);
  // The same plate 8 units higher than the edge below it; the strip that stays visible reads as
  // thickness.
  p.thing(roundRect(106, 478, 96, 22, 10), p.pal.scaleTop);
  p.detail(ovalAt(106, 476, 15, 6), p.pal.scaleDial, 0.35);
};

export const drawBowl = (p: Painter): void => {
  const bowl = drawn('M348 466 L420 466 C420 484 404 494 384 494 C364 494 348 484 348 466 Z');
  p.fill(bowl, p.pal.bowl);
  // Keeps the ends of the thick stripe inside the curved sides. It is popped before the outline,
  // so that line keeps its full width.
  p.clip(bowl);
  p.stroke(drawn('M348 477 Q384 484 420 477'), p.theme.roomDecor, 5);
  p.pop();
  p.outline(bowl);
  // Its flat bottom lies on the bowl's rim at 466 and reaches 4 units past it on both sides, so it
  // must follow the bowl's outline to cover that edge.
  p.thing(
    drawn(
      'M344 466 C346 458 354 455 360 455 C364 446 374 442 384 442 C394 442 404 446 408 455 C414 455 422 458 424 466 Z',
    ),
    p.paler(p.pal.bowl, 0.3),
  );
  p.detail(ovalAt(384, 440, 8, 5), p.theme.roomDecor, 0.5);
};
