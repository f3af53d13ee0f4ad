/** What live scenes need of Zizu. */
export {
  type Distances,
  distancesAt,
  navel,
  type Site,
  shown,
  shownShape,
  siteAt,
} from './figure/sites';
export { grow, type Shape, type Skins, Zizu } from './figure/zizu';
export { type Motion, walk, wave } from './motions';
export { type Face, type Pose, rest } from './poses';
export { liveLights } from './studio/stage';
