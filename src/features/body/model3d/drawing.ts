import { parseHex } from '@design/companion/core';
import type { Color, DrawOp, Paint, PathCommand } from '@design/companion/core/display-list';
import { circleCommands } from '@/ui/canvas/arcs';
import type { Leader } from './labels';
import { SHADES } from './projection';

/** From the darkest shade to the lightest; the same in both themes. */
export const SHADE_COLORS: readonly Color[] = Array.from({ length: SHADES }, (_, shade) => {
  const [dark, light] = [parseHex('#123A34'), parseHex('#D8F3E6')];
  const mix = (channel: 0 | 1 | 2) =>
    dark[channel] + ((light[channel] - dark[channel]) * shade) / (SHADES - 1);
  return [mix(0), mix(1), mix(2), 1];
});

/** A line to a place that faces away is faint and ends in no dot. */
export const drawLeaders = (
  leaders: readonly Leader[],
  ink: string,
  faintInk: string,
): DrawOp[] => {
  const near = leaders.filter(({ to }) => to.visible);
  const far = leaders.filter(({ to }) => !to.visible);
  const dots = near.flatMap(({ to }) => circleCommands(to.x, to.y, 3.5));
  return [
    draw(far.flatMap(lineOf), { style: 'stroke', color: parseHex(faintInk), width: 1 }),
    draw(near.flatMap(lineOf), { style: 'stroke', color: parseHex(ink), width: 1.5 }),
    draw(dots, { style: 'fill', color: parseHex(ink) }),
  ];
};

const lineOf = ({ from, to }: Leader): PathCommand[] => [
  ['M', from.x, from.y],
  ['L', to.x, to.y],
];

const draw = (commands: PathCommand[], paint: Paint): DrawOp => ({
  op: 'draw',
  geometry: { kind: 'commands', commands },
  paint,
});
