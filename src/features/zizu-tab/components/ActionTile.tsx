import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import {
  AppText,
  radii,
  SHARE,
  Touchable,
  useFontScale,
  usePalette,
  VemuIcon,
  type VemuIconName,
} from '@/ui';

type ActionTileProps = {
  icon: VemuIconName;
  label: string;
  hint: string;
  onPress: () => void;
  testID: string;
};

/** One thing to log, with how it stands today. */
export const ActionTile = ({ icon, label, hint, onPress, testID }: ActionTileProps) => {
  const { line, surface } = usePalette();
  const flexBasis = useFontScale() > LARGE_TEXT ? '40%' : '30%';
  const hintId = useId();
  return (
    <Touchable
      label={label}
      describedBy={hintId}
      onPress={onPress}
      testID={testID}
      style={(pressed) => [
        SHARE,
        TILE,
        { flexBasis, borderColor: line, backgroundColor: surface },
        pressed && { transform: [{ scale: 0.98 }] },
      ]}
    >
      <VemuIcon name={icon} size={40} />
      <View style={{ flexShrink: 1, gap: 4 }}>
        <AppText variant="caption" weight="bold">
          {label}
        </AppText>
        <AppText id={hintId} variant="micro" weight="regular" tone="muted">
          {hint}
        </AppText>
      </View>
    </Touchable>
  );
};

/** Three stand in a row, and above this size of text two. */
const LARGE_TEXT = 1.1;

const TILE: ViewStyle = {
  minHeight: 112,
  gap: 4,
  padding: 10,
  // Room for the longest Turkish word.
  paddingEnd: 4,
  borderWidth: 1,
  borderRadius: radii.lg,
};
