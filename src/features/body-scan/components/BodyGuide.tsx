import { type DrawOp, type Paint, parseHex } from '@design/companion/core/display-list';
import { mapCommands } from '@design/companion/core/drawing/commands';
import { useMemo } from 'react';
import { Canvas, recordDrawing } from '@/ui/canvas';
import type { ScanView } from '../geometry/landmarks';
import { Fitted, type Size } from './Fitted';
import { FIGURE_BOX, figurePath, PLACE_IN_PICTURE } from './figure';

const PLACE_ON_CARD = { top: 0.06, bottom: 0.94 };

const TONE_COLORS = { idle: '#FFFFFF', ready: '#3DDC97', counting: '#3DDC97' };

export type GuideTone = keyof typeof TONE_COLORS;

type BodyGuideProps = {
  view: ScanView;
  tone: GuideTone;
  /** For a card, which the figure fills, and where the line needs no dark edge. */
  color?: string;
  testID?: string;
};

/** The pose to take, as one outline over whatever lies below. */
export const BodyGuide = ({ testID = 'bodyscan-guide', ...look }: BodyGuideProps) => (
  <Fitted testID={testID}>{(room) => <Outline {...look} {...room} />}</Fitted>
);

const STROKE = 3;

const Outline = ({ view, tone, color, width, height }: BodyGuideProps & Size) => {
  const figure = useMemo(() => figurePath(view), [view]);
  const frame = useMemo(() => {
    const xs = figure.flatMap((command) => command[1] ?? []);
    const centre = (Math.min(...xs) + Math.max(...xs)) / 2;
    const { top, bottom } = color ? PLACE_ON_CARD : PLACE_IN_PICTURE;
    const scale = (height * (bottom - top)) / FIGURE_BOX.height;
    const commands = mapCommands(figure, (x, y) => [
      width / 2 + (x - centre) * scale,
      top * height + y * scale,
    ]);
    const ink = color ?? TONE_COLORS[tone];
    const dash = tone === 'idle' ? [4 * STROKE, 3 * STROKE] : [];
    const paints: Paint[] = [
      { style: 'fill', color: parseHex(`${ink}22`) },
      { style: 'stroke', color: [0, 0, 0, color ? 0 : 0.35], width: 2.2 * STROKE },
      { style: 'stroke', color: parseHex(ink), width: STROKE, cap: 'butt', dash },
    ];
    const ops = paints.map(
      (paint): DrawOp => ({ op: 'draw', geometry: { kind: 'commands', commands }, paint }),
    );
    return [{ picture: recordDrawing(ops, width, height) }];
  }, [figure, tone, color, width, height]);
  return <Canvas width={width} height={height} frame={frame} />;
};
