import { View, type ViewStyle } from 'react-native';
import { chartMetrics, useLayoutDirection, usePalette } from '@/ui';
import type { MoodPoint, ScorePoint, SymptomLane } from '../../lanes';
import { SCORE_MAX } from '../../scores';
import { faceOf } from '../MoodFace';

type LaneCanvasProps = { lane: SymptomLane; doses: readonly number[]; barWidth: number };

/**
 * One timeline, for the eye only. Each layer is narrower than the lane by the width of its marks,
 * which stand at a share of it: nothing has to be measured. No mark is an element of its own: 90 days
 * have a thousand of them.
 */
export const LaneCanvas = ({ lane, doses, barWidth }: LaneCanvasProps) => {
  const { line, lineStrong, primary } = usePalette();
  const isRightToLeft = useLayoutDirection() === 'rtl';
  const percent = (position: number) => 100 * (isRightToLeft ? 1 - position : position);
  return (
    <View aria-hidden style={LANE} testID={`lane-${lane.id}`}>
      <svg aria-hidden style={layer(0)}>
        <line
          x2="100%"
          y1={HEIGHT - 0.5}
          y2={HEIGHT - 0.5}
          stroke={line}
          strokeWidth={chartMetrics.grid}
          strokeDasharray={chartMetrics.gridDash.join(' ')}
        />
      </svg>
      <svg aria-hidden {...STRETCHED} style={layer(barWidth, barWidth / 2)}>
        <path
          d={doses.map((position) => `M${percent(position)} 0v${HEIGHT}`).join('')}
          stroke={lineStrong}
          vectorEffect="non-scaling-stroke"
        />
      </svg>
      {lane.kind === 'mood' ? (
        <div style={faces(lane.points, percent)} />
      ) : (
        <svg
          aria-hidden
          {...STRETCHED}
          stroke={primary}
          strokeWidth={barWidth}
          style={layer(barWidth, barWidth / 2)}
        >
          {(['round', 'butt'] as const).map((cap) => (
            <path
              key={cap}
              d={bars(lane.points, percent, barWidth, cap)}
              strokeLinecap={cap}
              vectorEffect="non-scaling-stroke"
            />
          ))}
        </svg>
      )}
    </View>
  );
};

const HEIGHT = 36;
const FACE = 22;
/** The share of a small phone's lane that a face needs for itself. */
const FACE_ROOM = 1 / 12;

const LANE: ViewStyle = { height: HEIGHT };

const STRETCHED = { viewBox: `0 0 100 ${HEIGHT}`, preserveAspectRatio: 'none' };

type Percent = (position: number) => number;

/** From the newest back, each where the one before has left it room: a year's would cover each other. */
const faces = (points: readonly MoodPoint[], percent: Percent) => {
  const shown: MoodPoint[] = [];
  for (const point of [...points].reverse()) {
    const nearest = shown.at(-1)?.position ?? Infinity;
    if (nearest - point.position >= FACE_ROOM) shown.push(point);
  }
  return {
    ...layer(0),
    backgroundImage: shown.map(({ mood }) => `url("${faceOf(mood) ?? ''}")`).join(),
    backgroundPosition: shown.map(({ position }) => `${percent(position).toFixed(2)}% 50%`).join(),
    backgroundSize: `${FACE}px`,
    backgroundRepeat: 'no-repeat',
  };
};

/** Round ends reach beyond their stroke, and a bar that is lower than wide has no room for them. */
const bars = (
  points: readonly ScorePoint[],
  percent: Percent,
  barWidth: number,
  cap: 'round' | 'butt',
): string =>
  points
    .map(({ position, value }) => {
      const height = Math.max(2, (32 * value) / SCORE_MAX);
      if (cap !== (height < barWidth ? 'butt' : 'round')) return '';
      const end = cap === 'round' ? barWidth / 2 : 0;
      return `M${percent(position).toFixed(2)} ${HEIGHT - end}V${HEIGHT - height + end}`;
    })
    .join('');

const layer = (mark: number, left = 0) =>
  ({
    position: 'absolute',
    left,
    width: `calc(100% - ${mark}px)`,
    height: HEIGHT,
    overflow: 'visible',
  }) as const;
