import { View } from 'react-native';
import { AppText } from './AppText';
import { Switch } from './Switch';

export type SwitchRowProps = {
  label: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  /** Given to the switch. */
  testID?: string;
};

export const SwitchRow = ({ label, value, onValueChange, testID }: SwitchRowProps) => (
  <View style={{ flexDirection: 'row', alignItems: 'center', gap: 16 }}>
    <View
      aria-hidden
      style={{ flex: 1, justifyContent: 'center', minHeight: 48 }}
      // A larger place to press; keys and screen readers have the switch.
      {...{ onClick: () => onValueChange(!value) }}
    >
      <AppText weight="semibold">{label}</AppText>
    </View>
    <Switch
      label={label}
      value={value}
      onValueChange={onValueChange}
      thumbColor="#FFFFFF"
      testID={testID}
    />
  </View>
);
