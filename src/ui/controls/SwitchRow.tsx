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
  <View style={{ flexDirection: 'row', alignItems: 'center', gap: 16, minHeight: 48 }}>
    <AppText weight="semibold" style={{ flex: 1 }}>
      {label}
    </AppText>
    <Switch
      label={label}
      value={value}
      onValueChange={onValueChange}
      thumbColor="#FFFFFF"
      testID={testID}
    />
  </View>
);
