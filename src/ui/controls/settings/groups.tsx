import type { ReactNode, Ref } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { radii, usePalette } from '../../theme';
import { AppText } from '../AppText';
import { SectionLabel } from '../Card';
import { edgeLine, hairline } from '../hairline';

export type SettingsGroupProps = { label: string; children?: ReactNode; testID?: string };

/** A label above a card of rows, with notes or buttons after it. */
export const SettingsGroup = ({ label, children, testID }: SettingsGroupProps) => (
  <View testID={testID} style={{ gap: 10 }}>
    <SectionLabel>{label}</SectionLabel>
    {children}
  </View>
);

/**
 * The card around a run of rows. Every row draws a line at its top edge; the card hides the first
 * one under its own border, so that lines stand between rows only.
 */
export const RowGroup = ({ children, testID }: { children?: ReactNode; testID?: string }) => {
  const { line, surface } = usePalette();
  return (
    <View
      testID={testID}
      style={{
        overflow: 'hidden',
        borderWidth: 1,
        borderColor: line,
        borderRadius: radii.lg,
        backgroundColor: surface,
      }}
    >
      <View style={{ marginTop: -hairline() }}>{children}</View>
    </View>
  );
};

export type RowBlockProps = {
  children?: ReactNode;
  ref?: Ref<View>;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** Free content among the rows of a card. */
export const RowBlock = ({ children, ref, style, testID }: RowBlockProps) => (
  <View
    ref={ref}
    testID={testID}
    style={[
      {
        gap: 10,
        paddingHorizontal: 16,
        paddingVertical: 14,
        ...edgeLine('top', usePalette().line),
      },
      style,
    ]}
  >
    {children}
  </View>
);

/** A setting chosen with a control of its own, such as pills or segments. */
export const ChoiceItem = ({ label, children }: { label: string; children?: ReactNode }) => (
  <RowBlock>
    <AppText weight="semibold">{label}</AppText>
    {children}
  </RowBlock>
);
