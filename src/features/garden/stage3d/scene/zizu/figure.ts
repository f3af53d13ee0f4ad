import { type Face, type Pose, rest, Zizu } from '@design/zizu';
import {
  type BufferGeometry,
  Group,
  type Material,
  Mesh,
  MeshPhongMaterial,
  type Object3D,
  SkinnedMesh,
  SphereGeometry,
} from 'three';
import { mergeGeometries } from 'three/examples/jsm/utils/BufferGeometryUtils.js';
import { plainly, unpackSkin } from '@/ui/scene3d/page';
import { GRIPS, HELD, type Held, type PackedThing } from './held';
import { SCALE, SHAPE } from './shape';
import skins from './skins.made';
import packedThings from './things.made';
import { tinted } from './tinted';

const CLAY = new MeshPhongMaterial({ vertexColors: true, specular: '#3a3330', shininess: 22 });
const SHEER = new MeshPhongMaterial({
  vertexColors: true,
  transparent: true,
  opacity: 0.45,
  depthWrite: false,
});

const THINGS: Record<Held, PackedThing> = JSON.parse(packedThings);

/** The cell of the scarf, which is the only part that is meshed on the phone. */
const SCARF_CELL = 0.056;

export const thingOf = (name: Held): Object3D => {
  const { solid, sheer } = THINGS[name];
  const thing = new Group().add(new Mesh(unpackSkin(solid), CLAY));
  return sheer ? thing.add(new Mesh(unpackSkin(sheer), SHEER)) : thing;
};

/** Zizu at the garden's size, in few parts: each part costs a weak phone a call in every frame. */
export const openFigure = () => {
  const [body, skull] = skins.split('\n').map(unpackSkin);
  const things = HELD.map(thingOf);
  // He takes things only while he is built, so he holds them all and shows one or none.
  const carried = (sizes?: Readonly<Record<Held, number>>) =>
    HELD.map((name, i) => {
      const size = GRIPS[name].size * (sizes?.[name] ?? 1);
      things[i]!.visible = size > 0.02;
      return { ...GRIPS[name], thing: () => things[i]!, size: Math.max(size, 0.02) };
    });
  const figure = new Zizu(
    { ...rest, carries: carried() },
    { ...SHAPE, cell: SCARF_CELL },
    { body: body!, skull: skull! },
  );
  figure.scale.setScalar(SCALE);
  const head = figure.children.find((part) => part.children[0] instanceof SkinnedMesh)!;
  for (const pads of figure.children.filter(isPads)) regroup(pads, joinPads);

  const joined = new Set<Object3D>();
  const pose = (next: Pose, sizes: Readonly<Record<Held, number>>) => {
    figure.pose({ ...next, carries: carried(sizes) });
    for (const face of head.children.filter((part) => part instanceof Group)) {
      if (joined.has(face)) continue;
      joined.add(face);
      regroup(face, joinFace);
      plainly(figure);
    }
  };
  return {
    root: new Group().add(figure),
    pose,
    /** Builds a face ahead of the moment in which it is shown. */
    prepare: (face: Face) => pose({ ...rest, face }, NOTHING),
  };
};

const NOTHING = { glass: 0, bowl: 0, book: 0, pencil: 0, heart: 0 };

const isPads = ({ children: [first] }: Object3D) =>
  first instanceof Mesh && first.geometry instanceof SphereGeometry;

const regroup = (group: Object3D, join: (parts: Mesh[]) => Mesh[]) => {
  const parts: Mesh[] = [];
  group.traverse((part) => {
    part.updateMatrix();
    if (part instanceof Mesh) parts.push(part);
  });
  group.clear().add(...join(parts));
};

const inClay = (parts: Mesh[]) => new Mesh(mergeGeometries(parts.map(tinted)), CLAY);

/** A pad is a flat ball of a few pixels. */
const joinPads = (pads: Mesh[]): Mesh[] => {
  for (const pad of pads) {
    pad.geometry = new SphereGeometry(
      (pad.geometry as SphereGeometry).parameters.radius,
      8,
      4,
    ).rotateX(Math.PI / 2);
  }
  return [inClay(pads)];
};

/** The eyes, their lids, and all the rest. */
const joinFace = (parts: Mesh[]): Mesh[] => {
  const eyes = parts.filter(({ material }) => 'map' in material && material.map);
  const lids = parts.filter(({ material }) => (material as Material).vertexColors);
  const sheets = [eyes, lids].map((some) => {
    const shapes = some.map(({ geometry }) => thinned(geometry));
    return new Mesh(mergeGeometries(shapes), some[0]!.material);
  });
  return [...sheets, inClay(parts.filter((part) => !eyes.includes(part) && !lids.includes(part)))];
};

/** Eyes and lids are grids of points made for portraits. Every other line of them is enough. */
const thinned = (grid: BufferGeometry): BufferGeometry => {
  const corners = grid.getIndex()!;
  const row = Math.abs(corners.getX(2) - corners.getX(0));
  const count = grid.getAttribute('position').count;
  const kept: number[] = [];
  for (let start = 0; start + 2 * row < count; start += 2 * row) {
    for (let at = start; at + 2 < start + row; at += 2) {
      const above = at + 2 * row;
      kept.push(at, at + 2, above, at + 2, above + 2, above);
    }
  }
  return grid.setIndex(corners.getX(0) === 0 ? kept : kept.reverse());
};
