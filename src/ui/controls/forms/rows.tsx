import { type ReactNode, useId } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '../../icons';
import { radii, spacing, usePalette } from '../../theme';
import { TEXT_END } from '../../web';
import { AppText } from '../AppText';
import { SectionLabel } from '../Card';
import { edgeLine } from '../hairline';
import { SHARE } from '../hug';
import { Touchable } from '../Touchable';

export type GroupProps = { label: string; trailing?: ReactNode; children?: ReactNode };

/** Fields under a label, with room for an action at the label's end. */
export const Group = ({ label, trailing, children }: GroupProps) => (
  <View style={{ gap: 10 }}>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 }}>
      <View style={SHARE}>
        <SectionLabel>{label}</SectionLabel>
      </View>
      {trailing}
    </View>
    {children}
  </View>
);

export type InfoRowProps = {
  label: string;
  value: string;
  onPress?: () => void;
  icon?: IconName;
  expanded?: boolean;
  divider?: boolean;
};

export const InfoRow = ({
  label,
  value,
  onPress,
  icon,
  expanded,
  divider = false,
}: InfoRowProps) => {
  const { line, primary, surfaceSunken } = usePalette();
  const valueId = useId();
  const look = (pressed: boolean): StyleProp<ViewStyle> => [
    INFO,
    divider && edgeLine('bottom', line),
    pressed && { backgroundColor: surfaceSunken },
  ];
  const content = (
    <>
      <View style={WORDS}>
        <AppText variant="caption" tone="muted" bold>
          {label}
        </AppText>
        <View style={VALUE}>
          <AppText id={valueId} bold style={TEXT_END}>
            {value}
          </AppText>
        </View>
      </View>
      {onPress && icon && <Icon name={icon} size={20} color={primary} />}
    </>
  );
  if (!onPress) return <View style={look(false)}>{content}</View>;
  return (
    <Touchable
      label={label}
      // A button has no value of its own for a screen reader, so it is read as the description.
      describedBy={valueId}
      expanded={expanded}
      onPress={onPress}
      focusInside
      style={look}
    >
      {content}
    </Touchable>
  );
};

/** A row that wraps. */
export const Row = ({ children }: { children?: ReactNode }) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm }}>
    {children}
  </View>
);

export type PanelProps = { children?: ReactNode; style?: StyleProp<ViewStyle> };

export const Panel = ({ children, style }: PanelProps) => {
  const { line, surface } = usePalette();
  return (
    <View
      style={[
        {
          gap: 12,
          padding: spacing.md,
          borderWidth: 1,
          borderColor: line,
          borderRadius: radii.lg,
          backgroundColor: surface,
        },
        style,
      ]}
    >
      {children}
    </View>
  );
};

/** The value moves below its label when large text leaves no room beside it. */
const WORDS: ViewStyle = {
  flex: 1,
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  columnGap: 10,
};

const VALUE: ViewStyle = { marginStart: 'auto', maxWidth: '100%' };

const INFO: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 10,
  minHeight: 58,
  paddingHorizontal: spacing.md,
  paddingVertical: 8,
};
