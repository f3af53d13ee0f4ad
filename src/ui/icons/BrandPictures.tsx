import { Text, View } from 'react-native';
import { displayTypeface, usePalette, useResolvedColorScheme } from '../theme';
import { Icon } from './Icon';
import { Picture } from './Picture';
import { brandPicture } from './pictures';

const WORDMARK_WIDTH_TO_HEIGHT = 169 / 55;

export const VemuMark = ({ size }: { size: number }) => (
  <Picture
    source={brandPicture('vemu-mark')}
    width={size}
    standIn={<Icon name="sprout" size={size * 0.7} color={usePalette().primary} />}
  />
);

export type ZelmoWordmarkProps = { height: number; label: string; testID?: string };

export const ZelmoWordmark = ({ height, label, testID }: ZelmoWordmarkProps) => {
  const { ink } = usePalette();
  const width = height * WORDMARK_WIDTH_TO_HEIGHT;
  return (
    <View role="img" aria-label={label} testID={testID} style={{ width, height }}>
      <Picture
        source={brandPicture(`zelmo-wordmark-on-${useResolvedColorScheme()}`)}
        width={width}
        height={height}
        standIn={
          <Text
            numberOfLines={1}
            style={{ ...displayTypeface('en'), fontSize: height * 0.8, color: ink }}
          >
            {label}
          </Text>
        }
      />
    </View>
  );
};
