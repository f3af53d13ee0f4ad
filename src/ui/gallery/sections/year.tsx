import { useState } from 'react';
import { View } from 'react-native';
import { LinePlot } from '../../charts';
import { Button, Card } from '../../controls';
import { chartColors, useResolvedColorScheme } from '../../theme';
import type { GallerySection } from '../section';

const YEAR = Array.from({ length: 365 }, (_, day) => ({
  key: String(day),
  x: day / 364,
  y: 96 - day * 0.05 + Math.sin(day / 9) * 1.2,
}));

const Year = () => {
  const [showing, setShowing] = useState(0);
  const color = chartColors[useResolvedColorScheme()].weight;
  return (
    <View style={{ gap: 16 }}>
      <Card>
        <LinePlot key={showing} line={YEAR} color={color} goal={78} testID="year" />
      </Card>
      <Button label="Draw again" onPress={() => setShowing(showing + 1)} testID="draw-again" />
    </View>
  );
};

export const section: GallerySection = {
  id: 'year',
  title: 'A year of weights',
  render: () => <Year />,
};
