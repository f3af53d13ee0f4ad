import type { PathCommand } from '@design/companion/core/display-list';

/** A round arc as curves: degrees run clockwise on the screen, 0 pointing to the right. */
export const arcCommands = (
  cx: number,
  cy: number,
  radius: number,
  startDegrees: number,
  sweepDegrees: number,
): PathCommand[] => {
  // One cubic curve is true to a circle only up to a quarter of it.
  const pieces = Math.max(1, Math.ceil(Math.abs(sweepDegrees) / 90));
  const step = radians(sweepDegrees) / pieces;
  const handle = (4 / 3) * Math.tan(step / 4) * radius;
  const commands: PathCommand[] = [];
  for (let piece = 0; piece <= pieces; piece += 1) {
    const angle = radians(startDegrees) + step * piece;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const x = cx + radius * cos;
    const y = cy + radius * sin;
    if (piece === 0) {
      commands.push(['M', x, y]);
      continue;
    }
    const before = angle - step;
    commands.push([
      'C',
      cx + radius * Math.cos(before) - handle * Math.sin(before),
      cy + radius * Math.sin(before) + handle * Math.cos(before),
      x + handle * sin,
      y - handle * cos,
      x,
      y,
    ]);
  }
  return commands;
};

export const circleCommands = (cx: number, cy: number, radius: number): PathCommand[] => [
  ...arcCommands(cx, cy, radius, 0, 360),
  ['Z'],
];

const radians = (degrees: number): number => (degrees * Math.PI) / 180;
