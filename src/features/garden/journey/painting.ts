/*
 * Paints the journey's still picture from back to front: sky and hills, the road with its walked
 * part and prints, then an ornament at each bend and the post of the goal sign. Road positions are
 * shares that `at` turns into canvas units, while most sizes are fixed units. The helpers from
 * `../paint` set their own fill and path, and `placed` restores the canvas after each shifted or
 * scaled drawing. The order of the calls is the stacking order.
 */
import type { Canvas2D, Picture } from '@/ui/canvas';
import { bar, fade, glow, type Ink, oval, placed } from '../paint';
import { LAND } from './land';
import { ROAD_TOP, type RoadPoint, roadPoint, stations } from './road';

type Scene = { width: number; height: number; progress: number; isMirrored: boolean };

/** Glows and shadows are gradients and layered strokes: a blur takes seconds without a graphics chip. */
export const paintJourney = ({ width, height, progress, isMirrored }: Scene): Picture => ({
  width,
  height,
  draw: (canvas) => {
    const at: Place = (t) => ({ x: roadPoint(t).x * width, y: roadPoint(t).y * height });
    // Maps x to width - x, which matches the `1 - x` that the scene uses for its views. It must
    // come before all drawing, and `at` stays unmirrored.
    if (isMirrored) canvas.transform(-1, 0, 0, 1, width, 0);
    drawLandscape(canvas, width, height);
    drawRoad(canvas, at, Math.min(1, Math.max(0, progress)));
    stations().forEach(({ t, side }, index) => {
      // Looked up by position, so `ORNAMENTS` needs an entry for each station.
      const [draw, scale, shift] = ORNAMENTS[index]!;
      const { x, y } = at(t + shift);
      // The ornament stands on the outer side of the bend, away from the card: a bend at 0.7 of
      // the width puts it near 0.9.
      placed(canvas, x + (side === 'start' ? 0.2 : -0.2) * width, y + 14, scale, () => {
        glow(canvas, { x: 0, y: 3 }, 26, 9, '#8A5A35', '44');
        draw(canvas);
      });
    });
    const goal = at(1);
    // The post ends 8 below the road point; its top, 186 above, is hidden behind the sign's board.
    bar(canvas, goal.x - 5, goal.y - 186, 10, 194, LAND.woodDark);
  },
});

/** The places along the road at which Zizu has left a print. */
export const pawPrints = (progress: number): number[] =>
  Array.from({ length: 83 }, (_, index) => (index + 1) * 0.012).filter((t) => t < progress - 0.01);

type Place = (t: number) => RoadPoint;

const drawLandscape = (canvas: Canvas2D, width: number, height: number) => {
  const horizon = height * (ROAD_TOP - 0.035);
  const ground = fade(canvas, horizon, height, LAND.ground);
  canvas.fillStyle = ground;
  canvas.fillRect(0, 0, width, height);
  canvas.fillStyle = fade(canvas, 0, horizon + 40, LAND.sky);
  canvas.fillRect(0, 0, width, horizon + 40);

  const sun = { x: 0.76 * width, y: 0.05 * height };
  glow(canvas, sun, 72, 72, '#FFD76A', '77');
  oval(canvas, sun.x, sun.y, 30, 30, fade(canvas, sun.y - 30, sun.y + 30, ['#FFE08A', '#F6B93B']));
  for (const [x, y, scale] of CLOUDS) {
    placed(canvas, x * width, y * height, scale, () => drawCloud(canvas));
  }

  const hill = (left: number, top: number, span: number, tall: number, ink: Ink) =>
    oval(
      canvas,
      (left + span / 2) * width,
      horizon + top + tall / 2,
      (span * width) / 2,
      tall / 2,
      ink,
    );
  hill(-0.2, -46, 0.8, 130, '#C9CE93');
  hill(0.42, -62, 0.9, 150, '#DDB98F');
  // Filled with the ground's own gradient, this front hill hides the feet of the two behind it and
  // the lower edge of the sky without a seam.
  hill(-0.1, -8, 1.2, 120, ground);
};

const CLOUDS = [
  [0.16, 0.045, 1],
  [0.5, 0.075, 0.75],
  [0.9, 0.1, 0.6],
] as const;

const drawCloud = (canvas: Canvas2D) => {
  glow(canvas, { x: 0, y: 16 }, 42, 10, '#8A5A35', '22');
  bar(canvas, -34, -2, 68, 18, '#FFFFFF');
  oval(canvas, -16, 0, 13, 13, '#FFFFFF');
  oval(canvas, 2, -6, 18, 18, '#FFFFFF');
  oval(canvas, 19, 2, 11, 11, '#FFFFFF');
};

const drawRoad = (canvas: Canvas2D, at: Place, progress: number) => {
  const stroke = (end: number, lineWidth: number, ink: string) => {
    const segments = Math.max(2, Math.round(220 * end));
    canvas.beginPath();
    // The first `lineTo` on an empty path only sets the starting point, so no `moveTo` is needed.
    for (let index = 0; index <= segments; index += 1) {
      const { x, y } = at((end * index) / segments);
      canvas.lineTo(x, y);
    }
    Object.assign(canvas, { lineWidth, strokeStyle: ink, lineCap: 'round', lineJoin: 'round' });
    canvas.stroke();
  };
  placed(canvas, 0, 6, 1, () => {
    // The four strokes overlap, so the shade is darkest in the middle and softens outward.
    // `placed` restores the alpha afterwards.
    canvas.globalAlpha = 0.22;
    for (const lineWidth of [74, 68, 62, 56]) stroke(1, lineWidth, LAND.roadShade);
  });
  stroke(1, 58, LAND.road);
  stroke(1, 44, LAND.roadLight);
  // Round caps would turn even a tiny stretch into a full disc, so the very start stays unpainted.
  if (progress > 0.005) stroke(progress, 44, LAND.roadWalked);
  pawPrints(progress).forEach((t, index) => {
    const { x, y } = at(t);
    oval(canvas, x + (index % 2 === 0 ? -7 : 7), y, 3.5, 5, LAND.print);
  });
};

const drawRock = (canvas: Canvas2D) => {
  oval(canvas, 0, -8, 18, 12, LAND.rockDark);
  oval(canvas, -2, -11, 15, 10, LAND.rock);
  oval(canvas, 19, -2, 8, 6, LAND.rock);
};

const drawPlant = (canvas: Canvas2D) => {
  // The upright leaf comes last to lie over the two darker ones. Each turn is undone, or the
  // angles would add up.
  for (const turn of [-0.5, 0.5, 0]) {
    canvas.rotate(turn);
    canvas.beginPath();
    canvas.moveTo(0, 0);
    canvas.quadraticCurveTo(-7.8, -13, 0, -26);
    canvas.quadraticCurveTo(7.8, -13, 0, 0);
    canvas.fillStyle = turn === 0 ? LAND.leaf : LAND.leafDark;
    canvas.fill();
    canvas.rotate(-turn);
  }
};

const drawFlower = (canvas: Canvas2D) => {
  drawPlant(canvas);
  oval(canvas, 0, -30, 7, 7, '#F08A5D');
  oval(canvas, 0, -30, 3, 3, '#FFD76A');
};

/** One for each bend: what stands there, its scale, and how far it is moved along the road. */
const ORNAMENTS = [
  [drawPlant, 1.1, 0.012],
  [drawRock, 1, -0.014],
  [drawFlower, 1, 0.01],
  [drawPlant, 0.9, -0.012],
  [drawRock, 1.1, 0.014],
  [drawFlower, 0.9, -0.01],
  [drawPlant, 1, 0.012],
] as const;
