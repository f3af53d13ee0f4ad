import { type BufferGeometry, Group, MathUtils, Mesh, NormalBlending, Vector3 } from 'three';
import { BOUNCE_SECONDS, bounce } from './bounce';
import { createCrowd } from './clay/crowd';
import { around, bake, scatter, type Triple } from './clay/form';
import { type Air, clay } from './clay/material';
import { shadow, type Washes } from './clay/washes';
import type { Gift } from './gifts';
import type { Plot, Spot } from './layout';

/** How a thing comes: from what share of its size, and out of which other state of itself. */
export type Arrival = { size: number; from?: Gift; isGlad: boolean };

export type PlotMoment = {
  /** Since the last picture; endless where nothing may move by itself. */
  elapsed: number;
  seconds: number;
  eye: Vector3;
  /** What must stay in sight. */
  watched: readonly Spot[];
  washes: Washes;
};

/** What is left of a thing that is in the way. */
const CLEAR = 0.25;
const CLEARING_SECONDS = 0.25;

const FLOWING = ['position', 'normal', 'color'];

/** The one thing on a plot: it bounces when it changes, and turns clear when it is in the way. */
export const createPlot = (plot: Plot, air: Air) => {
  const solid = clay(air);
  const clear = clay(air, { transparent: true, blending: NormalBlending });
  const body = new Mesh(bake([]), solid);
  // Fills the depth first, so that a clear thing shows only its front.
  const front = new Mesh(body.geometry, clay(air, { transparent: true, colorWrite: false }));
  const root = new Group().add(body, front);
  root.position.set(plot.x, 0, plot.z);
  root.rotation.y = plot.facing;
  root.visible = false;

  let model: Gift | null = null;
  let crowd: ReturnType<typeof createCrowd> | undefined;
  let arrival: Arrival | undefined;
  let flow: readonly [BufferGeometry, BufferGeometry] | undefined;
  let age = 0;
  let height = 0;
  let cleared = 0;

  const inGarden = (at: Triple) => root.localToWorld(new Vector3(...at)).toArray();

  const arrive = ({ size, isGlad }: Arrival, washes: Washes) => {
    const share = Math.min(1, age / BOUNCE_SECONDS);
    const grown = 1 - (1 - size) * bounce(age);
    const stretch = isGlad ? 0.12 * Math.sin(share * 14) * (1 - share) ** 3 : 0;
    root.scale.set(1 - stretch / 2, 1 + stretch, 1 - stretch / 2).multiplyScalar(grown);
    if (flow) blend(body.geometry, flow, MathUtils.smoothstep(share, 0, 0.8));
    if (isGlad) sparkle(plot, height, share, washes);
    if (share < 1) return;
    arrival = undefined;
    flow = undefined;
  };

  const hides = (eye: Vector3, { x, z }: Spot): boolean => {
    const way = new Vector3(eye.x - x, 0, eye.z - z);
    const rise = eye.y / way.length();
    const to = new Vector3(plot.x - x, 0, plot.z - z);
    const along = to.dot(way.normalize());
    const half = Math.max(plot.radius * 0.6, (model?.shadow[0] ?? 0) * 0.7);
    const isBetween = along > 0.3 && to.cross(way).length() < half + 0.2;
    // One looks over a bed and through reeds.
    const isTall = plot.height > 1;
    return isTall && isBetween && height > 0.45 + rise * Math.max(0.6, along - half * 0.4);
  };

  return {
    root,
    /** How far up it takes touches: those on a clear thing are meant for what is behind it. */
    reach: () => (cleared > 0.5 ? 0.3 : Math.max(0.5, height)),
    lamp: () => model?.lamp && inGarden(model.lamp),
    show: (next: Gift | null, how?: Arrival) => {
      model = next;
      arrival = how;
      age = 0;
      root.visible = next !== null;
      root.scale.setScalar(1);
      body.geometry.dispose();
      body.geometry = bake(next?.form ?? []);
      front.geometry = body.geometry;
      body.geometry.computeBoundingBox();
      height = body.geometry.boundingBox!.max.y;
      flow = how?.from && [bake(how.from.form), body.geometry.clone()];
      crowd?.mesh.removeFromParent().geometry.dispose();
      crowd = next?.moving && createCrowd(next.moving.parts, solid);
      if (crowd) root.add(crowd.mesh);
    },
    /** Answers whether it is on its way to another look. */
    step: ({ elapsed, seconds, eye, watched, washes }: PlotMoment): boolean => {
      if (!model) return false;
      const before = cleared;
      const isArriving = arrival !== undefined;
      age += elapsed;
      if (arrival) arrive(arrival, washes);

      const isAtEye = eye.y < height + 1 && Math.hypot(eye.x - plot.x, eye.z - plot.z) < 2;
      const way = isAtEye || watched.some((spot) => hides(eye, spot)) ? 1 : -1;
      cleared = MathUtils.clamp(cleared + (way * elapsed) / CLEARING_SECONDS, 0, 1);
      clear.uniforms.opacity!.value = MathUtils.lerp(1, CLEAR, cleared);
      body.material = cleared > 0 ? clear : solid;
      front.visible = cleared > 0;
      // From the far things to the near ones, each after its own depth.
      front.renderOrder = front.visible ? 100 - eye.distanceTo(root.position) : 0;
      body.renderOrder = front.renderOrder && front.renderOrder + 1e-6;

      const { moving, water, shadow: size } = model;
      if (crowd && moving) {
        crowd.mesh.material = body.material;
        crowd.mesh.renderOrder = body.renderOrder;
        for (const part of moving.parts.keys()) crowd.move(part, moving.at(part, seconds));
      }
      const grown = root.scale.x;
      washes.lay(
        shadow(plot.x, plot.z, size[0] * grown, (model.isAiry ? 0.3 : 0.55) * (1 - cleared / 2)),
        size[1] * grown,
        plot.facing,
      );
      for (const ripple of water ? [0.2, 0.7] : []) {
        const spread = (seconds * 0.22 + ripple) % 1;
        washes.lay({
          at: inGarden(water!.at),
          radius: water!.radius * spread * grown,
          color: '#FFFFFF',
          strength: 0.4 * Math.sin(spread * Math.PI),
          ring: 0.88,
        });
      }
      return isArriving || cleared !== before;
    },
  };
};

const blend = (
  shown: BufferGeometry,
  [from, to]: readonly [BufferGeometry, BufferGeometry],
  share: number,
): void => {
  for (const name of FLOWING) {
    const target = shown.getAttribute(name);
    const [first, last] = [from.getAttribute(name).array, to.getAttribute(name).array];
    for (let index = 0; index < last.length; index++) {
      target.array[index] = MathUtils.lerp(first[index]!, last[index]!, share);
    }
    target.needsUpdate = true;
  }
};

/** Specks of light that rise round a thing while `share` runs from 0 to 1. */
const sparkle = ({ x, z, radius }: Plot, height: number, share: number, washes: Washes): void => {
  for (let speck = 0; speck < 12; speck++) {
    const y = height * scatter(speck, 11) + share * 0.8;
    const [dx, , dz] = around(speck * 2.4 + share, radius * (0.7 + 0.4 * share));
    const strength = Math.sin(share * Math.PI);
    washes.hang({ at: [x + dx, y, z + dz], radius: 0.09, color: '#FFFBD6', strength });
  }
};
