import { grow, rest } from '@design/zizu';
import { packSkin } from '@/ui/scene3d/page';
import { SHAPE } from './shape';

const { body, skull } = grow(rest, SHAPE);

/** Modelled when the page is built: a slow phone would take seconds for it. */
export default `${packSkin(body)}\n${packSkin(skull)}`;
