import { useId } from 'react';
import { View } from 'react-native';
import { usePalette } from '../../theme';
import { AppText } from '../AppText';
import { edgeLine } from '../hairline';
import { Switch } from '../Switch';

export type SwitchItemProps = {
  title: string;
  subtitle?: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  accessibilityLabel?: string;
  /** Given to the switch. */
  testID?: string;
};

/** A setting that is on or off. */
export const SwitchItem = ({
  title,
  subtitle,
  value,
  onValueChange,
  accessibilityLabel = title,
  testID,
}: SwitchItemProps) => {
  const { line, surface } = usePalette();
  const hintId = useId();
  return (
    <View
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: 12,
        minHeight: 60,
        paddingHorizontal: 16,
        paddingVertical: 14,
        ...edgeLine('top', line),
      }}
    >
      <View style={{ flex: 1 }}>
        <AppText weight="bold">{title}</AppText>
        {subtitle && (
          <AppText id={hintId} variant="caption" tone="muted">
            {subtitle}
          </AppText>
        )}
      </View>
      <Switch
        label={accessibilityLabel}
        describedBy={subtitle ? hintId : undefined}
        value={value}
        onValueChange={onValueChange}
        thumbColor={surface}
        testID={testID}
      />
    </View>
  );
};
