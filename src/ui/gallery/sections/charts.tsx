import { View } from 'react-native';
import {
  BarColumn,
  ChartEmpty,
  ChartGoalLine,
  ChartLegend,
  DayLanes,
  type LegendSwatch,
  MetricRing,
  ProgressTrack,
} from '../../charts';
import { AppText, Card, Icon } from '../../controls';
import { chartColors, usePalette, useResolvedColorScheme } from '../../theme';
import { useNumbers, useSamples } from '../samples';
import type { GallerySection } from '../section';

const SWATCHES: LegendSwatch[] = ['dot', 'diamond', 'bar', 'band', 'line', 'dotted', 'dashed'];

const Charts = () => {
  const colors = chartColors[useResolvedColorScheme()];
  const { surface } = usePalette();
  const { firstDay, hours, lastDay, noLine } = useSamples();
  const written = useNumbers();
  return (
    <View style={{ gap: 16 }}>
      <Card>
        <View style={{ flexDirection: 'row', justifyContent: 'space-between' }}>
          {[null, 0, 0.25, 0.62, 1].map((fraction) => (
            <MetricRing key={fraction} color={colors.water} fraction={fraction} size={52}>
              <Icon name="droplet" size={20} color={colors.water} />
            </MetricRing>
          ))}
        </View>
        <View style={{ alignItems: 'center' }}>
          <MetricRing color={colors.dose} fraction={0.7} size={140} stroke={12}>
            <AppText variant="display">{written('70%')}</AppText>
          </MetricRing>
        </View>
      </Card>
      <Card>
        <View style={{ flexDirection: 'row', justifyContent: 'space-between' }}>
          {[null, 2, 40, 80, 100, 300].map((fill) => (
            <BarColumn key={fill} plot={104} fill={fill} color={colors.water} />
          ))}
          <BarColumn
            plot={104}
            fill={60}
            color={colors.sleep}
            outlined={{ height: 40, ground: surface }}
          />
          <BarColumn plot={104} fill={2} width={6} color={colors.meal} />
          <BarColumn plot={104} fill={70} width={6} color={colors.meal} track={false} />
          <ChartGoalLine bottom={84} />
        </View>
      </Card>
      <Card>
        <DayLanes
          days={Array.from({ length: 14 }, (_, day) => ({
            key: String(day),
            bar: day % 5 === 3 ? null : 2 + ((day * 7) % 9),
            marked: day % 7 === 2,
            marks: [day % 3 === 0, day % 4 === 1],
          }))}
          barColor={colors.sleep}
          markerColor={colors.dose}
          lanes={[
            { key: 'nausea', shape: 'dot', color: colors.meal },
            { key: 'fatigue', shape: 'diamond', color: colors.weight },
          ]}
          topLabel={hours}
          startLabel={firstDay}
          endLabel={lastDay}
        />
        <ChartLegend
          items={SWATCHES.map((swatch) => ({
            key: swatch,
            label: swatch,
            swatch,
            color: colors.dose,
          }))}
        />
      </Card>
      <ChartEmpty message={noLine} />
      <Card>
        <ProgressTrack fraction={0.62} />
        <ProgressTrack fraction={0.004} minPercent={3} color={colors.water} />
        <ProgressTrack fraction={1.7} compact color={colors.meal} />
      </Card>
    </View>
  );
};

export const section: GallerySection = {
  id: 'charts',
  title: 'Charts',
  render: () => <Charts />,
};
