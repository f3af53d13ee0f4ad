/*
 * Paints the whole room into a display list for a theme, an hour and the state of its items. Later
 * drawing covers earlier, so the order runs from the wall through the floor to the things standing
 * on it. The tint of the hour then goes over everything, and light is added on top so that the
 * tint does not dull it. The helpers work in room units, and one scaling matrix at the start
 * brings them to pixels.
 */
import { type DisplayList, scaled } from '../display-list';
import { rect, star } from '../drawing/geometry';
import type { AnimalTheme } from '../themes/animals';
import { lampStrength, roomTint, type TimeOfDay } from '../themes/daylight';
import {
  drawBed,
  drawBowl,
  drawCushion,
  drawFloor,
  drawLamp,
  drawPlant,
  drawRug,
  drawScale,
  drawTable,
  drawWaterGlass,
} from './floor';
import { ROOM_DECOR, ROOM_SIZE, type RoomItemState } from './layout';
import { Painter } from './painter';
import {
  drawFrame,
  drawGarland,
  drawMobile,
  drawPillTin,
  drawPoster,
  drawShelf,
  drawWall,
} from './wall';
import { drawCurtains, drawWindow } from './window';

export type RoomOptions = Readonly<{
  timeOfDay: TimeOfDay;
  /** The side of the square, in pixels. */
  size: number;
  /** Of two entries with one id, the later counts. */
  props?: readonly RoomItemState[];
}>;

export const composeRoom = (
  theme: AnimalTheme,
  { timeOfDay, size, props = [] }: RoomOptions,
): DisplayList => {
  const scale = size / ROOM_SIZE;
  const p = new Painter(theme, scale);
  // A Map keeps the last value set for a key, which is how the later of two entries wins.
  const states = new Map(props.map((state) => [state.id, state]));
  // An explicit false in the props hides an item even if the decor has it unlocked, because ??
  // falls through only on null or undefined. An id found in neither place is not shown.
  const shows = (id: string) =>
    states.get(id)?.unlocked ?? ROOM_DECOR.find((decor) => decor.id === id)?.unlocked;
  // Zero when the lamp is hidden, so no glow is left hanging where no lamp stands.
  const lampLight = shows('lamp') ? lampStrength(timeOfDay) * p.byScheme(1, 0.7) : 0;
  const tint = roomTint(theme.scheme, timeOfDay);

  // Set before the scaling, hence in pixels; everything after the next line is measured in room
  // units.
  p.clip(rect(0, 0, size, size));
  p.embed([{ op: 'concat', matrix: scaled(scale, scale) }]);
  drawWall(p);
  drawWindow(p, timeOfDay);
  if (shows('curtains')) drawCurtains(p);
  if (shows('poster')) drawPoster(p);
  if (shows('garland')) drawGarland(p);
  if (shows('frame')) drawFrame(p);
  drawShelf(p);
  if (shows('mobile')) drawMobile(p);
  drawFloor(p);
  if (shows('rug')) drawRug(p);
  drawTable(p);
  if (shows('cushion')) drawCushion(p);
  drawWaterGlass(p);
  if (shows('lamp')) drawLamp(p, lampLight > 0);
  if (shows('plant')) drawPlant(p);
  drawBed(p);
  drawScale(p);
  drawBowl(p);
  if (tint.alpha > 0) p.fill(rect(0, 0, ROOM_SIZE, ROOM_SIZE), tint.color, tint.alpha);
  // A wide, weaker glow under a narrow, stronger one, both centred within the lampshade, make the
  // light fall off gradually.
  p.glow(420, 284, 132, theme.lampGlow, 0.7 * lampLight);
  p.glow(420, 284, 64, theme.lampGlow, lampLight);
  // Depends on the props alone: without an entry for the tin, or with glow left out, nothing is
  // added.
  if (states.get('pill_tin')?.glow === true) drawGlowingTin(p);
  p.pop();
  return p.ops;
};

/** Drawn once more, above the veil of the hour, so that it stands out. */
const drawGlowingTin = (p: Painter) => {
  const { tinGlow } = p.pal;
  // The halo goes first so that the tin covers its middle, and the two stars go last to lie over
  // both.
  p.glow(456, 200, 62, tinGlow, p.byScheme(0.8, 0.55));
  drawPillTin(p);
  p.fill(star(482, 172, 7, 0.16), tinGlow, 0.95);
  p.fill(star(432, 180, 4, 0.16), tinGlow, 0.8);
};
