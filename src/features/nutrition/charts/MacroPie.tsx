/*
 * Draws the shares of protein, carbohydrate and fat as a closed pie band or as an open ring. Both
 * exported charts differ only in form and default thickness, and drawMacros lays the coloured arcs
 * over a track.
 */
import { Drawing } from './Drawing';
import { type Macro, type MacroGrams, macroArcs } from './geometry';
import { arc, circle, stroke } from './shapes';

type MacroChartProps = {
  totals: MacroGrams;
  size: number;
  thickness?: number;
  /** The colour of the empty ring. */
  track: string;
  colors: Record<Macro, string>;
};

export const MacroPie = ({ thickness = 22, ...chart }: MacroChartProps) => (
  <MacroChart form="pie" thickness={thickness} {...chart} />
);

export const MacroRing = ({ thickness = 14, ...chart }: MacroChartProps) => (
  <MacroChart form="ring" thickness={thickness} {...chart} />
);

type Form = 'pie' | 'ring';

/**
 * The grams go in one by one because Drawing compares its inputs: a new totals object with equal
 * numbers then causes no redraw.
 */
const MacroChart = ({
  form,
  totals,
  size,
  thickness,
  track,
  colors,
}: Required<MacroChartProps> & { form: Form }) => (
  <Drawing
    width={size}
    height={size}
    draw={drawMacros}
    inputs={[form, size, thickness, track, colors, totals.proteinG, totals.carbsG, totals.fatG]}
  />
);

const drawMacros = (
  form: Form,
  size: number,
  thickness: number,
  track: string,
  colors: Record<Macro, string>,
  proteinG: number,
  carbsG: number,
  fatG: number,
) => {
  const centre = size / 2;
  // A stroke reaches half its thickness outwards: size 100 and thickness 22 give 38, so the edge
  // ends at 49, one short of the border.
  const radius = centre - thickness / 2 - 1;
  const isPie = form === 'pie';
  return [
    stroke(
      isPie ? circle(centre, centre, radius) : arc(centre, radius, 135, 270),
      track,
      thickness,
    ),
    ...macroArcs({ proteinG, carbsG, fatG }, form).map(({ macro, start, sweep }) =>
      stroke(arc(centre, radius, start, sweep), colors[macro], thickness, {
        cap: isPie ? 'butt' : undefined,
      }),
    ),
  ];
};
