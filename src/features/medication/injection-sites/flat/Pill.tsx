/*
 * A rounded touch target with a label, which serves as a plain button or as one option of a radio
 * group.
 */
import type { ViewStyle } from 'react-native';
import { AppText, radii, sizes, Touchable, usePalette } from '@/ui';

type PillProps = {
  label: string;
  onPress: () => void;
  /** Given, the pill is one of a radio group. */
  checked?: boolean;
  /**
   * In a radio group one pill has 0 and the others -1, so the tab key stops there once.
   */
  tabIndex?: 0 | -1;
  testID?: string;
};

export const Pill = ({ label, onPress, checked, tabIndex, testID }: PillProps) => {
  const { ink, lineStrong, primary, primaryInk, primarySoft, surface, surfaceSunken } =
    usePalette();
  // False still makes a radio; only undefined makes a button. A checked pill keeps its colour
  // while pressed.
  return (
    <Touchable
      role={checked === undefined ? 'button' : 'radio'}
      label={label}
      checked={checked}
      onPress={onPress}
      slop={4}
      tabIndex={tabIndex}
      testID={testID}
      style={(pressed) => [
        PILL,
        checked
          ? { borderColor: primary, backgroundColor: primarySoft }
          : { borderColor: lineStrong, backgroundColor: pressed ? surfaceSunken : surface },
      ]}
    >
      <AppText variant="label" bold style={{ color: checked ? primaryInk : ink }}>
        {label}
      </AppText>
    </Touchable>
  );
};

const PILL: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  minHeight: sizes.touch,
  paddingHorizontal: 16,
  borderWidth: 1.5,
  borderRadius: radii.pill,
};
