import { grow, rest } from '@design/zizu';
import { packSkin } from '@/ui/scene3d/page';
import { coarse } from './coarse';
import { SHAPE } from './shape';

const { body, skull } = grow(rest, SHAPE);

/** Modelled when the page is built: a slow phone would take seconds for it. */
export default `${packSkin(await coarse(body, 3400))}\n${packSkin(await coarse(skull, 2800))}`;
