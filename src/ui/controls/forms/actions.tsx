import type { ViewStyle } from 'react-native';
import { usePalette } from '../../theme';
import { AppText } from '../AppText';
import { HUG } from '../hug';
import { Touchable } from '../Touchable';

export type LinkButtonProps = {
  label: string;
  onPress: () => void;
  accessibilityLabel?: string;
  testID?: string;
};

/** A button of text alone. */
export const LinkButton = ({
  label,
  onPress,
  accessibilityLabel = label,
  testID,
}: LinkButtonProps) => (
  <Touchable
    label={accessibilityLabel}
    onPress={onPress}
    slop={8}
    testID={testID}
    style={(pressed) => [LINK, pressed && { opacity: 0.7 }]}
  >
    <AppText variant="caption" tone="accent" bold>
      {label}
    </AppText>
  </Touchable>
);

export const PillButton = ({ label, onPress }: { label: string; onPress: () => void }) => {
  const { lineStrong, surface, surfaceSunken } = usePalette();
  return (
    <Touchable
      label={label}
      onPress={onPress}
      slop={2}
      style={(pressed) => [
        PILL,
        { borderColor: lineStrong, backgroundColor: pressed ? surfaceSunken : surface },
      ]}
    >
      <AppText variant="caption" weight="semibold">
        {label}
      </AppText>
    </Touchable>
  );
};

const LINK: ViewStyle = { ...HUG, justifyContent: 'center', minHeight: 44 };

const PILL: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  minHeight: 44,
  paddingHorizontal: 18,
  paddingVertical: 6,
  borderWidth: 1,
  borderRadius: 22,
};
