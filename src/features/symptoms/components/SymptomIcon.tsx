import { type DrawOp, parseHex, type RigShape } from '@design/companion/core/display-list';
import { View } from 'react-native';
import { type ColorScheme, tints, useResolvedColorScheme } from '@/ui';
import { Canvas, type CanvasFrame, recordDrawing } from '@/ui/canvas';
import { GLYPH_GRID, glyphOf, type SymptomGlyph, type SymptomIconName } from '../glyphs';

export type SymptomIconProps = {
  name: SymptomIconName;
  /** The side of the badge. */
  size?: number;
  testID?: string;
};

/** A symptom's own picture on a tinted badge. For the eye only: it takes no touches. */
export const SymptomIcon = ({ name, size = 44, testID }: SymptomIconProps) => {
  const scheme = useResolvedColorScheme();
  const glyph = glyphOf(name);
  const side = Math.round(0.66 * size);
  return (
    <View
      aria-hidden
      testID={testID}
      style={{
        alignItems: 'center',
        justifyContent: 'center',
        flexShrink: 0,
        width: size,
        height: size,
        borderRadius: 0.32 * size,
        backgroundColor: glyph && tints[scheme][glyph.tint].ground,
        pointerEvents: 'none',
      }}
    >
      {glyph && <Canvas width={side} height={side} frame={frameOf(glyph, scheme)} />}
    </View>
  );
};

const frames: Record<ColorScheme, Map<SymptomGlyph, CanvasFrame>> = {
  light: new Map(),
  dark: new Map(),
};

/** Recorded once for each scheme: a badge that is drawn again, as in a list, reads no path again. */
const frameOf = (glyph: SymptomGlyph, scheme: ColorScheme): CanvasFrame => {
  let frame = frames[scheme].get(glyph);
  if (!frame) {
    frame = [{ picture: recordDrawing(drawGlyph(glyph, scheme), GLYPH_GRID, GLYPH_GRID) }];
    frames[scheme].set(glyph, frame);
  }
  return frame;
};

const drawGlyph = ({ tint, soft, line, solid }: SymptomGlyph, scheme: ColorScheme): DrawOp[] => {
  const { ink } = tints[scheme][tint];
  const fill = (d: string, alpha: number): DrawOp => ({
    op: 'draw',
    geometry: { kind: 'shape', shape: shapeOf(d) },
    paint: { style: 'fill', color: parseHex(ink, alpha) },
  });
  return [
    fill(soft, 0.2),
    {
      op: 'draw',
      geometry: { kind: 'shape', shape: shapeOf(line) },
      paint: { style: 'stroke', color: parseHex(ink), width: 2 },
    },
    ...(solid === undefined ? [] : [fill(solid, 1)]),
  ];
};

const shapes = new Map<string, RigShape>();

/** The canvas keeps one path for each shape, so both schemes are given the same shapes. */
const shapeOf = (d: string): RigShape => {
  let shape = shapes.get(d);
  if (!shape) {
    shape = { kind: 'path', d };
    shapes.set(d, shape);
  }
  return shape;
};
