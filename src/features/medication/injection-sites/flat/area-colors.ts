/** On the flat picture, on the figure in 3D and in the legend of both. */
export const AREA_COLOR = '#FFD23C';
export const CHOSEN_AREA_COLOR = '#FFB400';

/** How much of the fur each colour covers, by the state of the area. */
export const AREA_COVER = { open: 0.5, last: 0.7, chosen: 0.82 } as const;
