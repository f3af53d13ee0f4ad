import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { watchNearness } from '@/platform/nearness';
import {
  Button,
  draggable,
  elementOf,
  FitLine,
  FootNote,
  radii,
  spacing,
  useDrag,
  useLayoutDirection,
  usePalette,
  useScreenFocused,
  withAlpha,
} from '@/ui';
import { Canvas, type CanvasFrame, recordDrawing, recordTriangles } from '@/ui/canvas';
import { FigureText } from '../components/texts';
import type { ScanSite } from '../records';
import { drawLeaders, SHADE_COLORS } from './drawing';
import {
  CHIP_H,
  CHIP_W,
  COMPOSITION_W,
  INSET,
  type LabelSlot,
  labelSlots,
  leadersOf,
  type Size,
  stageHeight,
} from './labels';
import { type BodyMeshInput, buildBodyMesh } from './mesh';
import { projectMesh } from './projection';
import { useTurning, VIEW_TARGETS, type ViewName } from './useTurning';

export type ModelLabel = { site: ScanSite; title: string; value: string };

export type ModelComposition = { title: string; lines: readonly string[] };

export type BodyModel3DProps = {
  /** Keep these two the same from draw to draw, or mesh and labels are laid out again. */
  input: BodyMeshInput;
  labels: readonly ModelLabel[];
  composition: ModelComposition | null;
  reduceMotion: boolean;
  views: Record<ViewName, string>;
  hint: string;
  accessibilityLabel: string;
  /** The most that the stage takes. */
  height?: number;
  testID?: string;
};

/** The figure of a scan with its sizes around it. It turns by itself, by a finger or by buttons. */
export const BodyModel3D = ({
  input,
  labels,
  composition,
  reduceMotion,
  views,
  hint,
  accessibilityLabel,
  height: greatest = 420,
  testID = 'body-model-3d',
}: BodyModel3DProps) => {
  const { ink, inkMuted } = usePalette();
  const direction = useLayoutDirection();
  const [stage, isNear] = useNearness();
  const turning = useTurning(useScreenFocused() && isNear, reduceMotion);
  const drag = useDrag({ onStart: turning.grab, onMove: turning.drag });
  const [width, setWidth] = useState(0);
  const [measured, setMeasured] = useState<Size>({ width: CHIP_W, height: CHIP_H });

  const mesh = useMemo(() => buildBodyMesh(input), [input]);
  const height = width > 0 ? stageHeight(mesh, width, greatest) : greatest;
  const compositionSize = composition && measured;
  const slots = useMemo(() => {
    const sites = labels.map(({ site }) => site);
    return labelSlots(mesh, { width, height }, sites, compositionSize);
  }, [mesh, width, height, labels, compositionSize]);

  const frame = useCallback(
    (progress: number): CanvasFrame => {
      const view = { ...turning.poseAt(progress), width, height };
      const { points, shades } = projectMesh(mesh, view);
      const triangles = { points, palette: SHADE_COLORS, colors: shades };
      const leaders = drawLeaders(leadersOf(mesh, view, slots), ink, withAlpha(inkMuted, 1 / 3));
      return [
        { picture: recordTriangles(triangles, width, height) },
        { picture: recordDrawing(leaders, width, height) },
      ];
    },
    [turning, mesh, width, height, slots, ink, inkMuted],
  );

  return (
    <View ref={stage} testID={testID} style={{ gap: 12 }}>
      <View
        role="img"
        aria-label={accessibilityLabel}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={[{ height, overflow: 'hidden' }, draggable('none')]}
        testID={`${testID}-stage`}
        {...drag}
        // The labels belong to the figure's sides, which no language mirrors.
        {...{ dir: 'ltr' }}
      >
        {width > 0 && (
          <>
            <Canvas width={width} height={height} frame={frame} progress={turning.progress} />
            {slots.map((slot) => (
              <View
                key={slot.name}
                style={placeOf(slot)}
                onLayout={
                  slot.name === 'composition'
                    ? ({ nativeEvent }) => setMeasured(nativeEvent.layout)
                    : undefined
                }
              >
                <View {...{ dir: direction }}>
                  <SlotChip slot={slot} labels={labels} composition={composition} />
                </View>
              </View>
            ))}
          </>
        )}
      </View>
      <View style={VIEWS}>
        {(Object.keys(VIEW_TARGETS) as ViewName[]).map((view) => (
          <Button
            key={view}
            kind="outline"
            size="small"
            label={views[view]}
            onPress={() => turning.show(view, reduceMotion)}
            testID={`body-model-${view}`}
          />
        ))}
      </View>
      <View style={{ paddingHorizontal: spacing.md }}>
        <FootNote>{hint}</FootNote>
      </View>
    </View>
  );
};

/** A figure that was scrolled far away need not turn. */
const useNearness = () => {
  const view = useRef<View>(null);
  const [isNear, setNear] = useState(true);
  useEffect(() => {
    const element = elementOf(view);
    return element ? watchNearness(element, setNear) : undefined;
  }, []);
  return [view, isNear] as const;
};

type SlotChipProps = { slot: LabelSlot } & Pick<BodyModel3DProps, 'labels' | 'composition'>;

const SlotChip = ({ slot, labels, composition }: SlotChipProps) => {
  const { line, primary, surface } = usePalette();
  const label = labels.find(({ site }) => site === slot.name);
  if (label) {
    return (
      <View
        testID={`body-model-label-${label.site}`}
        style={[
          CHIP,
          { width: CHIP_W, borderWidth: 1, borderColor: line, backgroundColor: surface },
        ]}
      >
        <FigureText tone="muted">{label.title}</FigureText>
        <FitLine align="start">
          <FigureText size="caption" weight="extrabold">
            {label.value}
          </FigureText>
        </FitLine>
      </View>
    );
  }
  return (
    composition && (
      <View
        testID="body-model-composition"
        style={[CHIP, { maxWidth: COMPOSITION_W, paddingVertical: 6, backgroundColor: primary }]}
      >
        <FigureText numberOfLines={2} tone="inverse" weight="bold">
          {composition.title}
        </FigureText>
        {composition.lines.map((text) => (
          <FitLine key={text} align="start">
            <FigureText size="caption" tone="inverse" weight="extrabold">
              {text}
            </FigureText>
          </FitLine>
        ))}
      </View>
    )
  );
};

const placeOf = ({ isLeft, top }: LabelSlot): ViewStyle => ({
  position: 'absolute',
  top,
  [isLeft ? 'start' : 'end']: INSET,
});

const CHIP: ViewStyle = {
  justifyContent: 'center',
  minHeight: CHIP_H,
  paddingHorizontal: spacing.sm,
  borderRadius: radii.sm,
};

const VIEWS: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  gap: spacing.sm,
};
