import { type Face, shown, Zizu } from '@design/zizu';
import { SkinnedMesh } from 'three';
import { plainly, unpackSkin } from '@/ui/scene3d/page';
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
