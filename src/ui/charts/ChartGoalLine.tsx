import { View } from 'react-native';
import { usePalette } from '../theme';

/** Crosses its parent, that many units above the lower edge: the goal in the scale of the bars. */
export const ChartGoalLine = ({ bottom }: { bottom: number }) => (
  <View
    style={{
      position: 'absolute',
      start: 0,
      end: 0,
      bottom,
      borderTopWidth: 1.5,
      borderStyle: 'dashed',
      borderTopColor: usePalette().lineStrong,
      pointerEvents: 'none',
    }}
  />
);
