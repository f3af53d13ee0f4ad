import { clamp, mix } from '@design/zizu/form/sdf';
import { PerspectiveCamera, Ray, Vector3 } from 'three';
import { createTurntable, pull, spring } from '@/ui/scene3d/page';
import type { GardenKind } from '../../vocabulary';
import { GOOD_VIEW, PLACE_PLOTS, type Spot, START } from './world/layout';

/** What the screen lays over the picture, in layout units: buttons above, chips and panel below. */
export const COVERED = { top: 64, bottom: 92 };

/** How much of the garden the free part of the picture holds at least, across and upwards. */
const LAWN_SPAN = { wide: 5.5, high: 5.6 };
const PLACE_SPAN = { wide: 3.7, high: 3.7 };

/** How much nearer and further than that a pinch may go. */
const CLOSEST = 2.1;
const FURTHEST = 0.6;

/** A place is seen a little from the side on which Zizu does not stand, so that his face shows. */
const PLACE_ASIDE = 0.2;

const TILTS = { lowest: 0.24, highest: 0.8 };

/** The view comes round and down when the garden opens: so everybody sees that it can be turned. */
const ENTRY = { turn: 0.55, span: 1.35 };

const FOLLOW_STRENGTH = 0.006;
const SOFT_STRENGTH = 0.0036;

/** Goes round the garden by hand, and keeps Zizu and the selected place in the free part. */
export const createView = () => {
  const camera = new PerspectiveCamera(GOOD_VIEW.fov, 1, 0.5, 200);
  const table = createTurntable(ENTRY.turn, GOOD_VIEW.tilt, { ...TILTS, strength: SOFT_STRENGTH });
  const target = { x: spring(START.x), y: spring(GOOD_VIEW.lookAtHeight), z: spring(START.z) };
  const span = {
    wide: spring(LAWN_SPAN.wide * ENTRY.span),
    high: spring(LAWN_SPAN.high * ENTRY.span),
  };
  const zoom = spring(1);
  let closer = 1;
  let size = { width: 1, height: 1 };
  let selected: GardenKind | null = null;
  /** The side to which the view turns by itself. A drag ends that; a tap or a pinch does not. */
  let side: number | null = 0;
  const turnOn = () => side !== null && table.face(side, GOOD_VIEW.tilt);
  turnOn();

  /** A finger turns the garden; the camera therefore goes the other way. */
  const turn = () => -table.turn();

  const goals = (zizu: Spot) => {
    const plot = selected && PLACE_PLOTS[selected];
    const { wide, high } = plot ? PLACE_SPAN : LAWN_SPAN;
    const wish = plot
      ? { x: mix(plot.x, plot.stand.x, 0.36), z: mix(plot.z, plot.stand.z, 0.36) }
      : { x: zizu.x * 0.55, z: zizu.z * 0.55 };
    // The view stays wide while he is far from the place, and never lets him out of it.
    const away = Math.hypot(wish.x - zizu.x, wish.z - zizu.z);
    const more = plot ? clamp((away - 1) * 0.8, 0, LAWN_SPAN.wide - wide) : 0;
    const leash = Math.max(0, (wide + more) / closer / 2 - 0.85);
    const share = Math.min(1, leash / (away || 1));
    return [
      [target.x, mix(zizu.x, wish.x, share), FOLLOW_STRENGTH * Math.max(1, closer)],
      [target.z, mix(zizu.z, wish.z, share), FOLLOW_STRENGTH * Math.max(1, closer)],
      [target.y, Math.max(GOOD_VIEW.lookAtHeight, (plot?.height ?? 0) * 0.42), SOFT_STRENGTH],
      [span.wide, wide + more, SOFT_STRENGTH],
      [span.high, high + more, SOFT_STRENGTH],
      [zoom, closer, 0.03],
    ] as const;
  };

  /** Answers whether the camera has moved far enough for anybody to see it. */
  const place = (): boolean => {
    const { width, height } = size;
    const free = Math.max(height / 2, height - COVERED.top - COVERED.bottom);
    const seen = Math.max(span.wide.at / width, span.high.at / free) * height;
    const away = seen / zoom.at / 2 / Math.tan((camera.fov * Math.PI) / 360);
    const at = new Vector3(target.x.at, target.y.at, target.z.at);
    const before = camera.position.clone();
    camera.position.setFromSphericalCoords(away, Math.PI / 2 - table.tilt(), turn()).add(at);
    camera.lookAt(at);
    camera.updateMatrixWorld();
    return before.distanceTo(camera.position) > UNSEEN;
  };

  return {
    camera,
    turn,
    hold: table.hold,
    drag: (dx: number, dy: number, ms: number) => {
      if (dx !== 0 || dy !== 0) side = null;
      table.drag(dx, dy, ms);
    },
    release: () => {
      table.release();
      turnOn();
    },
    pinch: (factor: number) => {
      closer = clamp(closer * factor, FURTHEST, CLOSEST);
    },
    resize: (width: number, height: number) => {
      size = { width, height };
      camera.setViewOffset(width, height, 0, (COVERED.bottom - COVERED.top) / 2, width, height);
      place();
    },
    /** Turns to a place, and comes back from a pinch that would cut it off. */
    select: (kind: GardenKind | null) => {
      if (kind && kind !== selected) {
        side = -PLACE_PLOTS[kind].facing - PLACE_ASIDE;
        turnOn();
        closer = 1;
      }
      selected = kind;
    },
    step: (ms: number, zizu: Spot): boolean => {
      table.step(ms);
      for (const [value, goal, strength] of goals(zizu)) pull(value, goal, ms, strength);
      return place();
    },
    /** In place of `step` without motion: goes at once to where it is on its way to. */
    settle: (zizu: Spot): boolean => {
      table.settle();
      for (const [value, at] of goals(zizu)) Object.assign(value, { at, speed: 0 });
      return place();
    },
    /** Into the garden through a point of the picture. */
    rayAt: (x: number, y: number): Ray => {
      const through = new Vector3((x / size.width) * 2 - 1, 1 - (y / size.height) * 2, 0.5);
      const direction = through.unproject(camera).sub(camera.position).normalize();
      return new Ray(camera.position.clone(), direction);
    },
    /** Where in the picture something lies that is so high above the lawn. */
    pointOf: ({ x, z }: Spot, height: number) => {
      const seen = new Vector3(x, height, z).project(camera);
      return { x: ((seen.x + 1) / 2) * size.width, y: ((1 - seen.y) / 2) * size.height };
    },
  };
};

const UNSEEN = 0.001;
