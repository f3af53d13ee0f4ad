import { View, type ViewStyle } from 'react-native';
import { chartMetrics, useLayoutDirection, usePalette } from '@/ui';
import type { SymptomLane } from '../../lanes';
import { SCORE_MAX } from '../../scores';
import { faceOf } from '../MoodFace';

type LaneCanvasProps = { lane: SymptomLane; doses: readonly number[] };

/**
 * One timeline, for the eye only. Each layer is narrower than the lane by the width of its marks,
 * which stand at a share of it: nothing has to be measured.
 */
export const LaneCanvas = ({ lane, doses }: LaneCanvasProps) => {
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
      <svg aria-hidden viewBox="0 0 100 1" preserveAspectRatio="none" style={layer(BAR, BAR / 2)}>
        <path
          d={doses.map((position) => `M${percent(position)} 0v1`).join('')}
          stroke={lineStrong}
          vectorEffect="non-scaling-stroke"
        />
      </svg>
      {lane.kind === 'mood' ? (
        <svg aria-hidden style={layer(FACE)}>
          {lane.points.map(({ id, position, mood }) => (
            <image
              key={id}
              href={faceOf(mood)}
              x={`${percent(position)}%`}
              y={7}
              width={FACE}
              height={FACE}
            />
          ))}
        </svg>
      ) : (
        <svg aria-hidden fill={primary} style={layer(BAR)}>
          {lane.points.map(({ id, position, value }) => {
            const height = Math.max(2, (32 * value) / SCORE_MAX);
            return (
              <rect
                key={id}
                x={`${percent(position)}%`}
                y={HEIGHT - height}
                width={BAR}
                height={height}
                rx={3}
              />
            );
          })}
        </svg>
      )}
    </View>
  );
};

const HEIGHT = 36;
const FACE = 22;
const BAR = chartMetrics.barMonth;

const LANE: ViewStyle = { height: HEIGHT };

const layer = (mark: number, left = 0) =>
  ({
    position: 'absolute',
    left,
    width: `calc(100% - ${mark}px)`,
    height: HEIGHT,
    overflow: 'visible',
  }) as const;
