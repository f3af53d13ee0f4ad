// The places that are plants. Each stage adds to the one before; wilting bends and dries them.
import type { WiltLevel } from '../../vocabulary';
import {
  type Art,
  type Brush,
  brushFor,
  LEAF_GREEN,
  mix,
  scatter,
  times,
  tuft,
  WOOD,
  type XY,
} from './brush';

/** `spread` is half its width on the ground. */
export type PlaceArt = Art & { spread: (stage: number) => number };

const EARTH = '#8A5B3A';

/**
 * What `placeArt` shows at stage 0 for every kind: a heap of earth with a sprout, the same at each
 * wilt level.
 */
export const MOUND: Art = {
  reach: [8, 10, 3],
  draw: (canvas, { part }) => {
    const brush = brushFor(canvas, part);
    brush.shadow([0, 0.5], 5.4);
    brush.shape('M-5 0C-4.2-4 4.2-4 5 0C4 1.7-4 1.7-5 0', -3, 1.4, '#A06E46');
    times(7, (index) => {
      const at = [(index - 3) * 1.15, -0.2 - 1.1 * scatter(index, 1)] as const;
      brush.ball(at, 0.38, 0.28, index % 2 ? '#B8875A' : EARTH);
    });
    brush.rod('M0-2.5Q-.4-4 .1-5.4', 0.55, LEAF_GREEN);
    brush.leaf([0, -5], 2.8, -1.05, '#6CC35F', 1.15);
    brush.leaf([0, -5.2], 3.4, 0.85, '#7CCB62', 1.15);
    tuft(brush, [-5, 0.9], 1.9);
    tuft(brush, [4.7, 1.1], 1.5);
  },
};

/**
 * Measures shared by whoever needs the tree's size. From stage 1 to 5 the trunk grows from 9.2 to
 * 26 and the crown's scale from 5.5 to 13.9.
 */
export const treeSize = (stage: number) => ({ trunk: 5 + 4.2 * stage, crown: 3.4 + 2.1 * stage });

export const TREE: PlaceArt = {
  reach: [21, 52, 5],
  spread: (stage) => 4 + stage,
  draw: (canvas, { part, stage, wilt }) => {
    const wood = brushFor(canvas, part);
    const green = brushFor(canvas, part, wilt);
    const { trunk, crown } = treeSize(stage);
    const half = 0.5 + 0.26 * stage;
    wood.shadow([0, 0.2], 0.9 * crown);
    const [low, high] = [-0.55 * trunk, -trunk];
    // The two branches go before the trunk, which covers where they fork; their upper ends
    // disappear in the crown.
    wood.rod(`M0 ${low}Q${-0.4 * crown} ${low - 1} ${-0.5 * crown} ${high}`, 0.9 * half, '#A8734A');
    wood.rod(
      `M0 ${low - 2}Q${0.4 * crown} ${low - 3} ${0.5 * crown} ${high}`,
      0.8 * half,
      '#A8734A',
    );
    for (const side of [-1, 1]) {
      wood.rod(`M0 ${-3 * half}Q${side * half * 0.4} -.6 ${side * 1.9 * half} 0`, half, '#A8734A');
    }
    wood.rod(`M0 ${-0.6 * half}Q${-half * 0.5} ${low} 0 ${high}`, 2 * half, '#A8734A');

    const droop = DROOP[wilt];
    const drawCrown = () => {
      for (const [x, y, radius, color] of BOUGHS) {
        // Sagging grows with the square of the distance from the middle: at full droop a bough at
        // 0.8 sinks by about 0.26, while one at 0 keeps its height.
        green.ball([x, y + droop * 0.4 * x * x], radius, radius * (0.92 - 0.1 * droop), color);
      }
      times(22, (index) => {
        // Turning by 2.4 radians, close to the golden angle, and stepping out by a square root
        // spreads the leaves evenly without rings or spokes.
        const [angle, away] = [index * 2.4, Math.sqrt((index + 0.5) / 22)];
        const at = [away * Math.cos(angle), -0.45 + 0.72 * away * Math.sin(angle)] as const;
        const color = at[1] < -0.5 ? '#93D673' : '#6FC263';
        green.leaf(at, 0.2, 2.4 + 1.5 * scatter(index, 2), color);
      });
      // Two fruits at stage 4 and four at stage 5. The lower bound matters: at stage 2 the end
      // would be -2, which `slice` counts from the back, and two fruits would appear early.
      for (const [x, y] of FRUITS.slice(0, Math.max(0, 2 * (stage - 3)))) {
        green.ball([x, y], 0.14, 0.135, '#F0683F');
        green.leaf([x, y - 0.11], 0.14, 0.9, '#3F9A4C');
      }
    };
    // The crown is drawn in units of its own size, with the trunk's top as origin, and scaled
    // here. That is why the numbers in `BOUGHS` and `FRUITS` stay near 1.
    green.turned([0, high], 0.1 * droop, drawCrown, [crown, crown]);
    tuft(green, [-2.4 * half - 0.6, 0.9], 2.2);
    tuft(green, [2.2 * half + 0.6, 1], 1.8);
    // Fallen leaves on the ground: none, three or six by wilt level.
    times(3 * wilt, (index) =>
      green.leaf([(index - 2.4) * 2.3, 1.6 + (index % 2)], 1.8, 1.3 + index, '#D9A441'),
    );
  },
};

export const FLOWERS: PlaceArt = {
  reach: [14, 16, 4],
  spread: (stage) => 4.5 + stage,
  draw: (canvas, { part, stage, wilt }) => {
    const ground = brushFor(canvas, part);
    const green = brushFor(canvas, part, wilt);
    const half = 3.4 + stage;
    // Three flowers at stage 1, eleven at stage 5. It has to exceed 1, because `side` divides by
    // one less.
    const count = 1 + 2 * stage;
    ground.shadow([0, 0.4], half + 1);
    ground.ball([0, -0.4], half + 0.4, 1.9, EARTH);
    // Every second flower stands behind, and taller.
    for (const isBehind of [true, false]) {
      times(count, (index) => {
        if ((index % 2 === 1) !== isBehind) return;
        const side = index / (count - 1) - 0.5;
        // The last term rounds off the bed: the outermost flowers, at `side` 0.5, are 1.25 shorter
        // than one in the middle.
        const tall = (isBehind ? 7.4 : 4.5) + 0.5 * stage + scatter(index, 3) - 5 * side * side;
        const foot = [side * 1.5 * half, -0.6] as const;
        // `stem` returns where its tip ended up after bending, so the blossom follows the wilting
        // by itself.
        const head = stem(green, foot, tall, side * (1.6 + 0.6 * stage), 0.38, wilt);
        const color = BLOSSOMS[index % BLOSSOMS.length]!;
        // A yellow blossom gets an orange heart, as the usual yellow one would not show on it.
        const heart = color === '#F6C453' ? '#E8804A' : '#F6C453';
        green.blossom(head, 1.85, color, heart, 1 - 0.4 * DROOP[wilt]);
      });
    }
    times(count + 1, (index) => {
      const side = index / count - 0.5;
      const angle = (index % 2 ? 1 : -1) * (0.5 + DROOP[wilt]) + side;
      green.leaf([side * 1.6 * half, 0], 3, angle, index % 2 ? LEAF_GREEN : '#6CC35F');
    });
    times(count + 2, (index) => {
      // Half a turn from right to left. Its sine is not negative, so the stones edge the front of
      // the bed and leave the back open.
      const angle = (Math.PI * index) / (count + 1);
      const at = [(half + 0.3) * Math.cos(angle), 1.3 * Math.sin(angle)] as const;
      ground.ball(at, 0.95, 0.68, index % 2 ? '#F1E6D0' : '#DDD2BC');
    });
  },
};

/**
 * Takes no account of `wilt`: the brush is made without it and the stems are given level 0.
 */
export const SUNFLOWERS: PlaceArt = {
  reach: [15, 30, 3],
  spread: (stage) => 4 + 0.7 * stage,
  draw: (canvas, { part, stage }) => {
    const brush = brushFor(canvas, part);
    // One flower at stages 1 and 2, two at 3 and 4, three at 5. It picks a row of
    // `SUNFLOWER_STEMS`, which has three.
    const count = Math.ceil(stage / 2);
    brush.shadow([0, 0.3], 3 + 0.8 * stage);
    brush.ball([0, -0.3], 2.4 + 0.5 * stage, 1.4, EARTH);
    for (const [x, lean, share] of SUNFLOWER_STEMS[count - 1]!) {
      const tall = (6 + 3.6 * stage) * share;
      const head = stem(brush, [x, -0.6], tall, lean, 0.7, 0);
      brush.leaf([x + 0.2 * lean, -0.5 * tall], 2.8 + 0.3 * stage, 1.05, LEAF_GREEN, 1.2);
      brush.leaf([x + 0.1 * lean, -0.3 * tall], 2.8 + 0.3 * stage, -1.1, '#6CC35F', 1.2);
      const radius = 1.2 + 0.16 * stage;
      // The head is drawn about 2 units in radius and scaled here, from 1.36 at stage 1 to 2 at
      // stage 5, with a slight tilt towards the lean.
      brush.turned(head, 0.05 * lean, () => drawSunflowerHead(brush), [radius, radius]);
    }
    tuft(brush, [-2.6 - 0.4 * stage, 1], 1.9);
  },
};

export const VEGGIES: PlaceArt = {
  reach: [14, 14, 4],
  spread: (stage) => 5.5 + 1.1 * stage,
  draw: (canvas, { part, stage, wilt }) => {
    const wood = brushFor(canvas, part);
    const green = brushFor(canvas, part, wilt);
    const half = 4.5 + 1.1 * stage;
    wood.shadow([0, 0.6], half + 1);
    wood.box([-half + 0.4, -5.2], 2 * half - 0.8, 3, 0.8, '#A8734A');
    wood.box([-half + 0.9, -4.5], 2 * half - 1.8, 3, 0.6, wilt ? '#A07C55' : '#6E482E');
    times(1 + stage, (index) => {
      // Spreads one plant more than the stage over 88% of the bed's width, each in the middle of
      // its share. At stage 1 the two stand at 0.44 of `half` on either side.
      const x = ((index + 0.5) / (1 + stage) - 0.5) * 1.76 * half;
      const draw = index % 2 ? drawTomato : drawCarrot;
      green.turned([x, -2.9], 0.3 * DROOP[wilt], () => draw(green, stage, DROOP[wilt]));
    });
    // The front boards follow the plants, so they hide the feet and the lower part of the carrots.
    for (const top of [-0.9, -2.6]) wood.box([-half, top], 2 * half, 1.7, 0.5, '#C8935E');
    for (const side of [-1, 1]) {
      wood.box([side * (half - 0.3) - 0.7, -3.3], 1.4, 4.4, 0.6, WOOD);
    }
    tuft(green, [-half + 1.6, 1.4], 1.9);
  },
};

/**
 * How far things bend, indexed by wilt level from 0 to 2. The other places use it too, so a change
 * here shows in all that wilt.
 */
export const DROOP = [0, 0.45, 1] as const;

/** In sizes of the crown, from the top of the trunk; the first ones lie behind. */
const BOUGHS = [
  [0, -0.15, 0.55, '#3E9450'],
  [-0.78, -0.18, 0.5, '#4AA553'],
  [0.8, -0.2, 0.48, '#449E52'],
  [0.05, -1.08, 0.54, '#6EC25F'],
  [0.58, -0.74, 0.52, '#58B357'],
  [-0.55, -0.76, 0.54, '#66BC5C'],
  [0.36, -0.16, 0.48, '#50AB55'],
  [-0.3, -0.16, 0.48, '#55B056'],
  [0, -0.6, 0.52, '#64BB5C'],
] as const;

const FRUITS = [
  [-0.62, -0.2],
  [0.55, -0.55],
  [-0.12, -0.95],
  [0.16, -0.08],
] as const;

/**
 * `FLOWERS` compares against the yellow by its exact text, so change it in both spots.
 */
const BLOSSOMS = ['#EE7FA8', '#F6C453', '#B58AE0', '#F28B6B', '#7FC1EE', '#FFFFFF'] as const;

/** For one, two and three flowers: where each stands, how far it leans, its share of the height. */
const SUNFLOWER_STEMS = [
  [[0, 0.4, 1]],
  [
    [-0.9, -1.2, 1],
    [1.1, 2.2, 0.7],
  ],
  [
    [0, 0.2, 1],
    [1.6, 2.4, 0.74],
    [-1.6, -1.8, 0.6],
  ],
] as const;

/** Answers with its tip. */
const stem = (
  { rod }: Brush,
  [x, y]: XY,
  tall: number,
  lean: number,
  width: number,
  wilt: WiltLevel,
): XY => {
  const droop = DROOP[wilt];
  // A stem leaning left falls to the left, any other to the right. With a height of 10, no lean
  // and full droop, the tip ends 3 to the right and 5.8 up.
  const tip = [
    x + lean + (lean < 0 ? -1 : 1) * 0.3 * tall * droop,
    y - tall * (1 - 0.42 * droop),
  ] as const;
  // The control point rises from 0.6 of the height to 1.2 at full droop. There it lies above the
  // lowered tip, which makes the stem arch over and hang.
  rod(`M${x} ${y}Q${x} ${y - tall * (0.6 + 0.6 * droop)} ${tip.join(' ')}`, width, LEAF_GREEN);
  return tip;
};

const drawSunflowerHead = ({ leaf, ball, disc }: Brush) => {
  // The back row is turned by half a step, 15 degrees, so its darker petals show between those of
  // the front row.
  times(12, (index) => leaf([0, 0], 2.05, ((index + 0.5) * Math.PI) / 6, '#F2A92E', 0.6));
  times(12, (index) => leaf([0, 0], 1.95, (index * Math.PI) / 6, '#FFD03F', 0.6));
  ball([0, 0], 1, 1, '#84512E');
  times(16, (index) => {
    // The outermost seed lies at about 0.79, inside the heart's radius of 1.
    const away = 0.2 * Math.sqrt(index + 0.5);
    disc([away * Math.cos(index * 2.4), away * Math.sin(index * 2.4)], 0.07, 0.07, '#C48A4E');
  });
};

const drawCarrot = ({ leaf, ball, line }: Brush, stage: number, droop: number) => {
  const isRipe = stage >= 3;
  for (const side of [-1, 1, 0]) {
    const color = side ? LEAF_GREEN : '#7CCB62';
    const angle = side * (0.5 + droop) + 0.5 * droop;
    leaf([0, isRipe ? -2.2 : -0.3], 2.8 + 0.4 * stage, angle, color, isRipe ? 0.6 : 0.9);
  }
  // Before stage 3 there are just leaves, set lower, with no root showing.
  if (!isRipe) return;
  ball([0, -0.4], 1.05, 2.2, '#F58B3B');
  line('M-.8-1.3h.7M.2-.5h.6', 0.14, '#C9622A');
};

const drawTomato = (brush: Brush, stage: number, droop: number) => {
  // Until stage 3 both vegetables look alike, as young leaves.
  if (stage < 3) return drawCarrot(brush, stage, droop);
  const { leaf, ball, rod } = brush;
  const tall = (2.6 + 1.1 * stage) * (1 - 0.2 * droop);
  rod(`M0 0V${-tall}`, 0.4, mix(LEAF_GREEN, WOOD, 0.2));
  // Leaves alternate sides from the tip downwards, one for each stage.
  times(stage, (index) => {
    const side = index % 2 ? 1 : -1;
    leaf([0, -tall * (1 - index / stage)], 2.4, side * (0.7 + 1.2 * droop), '#469E50');
  });
  // One tomato at stage 3 and three at stage 5, 2.2 apart. The highest then sits at -5.6, below
  // the top of the unwilted plant at -8.1.
  times(stage - 2, (index) => {
    const [x, y] = [index % 2 ? 0.6 : -0.3, -1.2 - 2.2 * index];
    ball([x, y], 1.2, 1.1, '#E8554A');
    for (const side of [-1, 1]) leaf([x, y - 0.95], 0.8, side * 1.5, '#3F9A4C');
  });
};
