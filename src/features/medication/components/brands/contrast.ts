import { palettes } from '@/ui/theme/colors';

const WHITE = '#FFFFFF';
const BLACK = '#000000';
const FALLBACK_INK = palettes.light.primary;
const GROUND_SHARE = 0.88;
const DARKENING = 0.1;
const MAX_STEPS = 20;
/** What the web's accessibility guidelines ask of normal text. */
const MIN_CONTRAST = 4.5;

/** A pale ground of the brand's colour, and the colour itself as dark as reading asks for. */
export const nameTileColors = (brandColor: string | null): { ground: string; ink: string } => {
  let ink = brandColor ?? FALLBACK_INK;
  const ground = mixHex(ink, WHITE, GROUND_SHARE);
  for (let step = 0; step < MAX_STEPS && contrastRatio(ink, ground) < MIN_CONTRAST; step++) {
    ink = mixHex(ink, BLACK, DARKENING);
  }
  return { ground, ink };
};

/** `t` of the way from one colour to the other. */
export const mixHex = (a: string, b: string, t: number): string => {
  const to = channelsOf(b);
  const mixed = channelsOf(a).map((from, index) =>
    Math.round(from + ((to[index] ?? 0) - from) * t)
      .toString(16)
      .padStart(2, '0'),
  );
  return `#${mixed.join('').toUpperCase()}`;
};

/** From 1 to 21, whichever colour comes first. */
export const contrastRatio = (a: string, b: string): number => {
  const one = relativeLuminance(a);
  const other = relativeLuminance(b);
  return (Math.max(one, other) + 0.05) / (Math.min(one, other) + 0.05);
};

export const relativeLuminance = (color: string): number => {
  if (!/^#[0-9a-f]{6}$/i.test(color)) throw new Error(`Not a #RRGGBB colour: ${color}`);
  const [red = 0, green = 0, blue = 0] = channelsOf(color).map((channel) => {
    const share = channel / 255;
    return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
};

const channelsOf = (color: string): number[] =>
  [1, 3, 5].map((start) => Number.parseInt(color.slice(start, start + 2), 16));
