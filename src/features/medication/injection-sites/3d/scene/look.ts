import { type PerspectiveCamera, Vector3 } from 'three';
import { pull, spring } from '@/ui/scene3d/page';

/** What must be in the picture: so much around a place on the figure, in its own frame. */
export type Look = {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly wide: number;
  readonly high: number;
};

/** Keeps a place of the turning figure in the middle, and moves over to another without a jump. */
export const createLook = (camera: PerspectiveCamera, first: Look) => {
  let goal = first;
  const ways = (Object.keys(first) as (keyof Look)[]).map((name) => ({
    name,
    value: spring(first[name]),
  }));
  const now = (name: keyof Look) => ways.find((way) => way.name === name)!.value.at;
  const target = new Vector3();

  return {
    show: (look: Look) => {
      goal = look;
    },
    /** Goes at once to where it is on its way to. */
    settle: () => {
      for (const { name, value } of ways) Object.assign(value, { at: goal[name], speed: 0 });
    },
    step: (ms: number) => {
      for (const { name, value } of ways) pull(value, goal[name], ms);
    },
    /** For a figure turned by `turn`, seen from `tilt` above. */
    place: (turn: number, tilt: number) => {
      const half = Math.tan((camera.fov * Math.PI) / 360);
      const distance = Math.max(now('high'), now('wide') / camera.aspect) / 2 / half;
      target.set(now('x'), now('y'), now('z')).applyAxisAngle(UP, turn);
      camera.position.set(0, Math.sin(tilt), Math.cos(tilt)).multiplyScalar(distance).add(target);
      camera.lookAt(target);
    },
  };
};

const UP = new Vector3(0, 1, 0);
