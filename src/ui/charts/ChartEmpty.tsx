import { View, type ViewStyle } from 'react-native';
import { AppText } from '../controls';
import { radii, usePalette } from '../theme';

export const ChartEmpty = ({ message, testID }: { message: string; testID?: string }) => {
  const { line, surfaceSunken } = usePalette();
  return (
    <View testID={testID} style={[BOX, { borderColor: line, backgroundColor: surfaceSunken }]}>
      <AppText tone="muted" style={{ textAlign: 'center' }}>
        {message}
      </AppText>
    </View>
  );
};

const BOX: ViewStyle = {
  borderRadius: radii.md,
  borderWidth: 1,
  borderStyle: 'dashed',
  paddingVertical: 24,
  paddingHorizontal: 16,
};
