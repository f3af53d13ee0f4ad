/*
 * Checks the figure from its mesh to the filled pixels: the size of the default mesh, the ellipses
 * of its sites, the label leaders and the trunk as drawn. Most tests share one mesh built without
 * any measurements and one front view, and spread another yaw or pitch over that view instead of
 * changing it. The expected numbers are pinned, so a change to the default proportions or to the
 * framing shows up here.
 */
import { expect, it } from 'vitest';
import { fillTriangles } from '@/ui/canvas/triangles';
import { recordOf, SCAN_SITES } from '../records';
import { drawLeaders } from './drawing';
import { labelSlots, leadersOf, spreadSlots } from './labels';
import { buildBodyMesh, DEFAULT_LEVELS } from './mesh';
import { projectAnchors, projectMesh } from './projection';
import { sectionOf } from './sections';

const NOTHING = { heightCm: null, circumferencesCm: recordOf(SCAN_SITES, () => null), shape: null };
const MESH = buildBodyMesh(NOTHING);
const FRONT = { width: 400, height: 420, yaw: 0, pitch: 0 };

it('builds an ordinary figure from nothing', () => {
  expect([MESH.positions.length / 3, MESH.triangles.length / 3, MESH.height]).toEqual([
    2105, 4088, 170,
  ]);
  expect(MESH.halfWidth).toBeCloseTo(34.96, 2);
  expect(MESH.anchors.armLeft.at[0]).toBeGreaterThan(0);
});

it('fits the unknown axis of a site to its girth', () => {
  expect(sectionOf(93.5, null, null, 1.4, 0)).toEqual({
    a: expect.closeTo(17.24),
    b: expect.closeTo(12.32),
  });
  // A depth of 0 counts as unknown, so it is searched for. With a half width of 10, a girth of 20π
  // is that of a circle, which makes the other half axis 10 too.
  expect(sectionOf(20 * Math.PI, 20, 0, 1.4, 0)).toEqual({ a: 10, b: expect.closeTo(10) });
  // NaN counts as unknown as well. No ellipse with a half depth of 10 has a girth of 1, so the
  // search ends at its lower bound, 0.05 × 10 = 0.5.
  expect(sectionOf(1, Number.NaN, 20, 1.4, 0)).toEqual({ a: expect.closeTo(0.5), b: 10 });
});

it.each([0.3, 0.49, 0.99])('takes a knee at level %d for none', (knee) => {
  const unknown = { neck: null, chest: null, waist: null, hip: null, shoulders: null, thigh: null };
  const withKnee = (level: number | null) =>
    buildBodyMesh({
      ...NOTHING,
      shape: { levels: { ...DEFAULT_LEVELS, knee: level }, widthsCm: unknown, depthsCm: unknown },
    });
  expect(withKnee(knee).positions).toEqual(withKnee(null).positions);
});

it('points at the waist, and from the back with a faint line and no dot', () => {
  expect(projectAnchors(MESH, FRONT, ['waist'])).toEqual([
    { x: expect.closeTo(171.7, 1), y: expect.closeTo(168.0, 1), visible: true },
  ]);
  const drawnAt = (yaw: number) => {
    const leaders = leadersOf(MESH, { ...FRONT, yaw }, labelSlots(MESH, FRONT, ['waist'], null));
    return drawLeaders(leaders, '#000000', '#00000055').flatMap((op) =>
      op.op === 'draw' && op.geometry.kind === 'commands' && op.geometry.commands.length > 0
        ? `${op.paint.style} ${op.paint.color[3] < 1 ? 'faint' : 'full'}`
        : [],
    );
  };
  expect([drawnAt(0), drawnAt(Math.PI)]).toEqual([['stroke full', 'fill full'], ['stroke faint']]);
});

it('keeps labels apart and on the stage', () => {
  // The outer labels are pulled in to the limits 6 and 276, and their neighbours give way until
  // they are 44 apart: 6 + 44 = 50 and 276 - 44 = 232.
  expect(spreadSlots([0, 10, 270, 400], 6, 276)).toEqual([6, 50, 232, 276]);
});

it.each([0, 0.35, 2, Math.PI])('shows no seam in the trunk at yaw %d', (yaw) => {
  const { points, shades } = projectMesh(MESH, { ...FRONT, yaw, pitch: 0.06 });
  // From the chest to the hips, where no ground may show from any side.
  const trunk = { left: 370, top: 220, width: 60, height: 200, pixels: new Uint32Array(60 * 200) };
  // All triangles get the one white palette entry, so a pixel that none of them covers keeps its 0
  // and shows up in the set below.
  fillTriangles(trunk, { points, colors: shades.map(() => 0), palette: [[1, 1, 1, 1]] }, 2);
  expect(new Set(trunk.pixels)).toEqual(new Set([0xffffffff]));
  // The ambient share alone gives 0.2 × 23 = 4.6, rounded to 5, so no visible triangle may be
  // darker.
  expect(Math.min(...shades)).toBeGreaterThanOrEqual(5);
});
