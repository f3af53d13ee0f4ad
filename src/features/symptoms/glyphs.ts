import type { TintName } from '@/ui';
import type { SymptomKey } from './scores';

/** A small picture in layers of SVG paths, on a square grid of `GLYPH_GRID` units. */
export type SymptomGlyph = {
  tint: TintName;
  /** Areas under the lines, filled lightly. */
  soft: string;
  /** The outline and the details in it. */
  line: string;
  /** Small full details. */
  solid?: string;
};

export type SymptomIconName = SymptomKey | 'custom';

export const GLYPH_GRID = 32;

const circle = (x: number, y: number, radius: number): string =>
  `M${x - radius} ${y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0z`;

/** With four points. */
const sparkle = (x: number, y: number, reach: number): string =>
  `M${x} ${y - reach}Q${x} ${y} ${x + reach} ${y}Q${x} ${y} ${x} ${y + reach}Q${x} ${y} ${x - reach} ${y}Q${x} ${y} ${x} ${y - reach}z`;

const STOMACH =
  'M12.5 3.5v4.2c0 2.6-1.6 3.9-3.6 5.4C6 15.3 4 17.8 4 21.5v6h5.2v-3c0-1 .9-1.4 1.8-.9 1.7.9 3.6 1.4 5.6 1.4C23.5 25 28 20.6 28 14.6c0-4.5-2.8-7.3-6.3-7.3-1.9 0-3.4.5-3.4-1.4V3.5';
const BATTERY =
  'M6.5 14h16a2.5 2.5 0 0 1 2.5 2.5v8a2.5 2.5 0 0 1-2.5 2.5h-16A2.5 2.5 0 0 1 4 24.5v-8A2.5 2.5 0 0 1 6.5 14z';
const BOWL = 'M6 15.5h20.5c0 4-1.6 6.6-4.5 8l.8 5.3h-8.6v-5C9.4 23 6 20.5 6 15.5z';
const ARM =
  'M5.5 4.5h4.2c1.2 0 2 .8 2 2v2.2c0 1-.7 1.8-1.7 1.8h-.4l.7 6c1.4-2 3.4-3 5.7-3 3.4 0 5.5 2 6.3 5 1.6.4 2.5 1.4 3 3v5.5c-4 1.2-7 1.5-11 1.5-7 0-11-2.2-11-7.5 0-5.5 1.2-10.5 2.2-16.5z';
const COOKIE = 'M17.5 6.2A11.5 11.5 0 1 0 26.9 16q-4.2.3-4.6-4.2q-4.6-.6-4.8-5.6z';
const CLOUD = 'M9 21a5.5 5.5 0 0 1-1.3-10.8A8 8 0 0 1 22.8 7.6 6.8 6.8 0 0 1 23 21z';
const BOLT = 'M18 3.5L8 18h7l-1.5 10.5L24 13.5h-7z';
const STAR = 'M14 8q1.8 8.2 10 10q-8.2 1.8-10 10q-1.8-8.2-10-10q8.2-1.8 10-10z';
const BELLY = 'M10 3.5c.5 4-3.5 7-3.5 13.5S10 27 10.5 28.5h11c.5-1.5 4-5 4-11.5S21.5 7.5 22 3.5z';
const SHOULDERS = 'M3.5 28.5c.8-5 5-7 10.5-7s9.7 2 10.5 7';
const BARREL = 'M19 8l5 5-9.5 9.5-5-5z';
const STREAM = 'M12.5 18a3.5 2.5 0 0 1 7 0v7.5q-1.75 2-3.5 0t-3.5 0z';

export const SYMPTOM_GLYPHS: Readonly<Record<SymptomKey, SymptomGlyph>> = {
  nausea: {
    tint: 'peach',
    soft: circle(16, 16, 12),
    line: `${circle(16, 16, 12)}M9.5 12.3l4-1.7M22.5 12.3l-4-1.7M10 21.5q2-2.5 4 0t4 0t4 0`,
    solid: circle(11.5, 16, 1.5) + circle(20.5, 16, 1.5),
  },
  vomiting: {
    tint: 'peach',
    soft: circle(16, 13, 10) + STREAM,
    line: `M12.5 22.4A10 10 0 1 1 19.5 22.4M10 9.5l3 2-3 2M22 9.5l-3 2 3 2${STREAM}`,
    solid: circle(13.2, 29.3, 1.1) + circle(18.8, 29.6, 1.1),
  },
  heartburn: {
    tint: 'peach',
    soft: STOMACH,
    line: `${STOMACH}M18.2 10.5c.6 2.6 3.8 3.8 3.8 7a3.8 3.8 0 0 1-7.6 0c0-1.8 1-2.8 1.7-3.6.4 1 .9 1.3 1.4 1.4.5-1.5.3-3.2.7-4.8z`,
  },
  bloating: {
    tint: 'peach',
    soft: BELLY,
    line: 'M10 3.5c.5 4-3.5 7-3.5 13.5S10 27 10.5 28.5M22 3.5c-.5 4 3.5 7 3.5 13.5S22 27 21.5 28.5M16 17.5v1.5M3.7 14.5L1.5 17l2.2 2.5M28.3 14.5l2.2 2.5-2.2 2.5',
  },
  stomach_pain: {
    tint: 'peach',
    soft: STOMACH,
    line: `${STOMACH}M19.5 10.5l-4 5.5h5l-3.5 5M23.5 3.8l.7-2M27 5.5l1.7-1.5M6 5.5L4.5 4`,
  },
  constipation: {
    tint: 'peach',
    soft: circle(22.5, 22.5, 6),
    line: `M4 5.5h17.5a4 4 0 0 1 0 8H9a4 4 0 0 0 0 8h7.5${circle(22.5, 22.5, 6)}M19.7 22.5h5.6`,
  },
  diarrhea: {
    tint: 'peach',
    soft: BOWL,
    line: `${BOWL}M21 15.5V6.5h5.5v9M9 3.5c1.3 1.8 2 2.7 2 3.7a2 2 0 0 1-4 0c0-1 .7-1.9 2-3.7zM15 6c1.3 1.8 2 2.7 2 3.7a2 2 0 0 1-4 0c0-1 .7-1.9 2-3.7z`,
  },
  appetite_loss: {
    tint: 'lime',
    soft: circle(16, 16, 7),
    line: `${circle(16, 16, 7)}M8.5 23.5l15-15M2.8 6v4.5a2 2 0 0 0 4 0V6M4.8 6v20M27 26V6c2.2 1.5 2.8 5.5 2.6 10H27`,
  },
  fatigue: {
    tint: 'lavender',
    soft: BATTERY,
    line: `${BATTERY}M28.5 18.5v4M14 4h5.5L14 10h5.5`,
    solid: 'M7 17h3.5v7H7z',
  },
  headache: {
    tint: 'lavender',
    soft: circle(16, 19, 10),
    line: `${circle(16, 19, 10)}M8 6l2.7-3 2.6 3L16 3l2.7 3 2.6-3L24 6M10.8 15.5l3 1.8-3 1.8M21.2 15.5l-3 1.8 3 1.8M12.5 24.5q3.5-3 7 0`,
  },
  dizziness: {
    tint: 'lavender',
    soft: circle(16, 20.5, 8.5),
    line: `${circle(16, 20.5, 8.5)}M11.2 17l2.6 2.6M13.8 17l-2.6 2.6M18.2 17l2.6 2.6M20.8 17l-2.6 2.6M13 24.5h6M16 6.2c-1.3-.6-2.3.2-1.7 1 .9 1.2 5.7.6 5.7-1.7 0-2-2.3-3-4.8-3-3 0-5.2 1.3-5.2 3.5`,
    solid: sparkle(4.5, 11, 2.8) + sparkle(27.5, 11, 2.8),
  },
  hair_loss: {
    tint: 'pink',
    soft: `${circle(14, 14, 5.5)}${SHOULDERS}z`,
    line: `${circle(14, 14, 5.5)}${SHOULDERS}M10.5 5.5L9.5 3M14 5V2M17.5 5.5l1-2.5M25 6q2 1.5 0 3t0 3M28.5 14q2 1.5 0 3t0 3`,
  },
  muscle_loss: {
    tint: 'pink',
    soft: ARM,
    line: `${ARM}M25 3.5v9M21.8 9.5l3.2 3.2 3.2-3.2`,
  },
  cravings: {
    tint: 'lime',
    soft: COOKIE,
    line: COOKIE,
    solid: [
      circle(11, 13, 1.5),
      circle(15.5, 18.5, 1.5),
      circle(9.5, 20.5, 1.4),
      circle(19.5, 23.5, 1.4),
      circle(26, 7, 1.4),
    ].join(''),
  },
  food_noise: {
    tint: 'lime',
    soft: CLOUD,
    line: `${CLOUD}${circle(9.5, 25.5, 2)}M11.5 9v2.5a1.9 1.9 0 0 0 3.8 0V9M13.4 9v8.5M19.5 17.5V9c1.7 1 2.1 3 2 5.5h-2`,
    solid: circle(5, 29.2, 1.3),
  },
  mood: {
    tint: 'mint',
    soft: circle(14.5, 17.5, 10),
    line: `${circle(14.5, 17.5, 10)}M10 20.5q4.5 4.5 9 0`,
    solid: `${circle(11, 15, 1.5)}${circle(18, 15, 1.5)}M26.2 9.5c-3-2-4-3.2-4-4.8a2.1 2.1 0 0 1 4-1 2.1 2.1 0 0 1 4 1c0 1.6-1 2.8-4 4.8z`,
  },
  energy: {
    tint: 'lavender',
    soft: BOLT,
    line: `${BOLT}M5 9l2 1.2M26 20.5l2 1.2M5 24l2-1.2M26.5 8.5l2-1.2`,
  },
  shot_anxiety: {
    tint: 'mint',
    soft: BARREL,
    line: `${BARREL}M12 20l-5.5 5.5M21.5 10.5L25 7M22.7 4.7l4.6 4.6M4 15.5a12 12 0 0 1 8.5-11M28 17a12 12 0 0 1-8.5 10.5`,
  },
  injection_site_reaction: {
    tint: 'mint',
    soft: circle(11, 21, 5),
    line: `${circle(11, 21, 5)}M11 12.5v.7M2.5 21h.7M5 15l.5.5M5 27l.5-.5M11 28.8v.7M17 27l-.5-.5M15.5 16.5l4-4M21.5 6l4.5 4.5-5 5-4.5-4.5zM23.8 8.2L27 5M25 3l4 4`,
    solid: circle(11, 21, 1.6),
  },
};

/** Every symptom that somebody named on their own has this one. */
export const CUSTOM_SYMPTOM_GLYPH: SymptomGlyph = {
  tint: 'green',
  soft: STAR,
  line: `${STAR}M25.5 4v6M22.5 7h6`,
};

export const glyphOf = (name: string): SymptomGlyph | undefined => {
  if (name === 'custom') return CUSTOM_SYMPTOM_GLYPH;
  return Object.hasOwn(SYMPTOM_GLYPHS, name) ? SYMPTOM_GLYPHS[name as SymptomKey] : undefined;
};
