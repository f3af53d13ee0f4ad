import { View, type ViewStyle } from 'react-native';
import { AppText } from '../controls';
import { radii, usePalette } from '../theme';
import { BarColumn } from './BarColumn';
import { LaneMark, type LaneShape } from './LaneMark';
import { chartMetrics } from './metrics';
import { withAlpha } from './withAlpha';

export type LaneSpec = { key: string; shape: LaneShape; color: string };

export type LaneDay = {
  key: string;
  /** Null when the day has no value. */
  bar: number | null;
  /** The day carries a band behind all of it. */
  marked: boolean;
  /** One flag for each lane, in their order. */
  marks: readonly boolean[];
};

export type DayLanesProps = {
  days: readonly LaneDay[];
  barColor: string;
  markerColor: string;
  lanes: readonly LaneSpec[];
  /** Height of the bars. */
  plot?: number;
  topLabel?: string;
  startLabel?: string;
  endLabel?: string;
  testID?: string;
};

/** Hidden from screen readers: the screen around it says in words what it shows. */
export const DayLanes = ({
  days,
  barColor,
  markerColor,
  lanes,
  plot = chartMetrics.heightCompact,
  topLabel,
  startLabel,
  endLabel,
  testID,
}: DayLanesProps) => {
  const highest = days.reduce((found, { bar }) => Math.max(found, bar ?? 0), 0);
  return (
    <View aria-hidden testID={testID}>
      {topLabel !== undefined && <AxisLabel text={topLabel} />}
      <View style={DAYS}>
        {days.map((day) => (
          <View key={day.key} style={DAY}>
            {day.marked && <DayBand color={markerColor} />}
            <View style={CAP_ROOM} />
            <BarColumn
              plot={plot}
              width={chartMetrics.barFortnight}
              color={barColor}
              fill={day.bar === null || highest <= 0 ? null : (day.bar / highest) * plot}
            />
            {lanes.map((lane, index) => (
              <View key={lane.key} style={LANE}>
                {day.marks[index] === true ? (
                  <LaneMark shape={lane.shape} color={lane.color} />
                ) : (
                  <Placeholder />
                )}
              </View>
            ))}
          </View>
        ))}
      </View>
      {(startLabel !== undefined || endLabel !== undefined) && (
        <View style={AXIS}>
          <AxisLabel text={startLabel ?? ''} />
          <AxisLabel text={endLabel ?? ''} />
        </View>
      )}
    </View>
  );
};

const AxisLabel = ({ text }: { text: string }) => (
  <AppText variant="micro" tone="muted" numberOfLines={1}>
    {text}
  </AppText>
);

const DayBand = ({ color }: { color: string }) => (
  <View style={[BAND, { backgroundColor: withAlpha(color, chartMetrics.bandAlpha) }]}>
    <View style={[BAND_CAP, { backgroundColor: color }]} />
  </View>
);

const Placeholder = () => (
  <View style={{ width: 3, height: 3, borderRadius: 1.5, backgroundColor: usePalette().line }} />
);

const DAYS: ViewStyle = { flexDirection: 'row' };

const DAY: ViewStyle = { flex: 1, minWidth: 0, alignItems: 'center', paddingBottom: 2 };

const CAP_ROOM: ViewStyle = { height: 12 };

const LANE: ViewStyle = {
  height: chartMetrics.lane,
  alignItems: 'center',
  justifyContent: 'center',
};

const BAND: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  start: 2,
  end: 2,
  borderRadius: radii.xs,
  alignItems: 'center',
};

const BAND_CAP: ViewStyle = { marginTop: 3, width: 6, height: 6, borderRadius: 3 };

const AXIS: ViewStyle = { flexDirection: 'row', justifyContent: 'space-between', gap: 8 };
