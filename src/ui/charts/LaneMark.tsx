import { View } from 'react-native';
import { chartMetrics } from './metrics';

export type LaneShape = 'dot' | 'diamond';

export type LaneMarkProps = { shape: LaneShape; color: string; size?: number };

export const LaneMark = ({ shape, color, size = chartMetrics.laneMark }: LaneMarkProps) => (
  <View
    style={[
      { width: size, height: size, backgroundColor: color },
      shape === 'dot'
        ? { borderRadius: size / 2 }
        : { borderRadius: size / 5, transform: [{ rotate: '45deg' }] },
    ]}
  />
);
