/*
 * Maps each kind of garden place to its art and draws the three that are not plants: a hammock, a
 * pond and a pile of stones. `placeArt` is the way in, and gives a bare mound at stage 0 whatever
 * the kind. The painters grow their measures from `stage`, which they expect to be at least 1, and
 * use `DROOP[wilt]` to sag, shrink or lean. Two brushes keep apart what wilts and what stays as it
 * is.
 */
import { fade, oval } from '../../paint';
import type { GardenKind, PerKind } from '../../vocabulary';
import {
  type Art,
  type Brush,
  brushFor,
  CREAM,
  createBrush,
  LEAF_GREEN,
  mix,
  times,
  tinted,
  tuft,
  WOOD,
} from './brush';
import { DROOP, FLOWERS, MOUND, type PlaceArt, SUNFLOWERS, TREE, VEGGIES } from './plants';

export const placeArt = (kind: GardenKind, stage: number): Art =>
  stage === 0 ? MOUND : PLACE_ART[kind];

const HAMMOCK: PlaceArt = {
  reach: [19, 25, 4],
  spread: (stage) => 7 + 1.15 * stage,
  draw: (canvas, { part, stage, wilt }) => {
    const brush = brushFor(canvas, part);
    const cloth = brushFor(canvas, part, wilt);
    const half = 5.6 + 1.1 * stage;
    const post = 7.5 + 1.3 * stage;
    // Height of the ropes on the posts, negative because up is negative. At stage 5 the post is 14
    // high and the hook at -11.2.
    const hook = -0.8 * post;
    // The lowest point of a curve lies halfway to its control point.
    const sling = (lowest: number) => `Q0 ${2 * lowest - hook}`;
    const sag = 1.7 * DROOP[wilt];
    // Middle of the near edge and of the underside. At stage 5 and unwilted they are -7 and -3.08;
    // `sling(-7)` then puts its control point at -2.8, halfway between which and -11.2 lies -7.
    const [rim, belly] = [-0.5 * post + sag, -0.22 * post + sag];
    brush.shadow([0, 0.3], 0.85 * half, stage > 1 ? '4A' : '20');
    if (stage >= 5) drawGarland(brush, half, post);
    // The first stage has just a rope between the posts; the cloth comes with the second.
    if (stage === 1) brush.rod(`M${-half} ${hook}${sling(rim)} ${half} ${hook}`, 0.4, CREAM);
    else {
      // Goes out along the upper curve and back along the lower one. Both meet at the hooks, so
      // the band narrows to a point at each end.
      const between = (upper: number, lower: number) =>
        `M${-half} ${hook}${sling(upper)} ${half} ${hook}${sling(lower)} ${-half} ${hook}`;
      // The far side of the cloth, 1.7 higher. It comes first so that the pillow can lie between
      // it and the near side.
      cloth.shape(between(rim - 1.7, belly), hook, belly, '#D9C6A8');
      if (stage >= 3) cloth.ball([-0.42 * half, rim - 1.7], 2.5, 1.5, '#F58F73', 0.4);
      cloth.shape(between(rim, belly), hook, belly + 2, CREAM);
      for (const share of [0.22, 0.62]) {
        const upper = rim + (belly - rim) * share;
        cloth.shape(between(upper, upper + 0.18 * (belly - rim)), hook, belly + 2, '#A08FE0');
      }
    }
    // Posts follow the cloth to cover its pointed ends, and the rope's windings go on top of them.
    for (const x of [-half, half]) {
      brush.shadow([x, 0.3], 1.8);
      brush.rod(`M${x} -.2V${-post}`, 1.35, WOOD);
      brush.ball([x, -post - 0.2], 0.95, 0.8, '#C8935E');
      brush.rod(`M${x - 0.6} ${hook - 0.2}h1.2M${x - 0.6} ${hook + 0.3}h1.2`, 0.45, CREAM);
      tuft(cloth, [x + 0.5, 1], 2.1);
    }
    if (stage < 4) return;
    const lamp = [half, -post - 2] as const;
    const strength = part === 'night' ? 0.75 : 0.5;
    brush.light(lamp, 7, 7, '#FFE08A', strength);
    createBrush(canvas).ball(lamp, 1.4, 1.4, '#FFE9A0');
  },
};

const POND: PlaceArt = {
  reach: [14, 13, 8],
  spread: (stage) => 7 + 1.05 * stage,
  draw: (canvas, { part, stage, wilt }) => {
    const brush = brushFor(canvas, part);
    const green = brushFor(canvas, part, wilt);
    const half = 4.4 + 0.95 * stage;
    const deep = 0.44 * half;
    // How full the pond is: 1, 0.865 or 0.7 by wilt level. The bed keeps its full size, so a
    // shrinking surface bares a rim of it.
    const level = 1 - 0.3 * DROOP[wilt];
    const [a, b] = [half * level, deep * level];
    brush.disc([0.1, 0.5], half + 1.4, deep + 1, '#1E3C1E', '22');
    brush.disc([0, 0], half + 1.1, deep + 0.9, '#EBDBB0');
    brush.disc([0, 0], half, deep, '#BFA374');
    const water = ['#3F97D2', '#62B8E8', '#9BD7F0'].map((color) =>
      tinted(mix(color, '#9DB79A', 0.4 * DROOP[wilt]), part),
    );
    // As the water shrinks it also moves down by half of the lost depth, so most of the bare bed
    // shows at the far side.
    oval(canvas, 0, 0.15 + (deep - b) / 2, a, b - 0.1, fade(canvas, -b, b, water));
    brush.line(
      `M${-0.62 * a} ${-0.1 * b}h${0.3 * a}m${-0.12 * a} .9h${0.34 * a}`,
      0.34,
      '#FFFFFF',
      '90',
    );

    if (stage >= 3) {
      for (const [x, tall] of REEDS) drawReed(green, x * half, -0.62 * deep, tall, DROOP[wilt]);
    }
    times(7 + 2 * stage, (index) => {
      const angle = (index * 2 * Math.PI) / (7 + 2 * stage) + 0.3;
      // Leaves gaps in the ring: of the nine slots at stage 1, two stay empty.
      if (index % 4 === 3) return;
      const size = 0.8 + 0.22 * (index % 3);
      const at = [(half + 0.6) * Math.cos(angle), (deep + 0.5) * Math.sin(angle) - 0.2] as const;
      brush.ball(at, 1.15 * size, 0.75 * size, GREYS[(index + 1) % GREYS.length]!);
    });
    // One pad at stage 2, two at 3, and all three from 4 on. Stage 0 would turn the end into -1
    // and yield two, but `placeArt` answers with the mound there.
    for (const [x, y] of PADS.slice(0, stage - 1)) {
      const at = [x * a, y * b + (deep - b) / 2] as const;
      green.turned(at, 0, () => drawLilyPad(green, stage), [level, level]);
    }
    tuft(green, [-half - 0.8, 1.8], 2.2);
  },
};

const STONES: PlaceArt = {
  reach: [10, 18, 4],
  spread: () => 8,
  draw: (canvas, { part, stage, wilt }) => {
    const brush = brushFor(canvas, part);
    const dusty = brushFor(canvas, part, wilt);
    brush.disc([0, 0], 7.4, 2.5, '#EBDBB0');
    brush.line('M-6.2 0a6.2 1.9 0 0 0 12.4 0', 0.18, '#C9B384');
    // One stone per stage, each smaller and set closer than the one below. `GREYS` has five
    // entries, so five is the limit.
    times(stage, (index) => {
      const [rx, ry] = [4.7 - 0.75 * index, 1.9 - 0.16 * index];
      // The lean adds up with height: fully wilted, the fifth stone is shifted by 1.2 and the
      // lowest by nothing.
      const x = (index % 2 ? 0.4 : 0) + 0.3 * index * DROOP[wilt];
      const y = -1.2 - index * (3.05 - 0.14 * index);
      // Falls on the stone beneath, so it must precede the stone that casts it.
      brush.shadow([x, y + 0.75 * ry], 0.82 * rx, '70');
      dusty.ball([x, y], rx, ry, GREYS[index]!, index % 2 ? -0.05 : 0.04);
    });
    dusty.ball([5.2, 0.7], 1.1, 0.7, GREYS[1]);
    dusty.ball([-4.6, 1.1], 0.8, 0.55, GREYS[2]);
    tuft(dusty, [-6.6, 0.4], 2.6);
  },
};

/**
 * Filled while the module loads, so the three painters above have to be declared before it. The
 * lists and helpers below are read when drawing.
 */
export const PLACE_ART: PerKind<PlaceArt> = {
  water: POND,
  food: VEGGIES,
  dose: SUNFLOWERS,
  checkin: FLOWERS,
  sleep: HAMMOCK,
  workout: TREE,
  weight: STONES,
};

const GREYS = ['#A9B4AD', '#BCC6BF', '#9AA7A0', '#C9D1CB', '#B1BBB4'] as const;

/** In half widths of the pond, and how tall each is. */
const REEDS = [
  [-0.72, 5.4],
  [-0.54, 7],
  [0.68, 8],
] as const;

const PADS = [
  [0.35, 0.3],
  [-0.34, 0.5],
  [0.1, -0.42],
] as const;

const drawReed = (
  { rod, leaf, ball }: Brush,
  x: number,
  y: number,
  tall: number,
  droop: number,
) => {
  // Full droop moves the tip 2 further right and takes a fifth off its height.
  const [tipX, tipY] = [x + 0.3 + 2 * droop, y - tall * (1 - 0.2 * droop)];
  leaf([x, y], 0.7 * tall, -0.35 - 0.6 * droop, LEAF_GREEN, 0.3);
  leaf([x, y], 0.55 * tall, 0.45 + 0.6 * droop, '#6CC35F', 0.3);
  rod(`M${x} ${y}Q${x} ${tipY + 1} ${tipX} ${tipY}`, 0.35, LEAF_GREEN);
  ball([tipX, tipY], 0.52, 1.3, '#96613B', 0.1 + droop);
};

const drawLilyPad = ({ shape, leaf, ball }: Brush, stage: number) => {
  shape('M0 0L1.2.8A2.1 .95 0 1 1 1.95.35Z', -1, 1, '#5DB85A');
  if (stage < 4) return;
  // Outer petals first, so that the upright one in the middle ends up on top.
  for (const angle of [-1.15, 1.15, -0.55, 0.55, 0]) {
    leaf([-0.2, 0], stage === 5 ? 2.1 : 1.5, angle, Math.abs(angle) > 1 ? '#F293B6' : '#F9C4D8');
  }
  ball([-0.2, -0.3], 0.34, 0.28, '#F6C453');
};

/** An arch from post to post, hung with little flags. */
const drawGarland = ({ rod, shape }: Brush, half: number, post: number) => {
  times(7, (index) => {
    const along = (index - 3) / 4.2;
    // The same parabola as the arch below, whose control point at 9 above the posts puts the top
    // at 4.5. Change both numbers together, and the 9 in `slope`, which is the curve's steepness.
    const [x, y] = [along * half, -post - 4.5 * (1 - along ** 2)];
    const slope = (9 * along) / half;
    const color = ['#F6C453', '#F58F73', '#FFFFFF'][index % 3]!;
    shape(`M${x - 0.9} ${y - 0.9 * slope}l1.8 ${1.8 * slope}L${x} ${y + 2.4}Z`, y, y + 3, color);
  });
  rod(`M${-half} ${-post}Q0 ${-post - 9} ${half} ${-post}`, 0.6, '#8E7BD6');
};
