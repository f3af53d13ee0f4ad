/*
 * Runs the same checks on each rig in `COMPANION_RIGS`: its format, its room in the picture, the
 * joins between its clips and where its paws go. Some checks read numbers straight from the poses,
 * through `paw` and `distance`. The picture check composes each pose into a display list instead,
 * which `marginOf` replays with its saved states and matrices, measuring the points that
 * `outlineOf` samples.
 */
import { describe, expect, it } from 'vitest';
import {
  applyPoint,
  CLIP_IDS,
  COMPANION_RIGS,
  type CompanionPose,
  composeCompanion,
  createClip,
  type DisplayList,
  IDENTITY,
  IDENTITY_MATRIX,
  multiply,
  propAnchorPoint,
  rigMetrics,
  sampleClip,
  validateRig,
} from '..';
import type { Geometry, Matrix3, Point } from '../display-list';
import { type Commands, ellipseCommands, parseCommands } from '../drawing/commands';
import { rotateAbout } from '../motion/moves';
import { shapeBox } from './boxes';

const SIZE = 544;

describe.each(Object.values(COMPANION_RIGS))('the $species', (rig) => {
  const clips = CLIP_IDS.map((id) => createClip(rig, id));
  const paw = (pose: CompanionPose, side: 'left' | 'right') =>
    propAnchorPoint(rig, pose, `hold.${side}`);

  it('is sound, also after a way through JSON', () => {
    expect(validateRig(rig)).toEqual([]);
    // JSON turns NaN and infinite numbers into null and drops functions, so a rig that held one
    // would not come back equal.
    expect(JSON.parse(JSON.stringify(rig))).toEqual(rig);
  });

  it('stays inside its square in every picture of every clip', () => {
    // Gathers the failing clips first, so that one run names them all with their worst picture.
    const cut = clips.flatMap((clip) => {
      const margins = sampleClip(clip, 60).poses.map((pose) =>
        marginOf(
          composeCompanion(
            rig,
            { ...pose, zzz: [], sparkles: [], puff: null },
            { size: SIZE, room: 'light', background: false },
          ),
        ),
      );
      const least = Math.min(...margins);
      // A faulty list gives NaN, which passes through `Math.min` and fails this test, so its clip
      // is reported too.
      return least >= 0
        ? []
        : [`${clip.spec.id} by ${-least} in picture ${margins.indexOf(least)}`];
    });
    expect(cut).toEqual([]);
  }, 60_000);

  it('moves from clip to clip, and through its loops, without a jump', () => {
    for (const clip of clips) {
      const { id, loop, from, next, blendOut } = clip.spec;
      // Read a hair before the end, so that it is the last moment even if `at` wraps round at the
      // full duration.
      const end = clip.at(clip.durationMs - 1e-6);
      if (loop) expect(distance(end, clip.at(0)), id).toBeLessThan(0.01);
      if (from) expect(distance(clip.at(0), createClip(rig, from).at(0)), id).toBeLessThan(0.01);
      if (next)
        expect(distance(end, createClip(rig, next).at(0)), id).toBeLessThan(blendOut ? 0.01 : 0.5);
    }
  });

  it('covers its eyes at peek-a-boo, and flings its paws apart at the boo', () => {
    const peek = createClip(rig, 'tap_peek');
    const hidden = peek.at(0.25 * peek.durationMs);
    for (const side of ['left', 'right'] as const) {
      const [covering, eye] = [paw(hidden, side), rigMetrics(rig).eyes[side]];
      expect(Math.hypot(covering.x - eye.x, covering.y - eye.y)).toBeLessThan(10);
      // In the still, each paw must be farther from x 256 than while covering the eye, by more
      // than three quarters of a paw's width.
      expect(Math.abs(paw(peek.still, side).x - 256)).toBeGreaterThan(
        Math.abs(covering.x - 256) + rigMetrics(rig).pawWidth * 0.75,
      );
    }
  });

  it('brings the cup under its mouth', () => {
    expect(
      Math.abs(paw(createClip(rig, 'sip').still, 'right').x - rig.anchors.mouth.x),
    ).toBeLessThan(5);
  });
});

/** The largest difference between the bodies of two poses. */
const distance = (a: CompanionPose, b: CompanionPose): number => {
  // Names from both poses, in one order, make the two lists of numbers line up index by index. A
  // channel that one pose lacks is compared as being at rest.
  const names = Object.keys({ ...a.channels, ...b.channels });
  const numbersOf = ({ root, channels, face, shadow }: CompanionPose) => [
    ...[root, ...names.map((name) => channels[name] ?? IDENTITY)].flatMap(
      ({ dx, dy, rot, sx, sy }) => [dx, dy, rot, sx, sy],
    ),
    face.eyeOpen,
    face.mouthOpen,
    face.blush,
    shadow,
  ];
  const others = numbersOf(b);
  return Math.max(...numbersOf(a).map((value, index) => Math.abs(value - (others[index] ?? 0))));
};

/** How near the ink comes to the square's edge; no number when the list is faulty. */
const marginOf = (ops: DisplayList): number => {
  const saved: { matrix: Matrix3; isClipped: boolean }[] = [];
  // The clip flag travels with the matrix, so strokes under a clip go unmeasured until the
  // matching restore. Fills are not measured at all.
  let state = { matrix: IDENTITY_MATRIX, isClipped: false };
  let margin = Infinity;
  for (const op of ops) {
    // The state itself can be stored, because later ops replace it with a new object and never
    // change it.
    if (op.op === 'save') saved.push(state);
    else if (op.op === 'restore') state = saved.pop() ?? expect.unreachable();
    else if (op.op === 'concat') state = { ...state, matrix: multiply(state.matrix, op.matrix) };
    else if (op.op === 'clip') state = { ...state, isClipped: true };
    else if (!state.isClipped && op.paint.style === 'stroke') {
      // The first row of the matrix gives x and the second y, so the row lengths tell how far a
      // round pen reaches sideways and down. Scaled by 2, a stroke of width 3 reaches 3 each way.
      const [a, b, , d, e] = state.matrix;
      const [across, down] = [
        (Math.hypot(a, b) * op.paint.width) / 2,
        (Math.hypot(d, e) * op.paint.width) / 2,
      ];
      for (const point of outlineOf(op.geometry)) {
        const { x, y } = applyPoint(state.matrix, point);
        // A negative number means ink outside: a point at x 2 with a reach of 3 gives -1.
        margin = Math.min(margin, x - across, SIZE - x - across, y - down, SIZE - y - down);
      }
    }
  }
  return saved.length === 0 ? margin : Number.NaN;
};

/**
 * Points are kept in the shape's own coordinates, before any matrix, so they hold for every pose.
 * A shape must not change once it has been traced.
 */
const outlines = new WeakMap<object, Point[]>();

const outlineOf = (geometry: Geometry): Point[] => {
  if (geometry.kind === 'commands') return pointsAlong(geometry.commands);
  if (geometry.kind !== 'shape') {
    const { l, t, r, b } = geometry;
    return pointsAlong(ellipseCommands((l + r) / 2, (t + b) / 2, (r - l) / 2, (b - t) / 2));
  }
  const { shape } = geometry;
  const trace = () => {
    if (shape.kind === 'path') return pointsAlong(parseCommands(shape.d));
    // The box is taken unturned and the points are turned afterwards. The box of a turned shape
    // has already grown, and an oval fitted into that would be too large.
    const { x0, y0, x1, y1 } = shapeBox({ ...shape, rotate: 0 });
    return outlineOf({ kind: 'oval', l: x0, t: y0, r: x1, b: y1 }).map((point) =>
      rotateAbout(point, { x: shape.cx, y: shape.cy }, shape.rotate ?? 0),
    );
  };
  const points = outlines.get(shape) ?? trace();
  outlines.set(shape, points);
  return points;
};

const pointsAlong = (commands: Commands): Point[] => {
  const points: Point[] = [];
  for (const [letter, ...numbers] of commands) {
    const values: readonly number[] = numbers;
    // Pairs the numbers up as points: the six of a `C` give two control points and the end, and a
    // `Z` gives none.
    const stated = values.flatMap((x, i) => (i % 2 === 0 ? [{ x, y: values[i + 1] ?? 0 }] : []));
    const controls = [...points.slice(-1), ...stated];
    // The curve's start is already in the list, so the steps begin at 1/8; the last one lands on
    // the end point.
    if (letter === 'Q' || letter === 'C')
      for (let step = 1; step <= 8; step += 1) points.push(...onCurve(controls, step / 8));
    else points.push(...stated);
  }
  return points;
};

/**
 * Each round puts a point between every two neighbours, until one is left. At t 0.5, (0, 0), (4,
 * 8), (8, 0) become (2, 4), (6, 4) and then (4, 4).
 */
const onCurve = (controls: Point[], t: number): Point[] =>
  controls.length === 1
    ? controls
    : onCurve(
        controls.slice(1).map(({ x, y }, i) => {
          // `slice(1)` shifts the index by one, so this is the neighbour before.
          const from = controls[i] as Point;
          return { x: from.x + (x - from.x) * t, y: from.y + (y - from.y) * t };
        }),
        t,
      );
