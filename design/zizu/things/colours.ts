/** The colours of things: Zizu's own palette, and a few that belong to what they show. */
import { palette } from '../figure/palette';

export const { apricot, ginger, cream, rose, leaf, mint, ink } = palette;
export const coral = '#FF6F61';
export const sun = '#FFC44D';
export const sky = '#62B8EC';
export const deepSky = '#2F86C6';
export const lilac = '#B3A3EE';
export const night = '#6B63C4';
export const wood = '#E2A66F';
export const paper = '#FFF8EE';
export const pine = '#136E46';
