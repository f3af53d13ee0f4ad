/*
 * Draws the twelve small pictures that sit on a badge, as calls to a painter that the caller
 * supplies. A name picks a recipe from one table, and the recipe hands the painter geometry with a
 * role and, for strokes, a width; colour appears nowhere here. The order of calls matters: a part
 * handed over later is meant to lie over the earlier ones. Nothing is returned or kept between
 * calls, so the painter holds whatever result there is.
 */
import type { Geometry } from '../display-list';
import { ellipseCommands, puffyStar } from '../drawing/commands';
import { circle, drawn, heart, line, roundRect, star, traced } from '../drawing/geometry';

/**
 * The union type and the recipe table both follow this list, so a name added here without a recipe
 * does not compile.
 */
export const BADGE_ICONS = [
  'flame-leaf',
  'calendar',
  'drop',
  'pill',
  'journal',
  'moon',
  'wind',
  'sun',
  'sparkle',
  'heart',
  'star',
  'mountain',
] as const;

export type BadgeIcon = (typeof BADGE_ICONS)[number];

export type IconRole = 'main' | 'accent';

/** An icon names only its parts; their colours, earned or not, are the painter's business. */
export type IconPainter = {
  shape: (geometry: Geometry, role: IconRole) => void;
  line: (geometry: Geometry, width: number, role: IconRole) => void;
  /** A highlight: filled, or stroked when it has a width. */
  hi: (geometry: Geometry, width?: number) => void;
  /**
   * Turns about the origin, and only what is painted inside the callback; the rays of the sun form
   * a ring because of this.
   */
  turn: (degrees: number, draw: () => void) => void;
};

/** Draws around the origin, about 22 units each way. */
export const drawIcon = (painter: IconPainter, name: BadgeIcon): void => ICONS[name](painter);

// A ghost has no highlights. The spine and the snow line are therefore part of their shapes too:
// unseen in full colour, they show in an outline.
const JOURNAL_COVER =
  drawn(`M-11 -19 L9 -19 Q14 -19 14 -14 L14 16 Q14 21 9 21 L-11 21 Q-16 21 -16 16
  L-16 -14 Q-16 -19 -11 -19 Z M-9 -19 L-9 21 M-2 -8 L7 -8 M-2 -1 L7 -1`);

/**
 * This constant is set up after drawIcon, which reads it only when called; calling drawIcon while
 * the module is still loading would throw.
 */
const ICONS: Record<BadgeIcon, (p: IconPainter) => void> = {
  'flame-leaf': (p) => {
    p.shape(
      drawn(`M1 -22 C6 -14 17 -7 17 6 C17 15.5 9.5 22 0 22 C-9.5 22 -17 15.5 -17 6
      C-17 -2 -13 -8 -8 -13 C-7.5 -9 -5 -5.5 -1 -5 C-3.5 -11 -2.5 -17 1 -22 Z`),
      'main',
    );
    p.shape(
      drawn('M0 18 C-5 18 -8 14.5 -8 10 C-8 4 -2 1 1 -5 C3.5 1 8 4 8 10 C8 14.5 5 18 0 18 Z'),
      'accent',
    );
    p.hi(drawn('M0.5 15 Q-1 7 1 0'), 2.4);
  },
  calendar: (p) => {
    // The first two numbers of roundRect are the centre. The page therefore spans y -14 to 20 and
    // the accent strip, centred on -9 and 10 high, spans -14 to -4: their top edges meet.
    p.shape(roundRect(0, 3, 36, 34, 7), 'main');
    p.hi(roundRect(0, 8, 28, 20, 4));
    p.shape(roundRect(0, -9, 36, 10, 5), 'accent');
    for (const x of [-9, 9]) p.line(line(x, -19, x, -11), 5, 'main');
    p.shape(heart(0, 8, 0.3), 'main');
  },
  drop: (p) => {
    p.shape(
      drawn(
        'M0 -22 C5 -14 16 -4 16 6.5 C16 15.5 9 22 0 22 C-9 22 -16 15.5 -16 6.5 C-16 -4 -5 -14 0 -22 Z',
      ),
      'main',
    );
    p.hi(drawn('M-9 6 Q-9 13.5 -3 16'), 3.4);
  },
  pill: (p) => {
    // The capsule is laid out level, from x -22 to 22, with the accent covering its left half, and
    // then tilted as one. The sparkle comes after the turn and so stays upright; its centre (10,
    // -8) lies almost on the tilted axis.
    p.turn(-38, () => {
      p.shape(roundRect(0, 0, 44, 20, 10), 'main');
      p.shape(
        drawn('M0 -10 L-12 -10 C-17.5 -10 -22 -5.5 -22 0 C-22 5.5 -17.5 10 -12 10 L0 10 Z'),
        'accent',
      );
      p.hi(line(-14, -4.5, -6, -4.5), 3);
    });
    // Wholly on the capsule: over its edge, a white sparkle looks like a bite.
    p.hi(star(10, -8, 6, 0.16));
  },
  journal: (p) => {
    // The pages reach x 18 and the cover only 14, so a strip 4 wide shows on the right. The cover
    // has to come second to hide the rest.
    p.shape(roundRect(3, 1, 30, 38, 5), 'accent');
    p.shape(JOURNAL_COVER, 'main');
    p.line(line(6, 21, 6, 26), 4.5, 'accent');
    p.hi(heart(1.5, -2, 0.29));
    p.hi(line(-11, -15, -11, 17), 2.2);
  },
  moon: (p) => {
    p.shape(
      drawn(`M4 -20 C-8.5 -20 -18 -10.5 -18 2 C-18 13 -9 21 2 21 C9 21 15 18 19 13
      C6 16 -4 7 -4 -5 C-4 -11.5 -1 -16.5 4 -20 Z`),
      'main',
    );
    p.shape(star(12, -9, 7, 0.16), 'accent');
  },
  wind: (p) => {
    p.line(drawn('M-19 -7 L6 -7 C15 -7 16 -19 8.5 -19 C6 -19 4 -17 4 -14'), 4.6, 'main');
    p.line(drawn('M-19 3 L12 3 C22 3 22.5 16.5 14.5 16.5 C12 16.5 10 14.5 10 12'), 4.6, 'main');
    p.line(line(-14, 13, -2, 13), 4.6, 'accent');
  },
  sun: (p) => {
    // Stops short of 360, which would paint the first ray twice. The eight rays start 15.5 from
    // the centre, leaving 4.5 clear of the disc.
    for (let degrees = 0; degrees < 360; degrees += 45) {
      p.turn(degrees, () => p.line(line(0, -15.5, 0, -20.5), 4.6, 'accent'));
    }
    p.shape(traced(ellipseCommands(0, 0, 11, 11)), 'main');
    p.hi(drawn('M-6 -2 Q-5 -6 -1 -7'), 2.6);
  },
  sparkle: (p) => {
    p.shape(star(-3, 3, 19, 0.2), 'main');
    p.shape(star(13, -13, 8, 0.2), 'accent');
    p.hi(circle(-3, 3, 2.6));
  },
  heart: (p) => {
    p.shape(
      drawn(`M0 19 C-8 14 -20 5 -20 -6 C-20 -13 -15.5 -18 -9.5 -18 C-5 -18 -2 -16 0 -13
      C2 -16 5 -18 9.5 -18 C15.5 -18 20 -13 20 -6 C20 5 8 14 0 19 Z`),
      'main',
    );
    p.hi(drawn('M-13 -6 Q-13 -11 -8 -12'), 3);
  },
  star: (p) => {
    p.shape(traced(puffyStar(0, 1.5, 25, 12.5)), 'main');
    p.hi(drawn('M-6 -2 Q-2.5 -3 0 -7'), 2.6);
  },
  mountain: (p) => {
    // The far peak goes first, so that the near one overlaps its left slope.
    p.shape(drawn('M-2 17 L8.5 -4.5 Q11.5 -9.5 14 -4.5 L21.5 13 Q23 17 19 17 Z'), 'accent');
    // The snow line runs out to (4, -5) and back over the same points. It encloses no area and
    // adds nothing to a fill; a one-way zigzag would be closed by a straight edge and gain one.
    p.shape(
      drawn(
        'M-19 17 Q-23.5 17 -21.5 13 L-6.5 -15 Q-3 -21 0 -15 L13 13 Q14.5 17 10.5 17 Z M-11 -5 L-7 -2 L-3.5 -5.5 L0 -2 L4 -5 L0 -2 L-3.5 -5.5 L-7 -2',
      ),
      'main',
    );
    p.hi(
      drawn(
        'M-9 -7.5 L-5.2 -14.5 Q-3 -18 -1.3 -14.5 L2 -7.5 Q0.5 -4.5 -1.5 -7 Q-3.5 -2.5 -5.5 -7 Q-7.5 -4.5 -9 -7.5 Z',
      ),
    );
  },
};
