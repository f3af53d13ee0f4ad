import { type Face, shown, Zizu } from '@design/zizu';
import { type Material, Mesh, MeshPhongMaterial, MeshPhysicalMaterial, SkinnedMesh } from 'three';
import { unpackSkin } from './packed';
import { SHAPE } from './shape';
import skins from './skins.made';

/** Zizu with the skins that came along with the page. */
export const openFigure = () => {
  const [body, skull] = skins.split('\n').map(unpackSkin);
  const figure = new Zizu(shown, SHAPE, { body: body!, skull: skull! });
  plainly(figure);
  let head: SkinnedMesh | undefined;
  figure.traverse((part) => {
    if (part instanceof SkinnedMesh && part !== figure.body) head = part;
  });
  return { figure, body: figure.body, skull: head! };
};

/** Builds a face ahead of the moment in which it is shown. */
export const prepareFace = (figure: Zizu, face: Face): void => {
  figure.pose({ ...shown, face });
  plainly(figure);
};

const plain = new Map<Material, Material>();

/**
 * Swaps the studio's materials for ones that look nearly the same: a phone has them ready, and
 * draws them, in a fraction of the time.
 */
const plainly = (figure: Zizu): void =>
  figure.traverse((part) => {
    if (!(part instanceof Mesh) || !(part.material instanceof MeshPhysicalMaterial)) return;
    const { vertexColors, color, shadowSide, onBeforeCompile }: MeshPhysicalMaterial =
      part.material;
    const known = plain.get(part.material);
    const made =
      known ??
      new MeshPhongMaterial({
        vertexColors,
        color,
        shadowSide,
        specular: '#3a3330',
        shininess: 22,
      });
    if (!known) made.onBeforeCompile = onBeforeCompile;
    plain.set(part.material, made);
    part.material = made;
  });
