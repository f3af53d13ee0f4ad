import { View } from 'react-native';
import { type ChartPoint, LinePlot, type LinePlotProps } from '../../charts';
import { AppText, Card } from '../../controls';
import { chartColors, useResolvedColorScheme } from '../../theme';
import { useNumbers } from '../samples';
import type { GallerySection } from '../section';

const series = (values: readonly number[], from = 0, to = 1): ChartPoint[] =>
  values.map((y, index) => ({
    key: String(index),
    x: from + ((to - from) * index) / Math.max(1, values.length - 1),
    y,
  }));

const forecast = { from: 0.55, to: 1 };

const SAMPLES: readonly (Omit<LinePlotProps, 'color'> & { title: string })[] = [
  { title: 'Three values and a goal', line: series([80, 70, 60]), goal: 90, testID: 'plot-goal' },
  {
    title: 'With values, a projection and a band',
    line: series([92, 90.5, 90.8, 88.9, 87.2], 0, 0.55),
    projection: series([87.2, 82], forecast.from, forecast.to),
    band: {
      upper: series([87.2, 85], forecast.from, forecast.to),
      lower: series([87.2, 79], forecast.from, forecast.to),
    },
    goal: 80,
  },
  {
    title: 'From zero, unsmoothed',
    line: series([0, 10, 10, 0, 6]),
    fromZero: true,
    smooth: false,
  },
  { title: 'One value', line: series([81]), compact: true },
  { title: 'All the same', line: series([5, 5, 5]), compact: true },
  { title: 'Always left to right', line: series([3, 5, 4, 8]), axis: 'ltr', compact: true },
  { title: 'Nothing yet', line: [], compact: true },
];

const Plots = () => {
  const written = useNumbers();
  const color = chartColors[useResolvedColorScheme()].weight;
  const format = (value: number) => written(Math.round(value * 10) / 10);
  return (
    <View style={{ gap: 16 }}>
      {SAMPLES.map(({ title, ...plot }) => (
        <Card key={title}>
          <AppText variant="caption" tone="muted">
            {title}
          </AppText>
          <LinePlot {...plot} color={color} formatValue={plot.testID ? undefined : format} />
        </Card>
      ))}
    </View>
  );
};

export const section: GallerySection = {
  id: 'plots',
  title: 'Line plots',
  render: () => <Plots />,
};
