import type { ColorScheme } from '@/ui/theme/color-scheme';
import { palettes } from '@/ui/theme/colors';
import type { Meal } from '../records';

/** The two ends of a lit shape's gradient, and an unlit dot. `to` also colours legends. */
export type Glow = { from: string; to: string; pale: string };

export type DepthPalette = (typeof DEPTH)[ColorScheme];

const glow = (from: string, to: string, pale: string): Glow => ({ from, to, pale });

export const MACRO_GLOW = {
  light: {
    proteinG: glow('#8E9BFF', '#6C7BF2', '#E3E7FF'),
    carbsG: glow('#FFC24A', '#FF9F0A', '#FFEFCF'),
    fatG: glow('#FF7EB6', '#F0569A', '#FFE0EE'),
    fiberG: glow('#7EDC8A', '#34B45A', '#DDF5E1'),
  },
  dark: {
    proteinG: glow('#A3ADFF', '#7D8BFF', '#2A2F52'),
    carbsG: glow('#FFCC66', '#FFA826', '#473615'),
    fatG: glow('#FF94C4', '#F56BA9', '#4A2236'),
    fiberG: glow('#8FE39A', '#4CC56F', '#1E3E27'),
  },
};

export const MEAL_GLOW: Record<Meal, Glow> = {
  breakfast: glow('#FFB02E', '#FF7A1A', '#FFE9C7'),
  lunch: glow('#5FD38D', '#1FA35B', '#D9F4E3'),
  dinner: glow('#8FA2FF', '#5B5BE6', '#E1E5FF'),
  snack: glow('#FF8FB8', '#E9508F', '#FFE0EC'),
};

const shared = (scheme: ColorScheme) => {
  const { surface: card, ink, inkMuted: muted, line } = palettes[scheme];
  return { macro: MACRO_GLOW[scheme], card, ink, muted, line };
};

/** The colours of raised discs (knobs), recessed tracks (grooves) and the cards that hold them. */
export const DEPTH = {
  light: {
    ...shared('light'),
    lift: '0 8px 24px #5A6B8C1A, 0 1px 2px #5A6B8C14',
    groove: '#EBEEF4',
    knob: '#FCFDFF',
    knobShade: '#7686A83D',
    knobLight: '#FFFFFF',
    tick: '#E3E1FA',
    waysGround: '#F8FAFB',
    tray: '#FFFFFFF0',
    trayShadow: '0 6px 16px #1F5C3424',
    cellTrack: '#EEF4EF',
    water: { from: '#7DB8FF', to: '#4C8DF6' },
    week: ['#55B96D', '#8FD3A0', '#E4F4E7'],
    // The glows are too pale to be read on white, and so is white on the week's green.
    inkOf: {
      proteinG: '#4F5DD6',
      carbsG: '#A35F00',
      fatG: '#C72C73',
      fiberG: '#1E7F3C',
      water: '#2A6AD4',
      week: '#0C2E18',
    },
  },
  dark: {
    ...shared('dark'),
    lift: '0 8px 24px #00000059',
    groove: '#0F1713',
    knob: '#222F28',
    knobShade: '#00000080',
    knobLight: '#FFFFFF0D',
    tick: '#3A3F63',
    waysGround: '#141D18',
    tray: '#0F1813E6',
    trayShadow: '0 6px 16px #00000059',
    cellTrack: '#1F2D25',
    water: { from: '#8CC2FF', to: '#5C9DFF' },
    week: ['#2F7D4B', '#1B4A2E', '#16241B'],
    inkOf: {
      proteinG: MACRO_GLOW.dark.proteinG.to,
      carbsG: MACRO_GLOW.dark.carbsG.to,
      fatG: MACRO_GLOW.dark.fatG.to,
      fiberG: MACRO_GLOW.dark.fiberG.to,
      water: '#5C9DFF',
      week: '#FFFFFF',
    },
  },
};
