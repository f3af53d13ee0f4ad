import { useMemo, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { Canvas, recordDrawing } from '../canvas';
import { AppText } from '../controls';
import { radii, useFontScale, usePalette } from '../theme';
import { tickMarks, ticksAround } from './ruler-ticks';
import type { Grid } from './steps';
import { draggable, useDrag } from './useDrag';

type RulerProps = {
  value: number;
  grid: Grid;
  majorEvery: number;
  compact: boolean;
  disabled: boolean;
  format: (value: number) => string;
  onDragStart: () => void;
  onDrag: (dx: number) => void;
  testID: string;
};

const LABEL_WIDTH = 80;

export const Ruler = ({
  value,
  grid,
  majorEvery,
  compact,
  disabled,
  format,
  onDragStart,
  onDrag,
  testID,
}: RulerProps) => {
  const palette = usePalette();
  const [width, setWidth] = useState(0);
  const drag = useDrag({ disabled, onStart: onDragStart, onMove: onDrag });
  const fontScale = useFontScale();
  // The mark ends above the numbers, however large they are.
  const belowMark = compact ? 14 : Math.ceil(18 * fontScale);
  const height = (compact ? 26 : 40) + belowMark;
  // Nearer to the edge a number would be cut, and 22:00 would read 2:00.
  const edge = 16 * fontScale;
  const { min, max, step } = grid;

  const ticks = useMemo(
    () => (width > 0 ? ticksAround(value, { min, max, step }, majorEvery, width) : []),
    [value, min, max, step, majorEvery, width],
  );
  const frame = useMemo(() => {
    const look = {
      height,
      majorHeight: compact ? 18 : 26,
      strong: palette.inkMuted,
      faint: palette.line,
    };
    return [{ picture: recordDrawing(tickMarks(ticks, look), width, height) }];
  }, [ticks, compact, width, height, palette]);

  return (
    <View
      {...drag}
      {...{ dir: 'ltr' }}
      aria-hidden
      testID={testID}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[RULER, { height }]}
    >
      {width > 0 && (
        <>
          <Canvas width={width} height={height} frame={frame} />
          {!compact &&
            ticks
              .filter(({ kind, x }) => kind === 'major' && Math.min(x, width - x) >= edge)
              .map((tick) => (
                <View key={tick.value} style={[LABEL, { start: tick.x - LABEL_WIDTH / 2 }]}>
                  <AppText variant="micro" tone="muted" numberOfLines={1}>
                    {format(tick.value)}
                  </AppText>
                </View>
              ))}
          <View
            style={[
              MARK,
              { start: width / 2 - 1.5, bottom: belowMark, backgroundColor: palette.primary },
            ]}
          />
        </>
      )}
    </View>
  );
};

const RULER: ViewStyle = {
  overflow: 'hidden',
  borderRadius: radii.sm,
  // Sideways belongs to the ruler, up and down still scrolls the screen.
  ...draggable('pan-y'),
};

const LABEL: ViewStyle = {
  position: 'absolute',
  bottom: 0,
  width: LABEL_WIDTH,
  alignItems: 'center',
  pointerEvents: 'none',
};

const MARK: ViewStyle = {
  position: 'absolute',
  top: 0,
  width: 3,
  borderRadius: 2,
  pointerEvents: 'none',
};
