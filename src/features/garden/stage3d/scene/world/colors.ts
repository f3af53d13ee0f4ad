import type { Color } from 'three';
import type { WiltLevel } from '../../../vocabulary';
import { mix, type Paint, rising, type Tone } from './clay/form';

export { coral, cream, ginger, ink, lilac, paper, sun, wood } from '@design/zizu/things/colours';

export const darkWood = '#B97C50';
export const earth = '#8A5A3C';
export const lightEarth = '#B07A52';
export const sand = '#F3E1B4';
export const stemGreen = '#4DAE5B';
export const lampLight = '#FFE08A';

export const BLOSSOMS = ['#F584B0', '#FFCB52', '#B58AE0', '#FF8A6B', '#7FC1EE', '#FFFFFF'];

/** Paler when it droops, and like straw when it has wilted. */
export const faded = (color: Tone, wilt: WiltLevel): Color =>
  mix(color, wilt === 2 ? '#EDCF7E' : '#E2E3A4', [0, 0.42, 0.76][wilt]!);

/** Blossoms and fruit keep more of their colour: nothing looks dead. */
export const paled = (color: Tone, wilt: WiltLevel): Color =>
  mix(color, '#EBD3A0', [0, 0.28, 0.52][wilt]!);

export const foliage = (wilt: WiltLevel = 0, foot = '#2F9A58', top = '#74D073'): Paint =>
  rising(mix(faded(foot, wilt), earth, wilt * 0.1), faded(top, wilt));
