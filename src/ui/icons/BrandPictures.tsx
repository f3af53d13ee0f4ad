import { View } from 'react-native';
import { useResolvedColorScheme } from '../theme';
import { Picture } from './Picture';
import { brandPicture } from './pictures';

const WORDMARK_WIDTH_TO_HEIGHT = 169 / 55;

export const VemuMark = ({ size }: { size: number }) => (
  <Picture source={brandPicture('vemu-mark')} width={size} />
);

export type ZelmoWordmarkProps = { height: number; label: string; testID?: string };

export const ZelmoWordmark = ({ height, label, testID }: ZelmoWordmarkProps) => {
  const width = height * WORDMARK_WIDTH_TO_HEIGHT;
  const source = brandPicture(`zelmo-wordmark-on-${useResolvedColorScheme()}`);
  return (
    <View role="img" aria-label={label} testID={testID} style={{ width, height }}>
      <Picture source={source} width={width} height={height} />
    </View>
  );
};
