import {
  type Color,
  type DisplayList,
  type DrawOp,
  type Geometry,
  type Paint,
  translated,
} from '@design/companion/core/display-list';
import { Image, View } from 'react-native';
import { arcCommands, Canvas, pngOf, recordDrawing } from '../../canvas';
import type { GallerySection } from '../section';

const GREEN: Color = [31 / 255, 124 / 255, 83 / 255, 1];
const PURPLE: Color = [178 / 255, 74 / 255, 196 / 255, 1];
const WHOLE: Geometry = { kind: 'rect', l: 0, t: 0, r: 60, b: 60 };
const OVAL: Geometry = { kind: 'oval', l: 10, t: 15, r: 50, b: 45 };

const fill = (geometry: Geometry, paint: Partial<Paint> = {}): DrawOp => ({
  op: 'draw',
  geometry,
  paint: { style: 'fill', color: GREEN, ...paint } as Paint,
});

const stroke = (geometry: Geometry, paint: Partial<Paint> = {}): DrawOp =>
  fill(geometry, { style: 'stroke', width: 6, ...paint } as Partial<Paint>);

const shape = (shape: Extract<Geometry, { kind: 'shape' }>['shape']): Geometry => ({
  kind: 'shape',
  shape,
});

const ARC: Geometry = { kind: 'commands', commands: arcCommands(30, 30, 22, -90, 360) };
const STOPS = { colors: [GREEN, PURPLE, PURPLE], positions: [0, 0.5, 1] };
const BAR = { kind: 'roundRect', cx: 30, cy: 30, w: 50, h: 12, r: 6 } as const;

/** Each drawing in a square of 60 units, in the order of the rows. */
const SAMPLES: readonly DisplayList[] = [
  [{ op: 'clip', geometry: OVAL }, fill(WHOLE)],
  [fill(shape(BAR)), fill(shape({ ...BAR, rotate: 90 }), { color: PURPLE })],
  [fill(WHOLE, { shader: { kind: 'linear', from: [10, 0], to: [50, 0], ...STOPS } })],
  [fill(WHOLE, { shader: { kind: 'radial', center: [30, 30], radius: 30, ...STOPS } })],
  [stroke(ARC, { trim: 0.25 })],
  [stroke(ARC, { dash: [6, 12], cap: 'butt', trim: 0.5 })],
  [fill({ kind: 'rect', l: 20, t: 20, r: 40, b: 40 }, { blur: 5 })],
  [fill(shape({ kind: 'path', d: 'M30 8 52 50H8z' })), stroke(OVAL, { color: PURPLE, width: 2 })],
];

const COLUMNS = 4;
const SIZE = 60 * COLUMNS;

const SHEET = recordDrawing(
  SAMPLES.flatMap((ops, index): DisplayList => {
    const matrix = translated(60 * (index % COLUMNS), 60 * Math.floor(index / COLUMNS));
    return [{ op: 'save' }, { op: 'concat', matrix }, ...ops, { op: 'restore' }];
  }),
  SIZE,
  SIZE / 2,
);

export const section: GallerySection = {
  id: 'canvas',
  title: 'Drawings',
  render: () => (
    <View style={{ gap: 16 }}>
      <Canvas width={SIZE} height={SIZE / 2} frame={[{ picture: SHEET }]} testID="drawings" />
      <Canvas width={SIZE} height={SIZE / 2} frame={[{ picture: SHEET, opacity: 0.4 }]} />
      <Image
        source={{ uri: `data:image/png;base64,${pngOf(SHEET)}` }}
        accessibilityLabel="The same drawings as a PNG"
        style={{ width: SIZE, height: SIZE / 2 }}
      />
    </View>
  ),
};
