import {
  type DrawOp,
  type PathCommand,
  parseHex,
  type StrokePaint,
} from '@design/companion/core/display-list';
import { type ReactNode, useMemo } from 'react';
import { View, type ViewStyle } from 'react-native';
import { MetricRing, useDrawIn, usePalette } from '@/ui';
import { arcCommands, Canvas, type CanvasFrame, circleCommands, recordPicture } from '@/ui/canvas';
import type { DrinkTotal } from '../totals';
import { DRINK_COLORS, WATER_COLOR } from './drinks';
import { donutArcs, MAX_SWEEP, TWELVE_O_CLOCK } from './geometry';

export const DAY_RING_SIZE = 228;
const DONUT_SIZE = 176;

type Holding = { children?: ReactNode };

/** Today against the goal. Without a goal, `fraction` is null and the whole ring is tinted. */
export const DayRing = ({ fraction, children }: { fraction: number | null } & Holding) => {
  const { line, surfaceSunken } = usePalette();
  const frame = useMemo(() => {
    const centre = DAY_RING_SIZE / 2;
    const layer = (...ops: DrawOp[]) => ({ picture: recordPicture(ops, DAY_RING_SIZE) });
    const track = fraction === null ? `${WATER_COLOR}40` : surfaceSunken;
    const face = layer(
      stroke(circleCommands(centre, centre, 105), track, 18),
      stroke(TICKS, line, 2),
    );
    const sweep = Math.min(MAX_SWEEP, 360 * (fraction ?? 0));
    const arc = arcCommands(centre, centre, 105, TWELVE_O_CLOCK, sweep);
    return (trim: number): CanvasFrame =>
      sweep > 0 && trim > 0 ? [face, layer(stroke(arc, WATER_COLOR, 18, { trim }))] : [face];
  }, [fraction, line, surfaceSunken]);
  return (
    <Round size={DAY_RING_SIZE} inset={38} frame={frame}>
      {children}
    </Round>
  );
};

/** The share of each drink. Screen readers have the list beside it. */
export const DrinkDonut = ({ totals, children }: { totals: readonly DrinkTotal[] } & Holding) => {
  const { surfaceSunken } = usePalette();
  const frame = useMemo(() => {
    const centre = DONUT_SIZE / 2;
    const arcs = donutArcs(totals).map(({ drink, start, sweep }) =>
      stroke(arcCommands(centre, centre, 78, start, sweep), DRINK_COLORS[drink], 20, {
        cap: 'butt',
      }),
    );
    const isEmpty = arcs.length === 0;
    const empty = stroke(circleCommands(centre, centre, 78), surfaceSunken, 20);
    const picture = recordPicture(isEmpty ? [empty] : arcs, DONUT_SIZE);
    return (drawn: number): CanvasFrame => [{ picture, opacity: isEmpty ? 1 : drawn }];
  }, [totals, surfaceSunken]);
  return (
    <View aria-hidden>
      <Round size={DONUT_SIZE} inset={28} frame={frame}>
        {children}
      </Round>
    </View>
  );
};

export const WaterRing = (props: { fraction: number; label: string } & Holding) => (
  <View {...progressOf(props.fraction, props.label)}>
    <MetricRing {...PLAIN_RING} fraction={props.fraction}>
      {props.children}
    </MetricRing>
  </View>
);

export const WaterBadge = ({ children }: Holding) => (
  <MetricRing {...PLAIN_RING} fraction={null}>
    {children}
  </MetricRing>
);

/** Makes a view one progress bar for screen readers. */
export const progressOf = (fraction: number, label: string) =>
  ({
    role: 'progressbar',
    'aria-label': label,
    'aria-valuemin': 0,
    'aria-valuemax': 100,
    'aria-valuenow': Math.round(100 * Math.min(1, Math.max(0, fraction))),
  }) as const;

const PLAIN_RING = { color: WATER_COLOR, size: 148, stroke: 12 };

type RoundProps = Holding & {
  size: number;
  /** What the ring itself takes on each side. */
  inset: number;
  frame: (drawn: number) => CanvasFrame;
};

const Round = ({ size, inset, frame, children }: RoundProps) => (
  <View style={{ width: size, height: size }}>
    <Canvas width={size} height={size} frame={frame} progress={useDrawIn()} />
    <View style={[CENTRE, { start: inset, end: inset }]}>{children}</View>
  </View>
);

const CENTRE: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  alignItems: 'center',
  justifyContent: 'center',
};

const stroke = (
  commands: readonly PathCommand[],
  color: string,
  width: number,
  more?: Pick<StrokePaint, 'cap' | 'trim'>,
): DrawOp => ({
  op: 'draw',
  geometry: { kind: 'commands', commands },
  paint: { style: 'stroke', color: parseHex(color), width, ...more },
});

/** As on a clock face, every fourth is longer. */
const TICKS = Array.from({ length: 48 }, (_, index): PathCommand[] => {
  const angle = (index / 48) * 2 * Math.PI;
  const at = (radius: number) =>
    [
      DAY_RING_SIZE / 2 + radius * Math.cos(angle),
      DAY_RING_SIZE / 2 + radius * Math.sin(angle),
    ] as const;
  return [
    ['M', ...at(86)],
    ['L', ...at(index % 4 === 0 ? 76 : 80)],
  ];
}).flat();
