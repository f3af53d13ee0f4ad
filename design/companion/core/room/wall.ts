/*
 * Draws the room's wall and the things that hang or stand on it, each by a function of its own
 * that works in the room's 512 units and takes its colours from the painter. Later shapes cover
 * earlier ones, so the order of calls within a function decides what lies in front. The functions
 * share no state but the painter, and a clip that is opened must be popped before the next thing
 * is drawn.
 */
import { type Pair, starCorner } from '../drawing/commands';
import { circle, drawn, heart, line, path, rect, roundRect, turnedOval } from '../drawing/geometry';
import { mixHex, WHITE } from '../themes/colors';
import { ROOM_SIZE } from './layout';
import type { Painter } from './painter';
import { cloud } from './window';

export const FLOOR_TOP = 372;

export const drawWall = (p: Painter): void => {
  const { roomWall, roomTrim } = p.theme;
  // The plain wall colour holds for the upper 55 percent, to about y 205, and only then takes on
  // trim, up to 16 percent at the floor line.
  p.linear(
    rect(0, 0, ROOM_SIZE, FLOOR_TOP),
    [0, 0],
    [0, FLOOR_TOP],
    [
      [roomWall, 1, 0],
      [roomWall, 1, 0.55],
      [mixHex(roomWall, roomTrim, 0.16), 1, 1],
    ],
  );
};

export const drawPoster = (p: Painter): void => {
  const { roomTrim, roomDecor } = p.theme;
  const picture = rect(232, 86, 280, 150);
  p.thing(roundRect(256, 118, 62, 80, 6), roomTrim);
  p.fill(picture, p.paler(roomDecor, 0.55, 0.2));
  p.fill(circle(266, 106, 8), p.pal.sun);
  // Keeps the hills inside the picture, which leaves 7 units of the paper showing at the sides and
  // 8 above and below.
  p.clip(picture);
  p.fill(drawn('M232 130 Q244 112 258 126 Q270 136 280 126 L280 150 L232 150 Z'), roomDecor);
  p.fill(drawn('M232 143 Q258 128 280 140 L280 150 L232 150 Z'), p.deeper(roomDecor, 0.25));
  p.pop();
};

export const drawGarland = (p: Painter): void => {
  const { roomTrim, roomDecor } = p.theme;
  // The same curve as the string drawn below, written out as a polynomial: its control point (374,
  // 64) gives the factors 264, -4 and 104. Change one and the other must follow, or the flags
  // leave the string. Halfway, at u = 0.5, it gives (373, 38).
  const onString = (u: number): Pair => [242 + 264 * u - 4 * u * u, 12 + 104 * u * (1 - u)];
  p.outline(drawn('M242 12 Q374 64 502 12'), 0.6, 2);
  for (let index = 0; index < 9; index += 1) {
    const u = (index + 0.5) / 9;
    const [x, y] = onString(u);
    // Places 1, 4 and 7 hold leaves; the last leans the other way.
    if (index % 3 === 1) {
      p.detail(turnedOval(x, y + 10, 5.5, 10, index < 4.5 ? 14 : -14), p.pal.leaf, 0.45);
    } else {
      // The string spans 260 units, so this share is about 10 units to each side of the flag's
      // middle.
      const half = 10 / 260;
      const pennant = path(
        ['M', ...onString(u - half)],
        ['L', ...onString(u + half)],
        ['L', x, y + 22],
        ['Z'],
      );
      p.detail(pennant, index % 3 === 0 ? roomDecor : p.paler(roomDecor, 0.6, 0.3), 0.5);
    }
  }
  for (const x of [242, 502]) p.fill(circle(x, 12, 4), p.deeper(roomTrim, 0.3));
};

export const drawFrame = (p: Painter): void => {
  const { roomTrim, roomWall } = p.theme;
  // The cord's ends lie at y 96, below the frame's top edge at 91, so the frame must be drawn
  // after it to hide them.
  p.outline(drawn('M308 96 L320 89 L332 96'), 0.45, 2);
  p.fill(circle(320, 89, 2.6), p.deeper(roomTrim, 0.4));
  p.thing(roundRect(320, 116, 42, 50, 7), roomTrim);
  p.fill(roundRect(320, 116, 30, 38, 4), p.paler(roomWall, 0.6, 0.08));
  p.detail(heart(320, 116, 0.4), p.pal.ribbon, 0.4);
};

/** With the journal and the pill tin on it. */
export const drawShelf = (p: Painter): void => {
  const { roomTrim, roomDecor } = p.theme;
  for (const x of [380, 474]) {
    p.fill(
      path(
        ['M', x - 6, 226],
        ['L', x + 6, 226],
        ['Q', x + 5, 244, x, 245],
        ['Q', x - 5, 244, x - 6, 226],
        ['Z'],
      ),
      p.deeper(roomTrim, 0.2),
    );
  }
  // Drawn after the brackets, whose tops reach 2 units up behind the board, and before the
  // journal, whose foot at y 220 overlaps the board's top edge at 216.
  p.thing(roundRect(428, 222, 150, 12, 4), roomTrim);
  p.detail(roundRect(398, 190, 14, 60, 3), p.pal.pages, 0.45);
  p.thing(roundRect(386, 188, 34, 64, 5), p.deeper(roomDecor, 0.18));
  p.fill(rect(394, 157, 398, 219), p.deeper(roomDecor, 0.45));
  p.stroke(drawn('M388 219 Q391 226 388 234'), p.pal.ribbon, 4);
  drawPillTin(p);
};

export const drawPillTin = (p: Painter): void => {
  p.thing(roundRect(456, 205, 48, 26, 9), p.pal.tin);
  // The lid overlaps the body by 6 units and juts out 3 at each side.
  p.thing(roundRect(456, 192, 54, 12, 6), p.pal.tinLid);
  p.fill(turnedOval(456, 206, 9, 5, -24), p.pal.tinMark);
};

export const drawMobile = (p: Painter): void => {
  const { roomTrim, roomDecor } = p.theme;
  const wood = p.deeper(roomTrim, 0.25);
  const corner = starCorner(84, 326, 15, 7.5);
  const star = path(
    ['M', ...corner(0)],
    ...Array.from({ length: 9 }, (_, index) => ['L', ...corner(index + 1)] as const),
    ['Z'],
  );
  const starColor = p.paler(roomDecor, 0.15, 0);
  p.fill(roundRect(11, 256, 10, 22, 4), wood);
  p.stroke(line(12, 252, 84, 252), wood, 4);
  p.outline(line(84, 252, 84, 268), 0.6, 2);
  // The curve's middle lies at y 268, just where the short cord from the arm ends.
  p.stroke(drawn('M36 276 Q84 260 132 276'), wood, 4);
  p.outline(drawn('M40 275 L40 294 M84 269 L84 312 M128 275 L128 296'), 0.5, 2);
  p.detail(
    drawn(
      'M42 293 C31 293 24 301 24 310 C24 320 32 327 41 327 C46 327 51 324 54 320 C44 321 36 315 36 306 C36 301 38 296 42 293 Z',
    ),
    p.pal.sun,
    0.5,
  );
  p.fill(star, starColor);
  // A stroke in the star's own colour makes it 1.5 units fatter all round before the outline is
  // laid on.
  p.stroke(star, starColor, 3);
  p.outline(star, 0.5, 2);
  for (const puff of cloud(128, 304, 1.25)) p.fill(puff, p.byScheme(WHITE, '#D9DEE6'));
  p.outline(line(114, 313, 144, 313), 0.35, 2);
};
