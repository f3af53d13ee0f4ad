/**
 * The sky is a backdrop that stays behind the land and fills what the view leaves above the hills.
 * So it is whole at every distance and on every screen, and sun or moon is always in it.
 */
import { type Camera, Group, type Material, MathUtils, Mesh, type Object3D, Vector3 } from 'three';
import { DAY_COLORS, type DayPart } from '../../../vocabulary';
import { around, bake, type Form, glowing, mix, put, rising, scatter, together } from './clay/form';
import { ball, dome, sheet, TURN, tube } from './clay/shapes';
import type { Washes } from './clay/washes';
import { LAND_RADIUS, SKYLINE } from './land/hills';

/** Where sun or moon stands: to the right of the middle, and its share of the way up the sky. */
const SUN: Record<DayPart, readonly [number, number]> = {
  dawn: [-0.25, 0.3],
  day: [0.22, 0.58],
  dusk: [0.22, 0.29],
  night: [0.2, 0.56],
};

/** Place along the round, share of the way up the sky, size and speed. */
const CLOUDS = [
  [0.38, 0.55, 1, 1],
  [0.66, 0.36, 0.7, 0.6],
  [0.02, 0.66, 0.9, 0.8],
] as const;

const HALOS: Record<DayPart, string> = {
  dawn: '#FFC98F',
  day: '#FFFBE0',
  dusk: '#FF9A66',
  night: '#AFC0F2',
};

const STARS = 70;

/** Clouds and stars come round after so many half widths of the view. */
const ROUND = 5;

export const createSky = (material: Material) => {
  const mesh = () => new Mesh(bake([]), material);
  const backdrop = mesh();
  const sun = mesh();
  const clouds = CLOUDS.map(mesh);
  // Last, so that only the pixels that the land has left are drawn.
  backdrop.renderOrder = 2;
  let part: DayPart = 'day';

  const repaint = (target: Mesh, form: Form) => {
    target.geometry.dispose();
    target.geometry = bake(form);
  };

  return {
    root: new Group().add(backdrop, sun, ...clouds),
    show: (next: DayPart) => {
      part = next;
      repaint(backdrop, gradient(part));
      repaint(sun, part === 'night' ? moon() : disc(DAY_COLORS[part].sun));
      const puffs = cloud(part);
      for (const one of clouds) {
        repaint(one, puffs);
        one.visible = part !== 'night';
      }
    },
    step: (seconds: number, camera: Camera, washes: Washes) => {
      const { turn, skyline, pointAt, depth } = viewOf(camera);
      const high = Math.max(0.3, 1 - skyline);
      const unit = pointAt(0, 1, 0).distanceTo(pointAt(0, 0, 0));
      const inSky = (x: number, share: number, behind: number) =>
        pointAt(x, skyline + share * high, behind);
      const passing = (place: number) =>
        (MathUtils.euclideanModulo(place + (2 * turn) / TURN, 1) - 0.5) * ROUND;
      const set = (thing: Object3D, at: Vector3, size: number) => {
        thing.position.copy(at);
        thing.quaternion.copy(camera.quaternion);
        thing.scale.setScalar(size * unit);
      };

      set(backdrop, inSky(0, 0, 2), 1);
      backdrop.scale.set(depth * 4, inSky(0, 1, 2).distanceTo(backdrop.position), 1);
      CLOUDS.forEach(([place, share, size, speed], index) => {
        const x = passing(place + seconds * speed * 0.002);
        set(clouds[index]!, inSky(x, share, -1), size * 0.06);
      });
      const [x, share] = SUN[part];
      const across = x + 0.08 * Math.sin(turn);
      set(sun, inSky(across, share, 0.3), 0.075);
      washes.hang({
        at: inSky(across, share, 1.5).toArray(),
        radius: unit * 0.3,
        color: HALOS[part],
        strength: part === 'night' ? 0.4 : 0.75,
      });
      for (let star = 0; part === 'night' && star < STARS; star++) {
        washes.hang({
          at: inSky(passing(star / STARS), 0.2 + 0.8 * scatter(star, 9), 1.5).toArray(),
          radius: unit * (0.008 + 0.008 * scatter(star, 10)),
          color: '#FFFBE6',
          strength: 0.85 + 0.25 * Math.sin(seconds * 1.5 + star * 2),
        });
      }
    },
  };
};

/** Places on the screen run from -1 to 1. `pointAt` finds one of them behind all the land. */
const viewOf = (camera: Camera) => {
  const ahead = camera.getWorldDirection(new Vector3());
  const turn = Math.atan2(-ahead.x, -ahead.z);
  const depth = LAND_RADIUS + 1 - camera.position.dot(ahead);
  const crest = new Vector3(...around(turn + Math.PI, SKYLINE.away, SKYLINE.height));
  const pointAt = (x: number, y: number, behind: number) => {
    const way = new Vector3(x, y, 0).unproject(camera).sub(camera.position);
    return way.multiplyScalar((depth + behind) / way.dot(ahead)).add(camera.position);
  };
  return { turn, depth, skyline: crest.project(camera).y, pointAt };
};

/** From the skyline at 0 to the top of the view at 1, and far below for the gaps between hills. */
const gradient = (part: DayPart): Form => {
  const [top, middle, low] = DAY_COLORS[part].sky;
  const rows = [
    [-7, low],
    [0, low],
    [0.4, middle],
    [1, top],
    [2, top],
  ] as const;
  const row = (v: number) => rows[v * 4]!;
  return glowing(
    sheet(
      1,
      4,
      (_, v) => row(v)[1],
      (u, v) => [u - 0.5, row(v)[0], 0],
    ),
  );
};

const cloud = (part: DayPart): Form => {
  const paint = rising(mix(DAY_COLORS[part].sky[0], '#FFFFFF', 0.45), '#FFFFFF');
  const puffs = [
    [-1.35, 0, 0.62],
    [-0.5, 0.35, 0.95],
    [0.6, 0.2, 0.78],
    [1.4, -0.05, 0.55],
  ] as const;
  return glowing(
    together(
      ...puffs.map(([x, y, size]) =>
        put(ball([size * 1.1, size, size * 0.5], paint, 10), [x, y, 0]),
      ),
    ),
  );
};

const disc = (color: string): Form =>
  glowing(
    put(
      dome([1, 0.2, 1], rising(color, mix(color, '#FFFFF0', 0.9)), 28),
      [0, 0, 0],
      [Math.PI / 2, 0, 0],
    ),
  );

const moon = (): Form =>
  glowing(
    put(
      tube(8, 14, DAY_COLORS.night.sun, (u, v) => {
        const thick = 0.33 * Math.sin(v * Math.PI) ** 0.8 * Number(v < 1);
        const out = 1 - thick + thick * Math.sin(u * TURN);
        const angle = (v - 0.5) * 4.3;
        return [out * Math.cos(angle), out * Math.sin(angle), thick * Math.cos(u * TURN)];
      }),
      [0, 0, 0],
      [0, 0, 3.7],
    ),
  );
