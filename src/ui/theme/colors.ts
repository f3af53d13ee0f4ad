import type { ColorScheme } from './color-scheme';

export type Palette = {
  bg: string;
  surface: string;
  surfaceRaised: string;
  surfaceSunken: string;
  line: string;
  lineStrong: string;
  ink: string;
  inkMuted: string;
  inkInverse: string;
  primary: string;
  primaryHover: string;
  primarySoft: string;
  primaryInk: string;
  accent: string;
  accentStrong: string;
  accentSoft: string;
  mint: string;
  cream: string;
  warning: string;
  warningSoft: string;
  danger: string;
  dangerSoft: string;
  info: string;
  infoSoft: string;
  focus: string;
  scrim: string;
};

export const palettes: Record<ColorScheme, Palette> = {
  light: {
    bg: '#F2F6F3',
    surface: '#FFFFFF',
    surfaceRaised: '#FFFFFF',
    surfaceSunken: '#ECF2EE',
    line: '#E1E9E4',
    lineStrong: '#788D81',
    ink: '#111814',
    inkMuted: '#4F6157',
    inkInverse: '#FFFFFF',
    primary: '#1F7C53',
    primaryHover: '#186844',
    primarySoft: '#E0F5E9',
    primaryInk: '#145638',
    accent: '#FFA477',
    accentStrong: '#A8461F',
    accentSoft: '#FFEBDF',
    mint: '#5ED39A',
    cream: '#E7F0EA',
    warning: '#8A5A00',
    warningSoft: '#FFF2D6',
    danger: '#B42318',
    dangerSoft: '#FDE4E1',
    info: '#1F5FBF',
    infoSoft: '#E2ECFB',
    focus: '#1F5FBF',
    scrim: '#1118147A',
  },
  dark: {
    bg: '#0B110E',
    surface: '#18221C',
    surfaceRaised: '#1F2B24',
    surfaceSunken: '#0B110E',
    line: '#24312A',
    lineStrong: '#71857A',
    ink: '#EEF3EF',
    inkMuted: '#A3B6AA',
    inkInverse: '#0B1F15',
    primary: '#5ED39A',
    primaryHover: '#7ADDAB',
    primarySoft: '#173426',
    primaryInk: '#8BE4B6',
    accent: '#FFA477',
    accentStrong: '#FFB894',
    accentSoft: '#3A2419',
    mint: '#5ED39A',
    cream: '#E7F0EA',
    warning: '#F2C46D',
    warningSoft: '#3A2E12',
    danger: '#FF8A80',
    dangerSoft: '#3D1B19',
    info: '#8AB4FF',
    infoSoft: '#172A45',
    focus: '#8AB4FF',
    scrim: '#00000099',
  },
};

export type TintName = 'green' | 'mint' | 'pink' | 'purple' | 'lime' | 'peach' | 'lavender';

export type Tint = { ground: string; line: string; ink: string };

export const tints: Record<ColorScheme, Record<TintName, Tint>> = {
  light: {
    green: { ground: '#E7F3DB', line: '#C9E2B5', ink: '#3F7043' },
    mint: { ground: '#E2F3F0', line: '#BFE0D8', ink: '#13706E' },
    pink: { ground: '#F6EAF0', line: '#E8CCD8', ink: '#8E4E6E' },
    purple: { ground: '#EFEDF8', line: '#D8D0EC', ink: '#78629C' },
    lime: { ground: '#EDF6DD', line: '#D6E8BC', ink: '#56702F' },
    peach: { ground: '#FAF0E8', line: '#EED9C8', ink: '#9A5E40' },
    lavender: { ground: '#F0EDF9', line: '#DAD3EE', ink: '#6E5890' },
  },
  dark: {
    green: { ground: '#1E2B1C', line: '#2E4229', ink: '#B5DBA0' },
    mint: { ground: '#17302C', line: '#254A44', ink: '#8FD6CF' },
    pink: { ground: '#33222B', line: '#4D3341', ink: '#E5B3CB' },
    purple: { ground: '#26233A', line: '#3A3557', ink: '#C3B6E8' },
    lime: { ground: '#24301A', line: '#374A27', ink: '#C4DE9A' },
    peach: { ground: '#33261E', line: '#4D3A2D', ink: '#EDC1A3' },
    lavender: { ground: '#272338', line: '#3B3554', ink: '#CBBEEB' },
  },
};

export type ChartSeries = 'dose' | 'water' | 'weight' | 'sleep' | 'meal' | 'lean' | 'fat';

export const chartColors: Record<ColorScheme, Record<ChartSeries, string>> = {
  light: {
    dose: '#1F7C53',
    water: '#2F86C6',
    weight: '#B24AC4',
    sleep: '#6B56C9',
    meal: '#C25A2E',
    lean: '#13706E',
    fat: '#8A6A4F',
  },
  dark: {
    dose: '#5ED39A',
    water: '#2F86C6',
    weight: '#D58BE6',
    sleep: '#9C8CE0',
    meal: '#C25A2E',
    lean: '#5CC3BE',
    fat: '#CBAA8E',
  },
};

export type Topic = 'growth' | 'water' | 'food' | 'meds' | 'sleep' | 'move' | 'mood';

export const topicColors: Record<ColorScheme, Record<Topic, string>> = {
  light: {
    growth: '#1F7C53',
    water: '#5BA7E0',
    food: '#7FC36A',
    meds: '#E46A43',
    sleep: '#9C8CE0',
    move: '#F2A541',
    mood: '#F07A9A',
  },
  dark: {
    growth: '#5ED39A',
    water: '#5BA7E0',
    food: '#7FC36A',
    meds: '#E46A43',
    sleep: '#9C8CE0',
    move: '#F2A541',
    mood: '#F07A9A',
  },
};

export type BandColors = { fill: string; soft: string; ink: string };

type FourBands = readonly [BandColors, BandColors, BandColors, BandColors];

/** From the lowest BMI band to the highest. */
export const bmiBandColors: Record<ColorScheme, FourBands> = {
  light: [
    { fill: '#3D8FD1', soft: '#E2EEFA', ink: '#1B5A96' },
    { fill: '#148F68', soft: '#DDF3EA', ink: '#0E6B4D' },
    { fill: '#E8B02A', soft: '#FCF1D2', ink: '#7A5600' },
    { fill: '#D9623A', soft: '#FBE6DC', ink: '#9A3F17' },
  ],
  dark: [
    { fill: '#62A6E2', soft: '#172A45', ink: '#9CC8F5' },
    { fill: '#4CC79B', soft: '#12332A', ink: '#7FDDB9' },
    { fill: '#F2C95C', soft: '#3A2E12', ink: '#F2C46D' },
    { fill: '#EF8560', soft: '#3F2418', ink: '#F7AC8C' },
  ],
};

/** Chart colours of four metrics whose cards look alike in both schemes. */
export const METRIC_COLORS = {
  water: chartColors.light.water,
  protein: chartColors.light.meal,
  sleep: chartColors.light.sleep,
  meals: chartColors.light.dose,
} as const;

export const zizuColors = {
  body: '#6B7349',
  leaf: '#68713F',
  face: '#EEDCBC',
  scarf: '#B1603A',
  blush: '#F2957A',
} as const;

export type Gradients = { wash: readonly [string, string, string]; hero: null };

const flatWash = (color: string): Gradients => ({ wash: [color, color, color], hero: null });

export const gradients: Record<ColorScheme, Gradients> = {
  light: flatWash(palettes.light.bg),
  dark: flatWash(palettes.dark.bg),
};
