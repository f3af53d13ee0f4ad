/*
 * Gives a drawing pen the colours of one animal theme, so that whatever is drawn with it shares
 * one look. The constructor takes the furniture palette that belongs to the theme's scheme, and
 * the helpers then read the theme for line colour and for the choice between light and dark.
 * Filled shapes get their line through `outline`.
 */
import type { Geometry } from '../display-list';
import { circle } from '../drawing/geometry';
import { Pen } from '../drawing/pen';
import type { AnimalTheme } from '../themes/animals';
import { mixHex, WHITE } from '../themes/colors';
import { type FurniturePalette, PROP_PALETTES } from '../themes/props';

/** A pen that knows the room's colours. */
export class Painter extends Pen {
  readonly theme: AnimalTheme;
  readonly pal: FurniturePalette;

  constructor(theme: AnimalTheme, pxPerUnit: number) {
    super(pxPerUnit);
    this.theme = theme;
    this.pal = PROP_PALETTES[theme.scheme];
  }

  outline(geometry: Geometry, alpha = 0.55, width = 3): void {
    this.stroke(geometry, this.theme.roomLine, width, alpha);
  }

  /** Filled and outlined. */
  thing(geometry: Geometry, hex: string, lineAlpha?: number): void {
    this.fill(geometry, hex);
    // An omitted `lineAlpha` arrives as undefined, so the default of 0.55 applies.
    this.outline(geometry, lineAlpha);
  }

  /** Filled and finely outlined. */
  detail(geometry: Geometry, hex: string, lineAlpha: number): void {
    this.fill(geometry, hex);
    this.outline(geometry, lineAlpha, 2);
  }

  /**
   * With an alpha of 0.5 the light is 0.5 at the centre, 0.225 at two fifths of the radius and 0
   * at the rim, so no edge shows.
   */
  glow(x: number, y: number, r: number, hex: string, alpha: number): void {
    if (alpha <= 0) return;
    this.radial(circle(x, y, r), [x, y], r, [
      [hex, alpha, 0],
      [hex, 0.45 * alpha, 0.4],
      [hex, 0, 1],
    ]);
  }

  /** Toward the colour of the outlines. */
  deeper(hex: string, amount: number): string {
    return mixHex(hex, this.theme.roomLine, amount);
  }

  /** Toward white, which a dark room bears less of. */
  paler(hex: string, inLight: number, inDark = inLight): string {
    return mixHex(hex, WHITE, this.byScheme(inLight, inDark));
  }

  byScheme<Value>(light: Value, dark: Value): Value {
    return this.theme.scheme === 'light' ? light : dark;
  }
}
