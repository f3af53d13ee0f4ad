/** The frame that all scenes share. */
import type { Vec3 } from '../poses';
import type { Moment, Picture } from '../studio/picture';

interface Frame {
  /** width divided by height, as two small numbers */
  ratio: [number, number];
  ms: number;
  /** height of what is seen, and the point in its middle */
  span?: number;
  middle?: Vec3;
  /** the moment of the still picture */
  still?: number;
  once?: boolean;
}

/** Heights in pixels of the still and of the moving picture, before they are fitted to the ratio. */
const STILL = 600;
const MOVING = 360;

/** Leaves room to hop. What is shown one after the other must share its frame. */
export const HIGH = {
  ratio: [1, 1] as [number, number],
  span: 2.2,
  middle: [0, 0.86, 0] as Vec3,
};

export function scene(name: string, frame: Frame, at: (t: number) => Moment): Picture {
  const { ratio, ms, span = 2.05, middle = [0, 0.78, 0], once = false } = frame;
  const [wide, high] = ratio;
  // The shadow must fade out before the edge of the picture.
  const ground = 0.46 * span * Math.min(1, wide / high);
  // Whole multiples, so that the picture has its ratio to the last digit.
  const size = (height: number) => {
    const unit = Math.round(height / high);
    return { width: unit * wide, height: unit * high };
  };
  return {
    file: `zizu/med/${name}-still`,
    ...size(STILL),
    view: { target: middle, span, ground },
    still: frame.still ?? (once ? 1 : 0),
    loop: { file: `zizu/med/${name}`, ms, ...size(MOVING), once, limit: 390_000 },
    at,
  };
}
