/**
 * Zizu's garden and the journey road, both computed from the days on which something was logged. What
 * other screens draw of it is in `components`.
 */
export { type GardenGlance, useGardenGlance } from './hooks';
export { setWilting, wiltingOn } from './store';
