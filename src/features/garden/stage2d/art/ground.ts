/*
 * Paints the garden's fixed scenery as two pictures: the ground from the hills down, and a strip
 * of tall grass for the front edge. Both go through `pictureFrom`, which shifts the canvas so that
 * the drawing steps can work in coordinates of the whole stage, and hands them one `Scene` with
 * size, colours and two brushes. The ground's steps run from far to near and paint over each
 * other, so their order matters. Heights are shares of the stage, turned into pixels at the last
 * moment.
 */
import type { Canvas2D, Picture } from '@/ui/canvas';
import { fade, glow, placed } from '../../paint';
import { DAY_COLORS } from '../../vocabulary';
import { type Brush, brushFor, createBrush, mix, scatter, times, tinted, tuft } from './brush';
import { crestOf, drawHills, HORIZON, type Land, unitOf } from './sky';

/** The shares of the stage's height at which the two pictures begin. */
export const GROUND_TOP = 0.28;
export const FRONT_TOP = 0.84;

/** The near hills, the fence with its hedge, and the lawn. */
export const paintGround = (land: Land): Picture =>
  pictureFrom(GROUND_TOP, land, (scene) => {
    // Far to near: the meadow covers the foot of the hills, the hedge the foot of the fence, and
    // the flowers come last so that nothing buries them.
    drawHorizon(scene);
    drawMeadow(scene);
    drawPath(scene);
    drawFence(scene);
    drawHedge(scene);
    drawLawnLife(scene);
  });

/**
 * Tall grass and a few blossoms along the lower edge. Blade height is 6 to 10 hundredths of the
 * stage; the highest blossom ends near 12.5 hundredths, below the 16 that this strip offers.
 */
export const paintFront = (land: Land): Picture =>
  pictureFrom(FRONT_TOP, land, ({ world, height, brush, things, colors }) => {
    const u = height / 100;
    times(22, (index) => {
      // Even steps across the world, pushed right by 0 to 3 hundredths of the height so that the
      // row looks uneven.
      const x = ((index + 0.3) * world) / 22 + ((29 * index) % 7) * 0.5 * u;
      const tall = u * (6 + ((11 * index) % 5));
      // True for 2, 7, 12 and 17, so four of the 22 clumps carry a blossom.
      if (index % 5 === 2) {
        const top = [x + 2.4 * u, height - tall - u] as const;
        brush.rod(
          `M${x} ${height}Q${x} ${top[1] + 3 * u} ${top.join(' ')}`,
          0.35 * u,
          colors.grass[0],
        );
        things.blossom(top, 1.5 * u, index % 2 ? '#FFFFFF' : '#F6B7CE');
      }
      // Rooted a little below the picture, so that the lower edge cuts the blades and no pointed
      // foot shows.
      brush.leaf([x - u, height + u], tall, -0.3, colors.grass[0], 0.42);
      brush.leaf([x + u, height + u], 0.9 * tall, 0.36, colors.grass[0], 0.42);
      brush.leaf([x, height + u], 1.15 * tall, 0.04, colors.grass[1], 0.4);
    });
  });

/**
 * Serves every part of the day but night. Some entries reach beyond their name: `hedge[0]` also
 * edges the path and tones the lawn's tufts, and `hedge[1]` colours the leaves of the daisies.
 */
const BY_DAY = {
  bushes: '#7FB877',
  meadow: ['#B4E08E', '#7CC060'],
  path: '#F0E2BA',
  pickets: '#F3E8CF',
  rails: '#E6D9BA',
  hedge: ['#5FA64B', '#6DB457', '#7CC060'],
  grass: ['#5FA64B', '#79BE5F'],
} as const;

/**
 * Must keep the same keys and list lengths as `BY_DAY`, since the drawing steps index into
 * whichever of the two they get.
 */
const BY_NIGHT = {
  bushes: '#3F5E57',
  meadow: ['#7DB58C', '#57946C'],
  path: '#B4BBA6',
  pickets: '#B9B49E',
  rails: '#A8A38E',
  hedge: ['#4F8468', '#5A9172', '#64997A'],
  grass: ['#2F5741', '#3F6B52'],
} as const;

type Scene = Land & {
  canvas: Canvas2D;
  unit: number;
  colors: typeof BY_DAY | typeof BY_NIGHT;
  /** For the colours above, which know the night. */
  brush: Brush;
  /** For all others. */
  things: Brush;
};

/**
 * Cuts the stage from `share` down to its lower edge. With a height of 500 and a share of 0.84,
 * `top` is 420, the picture is 80 high, and stage row 420 lands on its row 0.
 */
const pictureFrom = (share: number, land: Land, draw: (scene: Scene) => void): Picture => {
  const { world, height, part } = land;
  const top = Math.floor(share * height);
  return {
    width: world,
    height: height - top,
    draw: (canvas) => {
      canvas.translate(0, -top);
      draw({
        ...land,
        canvas,
        unit: unitOf(land),
        colors: part === 'night' ? BY_NIGHT : BY_DAY,
        brush: createBrush(canvas, (color) => tinted(color, part)),
        things: brushFor(canvas, part),
      });
    },
  };
};

const drawHorizon = (scene: Scene) => {
  const { canvas, world, height, part, unit, brush, colors } = scene;
  const color = DAY_COLORS[part].nearHills;
  // One description for both the painted hills and `crestOf` below, so the bushes follow the crest
  // when its shape changes.
  const hills = { base: HORIZON - 0.008, rise: 0.02, waves: 3.1, shift: 0.4, color };
  drawHills(canvas, scene, hills);
  // Blending in the colour of the hills makes the bushes look distant.
  const far = mix(colors.bushes, color, 0.45);
  times(16, (index) => {
    // Each bush keeps to the middle of its own sixteenth of the width, from 0.15 to 0.85 of it
    // while `scatter` stays between 0 and 1.
    const x = (index + 0.15 + 0.7 * scatter(index, 3)) / 16;
    const y = crestOf(hills, x) + 0.008 + 0.012 * scatter(index, 4);
    placed(canvas, x * world, y * height, unit * (0.55 + 0.4 * scatter(index, 5)), () => {
      brush.shadow([0, 0], 1.8, '28');
      if (index % 4 === 1) {
        brush.ball([0, -3], 1.2, 3.2, far);
        brush.ball([2, -1.9], 0.9, 2.3, far);
      } else {
        brush.line('M0 0V-2', 0.45, mix(far, '#7A5A3C', 0.4));
        brush.ball([0, -2.9], 2, 1.9, far);
      }
    });
  });
};

const drawMeadow = (scene: Scene) => {
  const { canvas, world, height, part, colors, brush } = scene;
  const hills = { base: HORIZON + 0.028, rise: 0.008, waves: 1.7, shift: 2 };
  canvas.beginPath();
  canvas.moveTo(0, height);
  // 61 points make 60 pieces, so the last one falls exactly on the right edge. The outline starts
  // at the lower left corner and ends at the lower right.
  times(61, (index) => canvas.lineTo((index / 60) * world, crestOf(hills, index / 60) * height));
  canvas.lineTo(world, height);
  // Tinted by hand, because this fill goes straight to the canvas and not through a brush.
  const meadow = colors.meadow.map((color) => tinted(color, part));
  canvas.fillStyle = fade(canvas, HORIZON * height, height, meadow);
  canvas.fill();
  brush.light([0.5 * world, 0.72 * height], 0.5 * world, 0.2 * height, '#FFFFDC', 0.2);
  // Soft patches, so that the lawn is not one flat green.
  times(26, (index) => {
    const y = 0.53 + 0.45 * scatter(index, 6);
    // Patches grow towards the viewer: the base radius is about 0.042 of the height at y = 0.53
    // and 0.082 at y = 0.98.
    const radius = height * (0.03 + 0.09 * (y - 0.4)) * (1 + scatter(index, 7));
    const at = { x: scatter(index, 8) * world, y: y * height };
    glow(canvas, at, radius, 0.26 * radius, index % 2 ? '#2F7A3A' : '#F4FFC0', '1A');
  });
};

/** The middle of the path, in shares of the world. */
const pathAt = (x: number) => 0.8 + 0.036 * Math.sin(11 * x + 3.3);

/** A band of sand with flat stones in it. */
const drawPath = ({ world, height, brush, colors }: Scene) => {
  const u = height / 100;
  const points = Array.from({ length: 81 }, (_, index) => {
    const x = index / 80;
    return [x * world, pathAt(x) * height] as const;
  });
  const path = `M${points.map((point) => point.join(' ')).join('L')}`;
  // A turn by 0 serves as a plain shift: the same line, a little higher and in green, leaves a
  // soft edge above the sand.
  brush.turned([0, -0.35 * u], 0, () => brush.line(path, 7.8 * u, colors.hedge[0], '40'));
  brush.line(path, 8 * u, colors.path, '40');
  brush.line(path, 7 * u, colors.path, 'D0');
  points.forEach(([x, y], index) => {
    const grit = [x + 3 * scatter(index, 9), y + (scatter(index, 10) - 0.5) * 6 * u] as const;
    brush.disc(grit, 0.25 * u, 0.15 * u, mix(colors.path, '#8A6A40', 0.3), '90');
    // Every fifth point bears a stone, 16 in all. Odd and even ones lie on opposite sides of the
    // middle, like steps.
    if (index % 5 !== 2) return;
    const [rx, ry] = [u * (2.1 + 0.5 * scatter(index, 11)), 1.25 * u];
    const middle = y + (index % 2 ? -0.7 : 0.6) * u;
    // A darker copy slightly lower gives the stone its thickness, so it has to come first.
    brush.disc([x, middle + 0.35 * u], rx, ry, mix(colors.path, '#8A6A40', 0.28));
    brush.disc([x, middle], rx, ry, mix(colors.path, '#FFFFFF', 0.34));
  });
};

const FENCE_FOOT = 0.47;

const drawFence = ({ canvas, world, height, unit, brush, colors }: Scene) =>
  placed(canvas, 0, FENCE_FOOT * height, unit, () => {
    // Inside `placed` everything is scaled by `unit`, so the width is divided by it: a world of
    // 1200 with a unit of 4 is 300 long here.
    const length = world / unit;
    brush.line(`M0 0.3H${length}`, 1.3, '#1E3C1E', '1C');
    for (const top of [-4.4, -2.1]) brush.box([-1, top], length + 2, 0.8, 0, colors.rails);
    times(44, (index) => {
      const x = ((index + 0.5) * length) / 44;
      const picket = (left: number) => `M${left} 0V-5.2q0-.7.8-1.3q.8.6.8 1.3V0Z`;
      // The same picket 0.23 further right and darker, which shows as a shaded side once the pale
      // one covers the rest.
      brush.shape(picket(x - 0.62), -6.5, 0, mix(colors.rails, '#8A6A40', 0.25));
      brush.shape(picket(x - 0.85), -6.5, 2, colors.pickets);
    });
  });

const drawHedge = ({ canvas, world, height, unit, brush, things, colors }: Scene) => {
  [0.02, 0.13, 0.3, 0.425, 0.6, 0.69, 0.86, 0.98].forEach((x, index) => {
    placed(canvas, x * world, (FENCE_FOOT + 0.014) * height, unit, () => {
      const top = 3 + 0.4 * (index % 3);
      brush.shadow([0, 0], 5.4);
      brush.ball([0, -top - 0.6], top, top, colors.hedge[2]);
      brush.ball([-2.8, -2.1], 2.5 + 0.3 * (index % 3), 2.4, colors.hedge[0]);
      brush.ball([2.6, -1.8], 2.3 + 0.5 * (index % 2), 2.1, colors.hedge[1]);
      brush.ball([0, -1.4], 2.3, 1.8, colors.hedge[1]);
      // Leaves just this bush without berries; it holds for the third and the sixth.
      if (index % 3 === 2) return;
      for (const at of BERRIES) things.ball(at, 0.38, 0.38, index % 3 ? '#F6B7CE' : '#FFFFFF');
    });
  });
};

/**
 * Spots that fall within the leaves of even the smallest bush. The list may stand below its user
 * because it is read when drawing, not while the module loads.
 */
const BERRIES = [
  [-3.6, -2.6],
  [-1.2, -5],
  [0.9, -5.6],
  [1.2, -3.6],
  [3.2, -2.3],
  [-0.8, -1.9],
] as const;

/** Grass, daisies and toadstools, larger the nearer they are. None grows on the path. */
const drawLawnLife = ({ canvas, world, height, brush, things, colors }: Scene) => {
  const grow = (x: number, y: number, draw: () => void) => {
    // The sand reaches 0.04 to either side, and the margin is slightly more. At x = 0 the middle
    // lies near 0.794, so nothing grows between about 0.760 and 0.844.
    const isOnPath = Math.abs(y - 0.008 - pathAt(x)) < 0.042;
    // The size factor goes from 0.456 at y = 0.51 to 1.128 at y = 0.93. It would reach zero at y =
    // 0.225, far above the lawn.
    if (!isOnPath) placed(canvas, x * world, y * height, (height / 100) * (1.6 * y - 0.36), draw);
  };
  times(130, (index) =>
    grow(scatter(index, 12), 0.51 + 0.42 * scatter(index, 13), () =>
      tuft(brush, [0, 0], 1.3 + scatter(index, 14), mix(colors.meadow[1], colors.hedge[0], 0.5)),
    ),
  );
  times(40, (index) => {
    // Remainders spread the daisies without visible rows. As 61 and 97 share no factor, all 40 get
    // a different x; index 1 lands at about 0.63 and 0.68.
    const [x, y] = [((61 * index) % 97) / 97, 0.62 + (0.29 * ((37 * index) % 31)) / 31];
    if (TOADSTOOLS.some((at) => Math.hypot(at[0] - x, at[1] - y) < 0.04)) return;
    grow(x, y, () => {
      brush.leaf([0, 0.2], 1.4, -1.15, colors.hedge[1]);
      brush.leaf([0, 0.2], 1.3, 1.2, colors.hedge[1]);
      const [petals, heart] = index % 3 ? ['#FFFFFF', '#F6C453'] : ['#FFE38A', '#F2A24B'];
      things.blossom([0, -0.7], 0.95, petals, heart, 0.82);
    });
  });
  for (const [x, y] of TOADSTOOLS) {
    grow(x, y, () => {
      drawToadstool(things);
      things.turned([2.1, 0.4], 0.2, () => drawToadstool(things), [0.62, 0.62]);
    });
  }
};

/**
 * They pass through `grow` as well, so one moved onto the path would silently vanish. Daisies keep
 * 0.04 away from them.
 */
const TOADSTOOLS = [
  [0.155, 0.66],
  [0.7, 0.885],
  [0.275, 0.885],
  [0.965, 0.75],
] as const;

const drawToadstool = ({ shadow, rod, shape, disc }: Brush) => {
  shadow([0, 0.2], 1.5);
  rod('M0-.2V-1.6', 1, '#FFF3DC');
  shape('M-1.8-1.6C-1.8-4 1.8-4 1.8-1.6Q0-1-1.8-1.6', -3.4, -1.2, '#EE6A52');
  disc([-0.7, -2.4], 0.34, 0.28, '#FFF3DC');
  disc([0.5, -2.8], 0.26, 0.2, '#FFF3DC');
  disc([0.9, -1.95], 0.24, 0.2, '#FFF3DC');
};
