import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Icon,
  MetricRing,
  radii,
  Touchable,
  useFontScale,
  usePalette,
  VemuIcon,
  type VemuIconName,
} from '@/ui';

export type MetricProps = {
  icon: VemuIconName;
  color: string;
  /** From 0 to 1; null when there is nothing to reach. */
  fraction: number | null;
  label: string;
  value: string;
  note: string;
  onPress: () => void;
  /** Makes the ring a button that logs one more at once. */
  add?: { label: string; onPress: () => void };
  testID: string;
};

/** One figure of the day. Opens its screen. */
export const Metric = ({
  icon,
  color,
  fraction,
  label,
  value,
  note,
  onPress,
  add,
  testID,
}: MetricProps) => {
  const { t } = useTranslator();
  const { surface, line } = usePalette();
  const valueId = useId();
  const ring = (
    <MetricRing color={color} fraction={fraction} size={RING_SIZE}>
      <VemuIcon name={icon} size={28} />
    </MetricRing>
  );
  return (
    <View style={{ flexGrow: 1, flexBasis: TILE_WIDTH * useFontScale() }}>
      <Touchable
        label={label}
        describedBy={valueId}
        onPress={onPress}
        testID={testID}
        style={(pressed) => [
          BODY,
          { borderColor: line, backgroundColor: surface, opacity: pressed ? 0.85 : 1 },
        ]}
      >
        <View style={{ flex: 1 }}>
          <AppText variant="caption" tone="muted">
            {label}
          </AppText>
          <AppText variant="heading">{value}</AppText>
          <AppText variant="micro" weight="regular" tone="muted">
            {note}
          </AppText>
          <AppText id={valueId} style={{ display: 'none' }}>
            {`${value}${t('common.listSeparator')}${note}`}
          </AppText>
        </View>
        <View style={{ width: RING_SIZE }}>{!add && ring}</View>
      </Touchable>
      {add && (
        <AddButton {...add} testID={testID}>
          {ring}
        </AddButton>
      )}
    </View>
  );
};

type AddButtonProps = NonNullable<MetricProps['add']> & {
  testID: string;
  children: React.ReactNode;
};

// Lies over the tile, not in it: a button inside a button cannot be reached by ear or by key.
const AddButton = ({ label, onPress, testID, children }: AddButtonProps) => {
  const { primary, surface, inkInverse } = usePalette();
  return (
    <View style={OVER}>
      <Touchable
        label={label}
        onPress={onPress}
        slop={6}
        testID={`${testID}-add`}
        style={(pressed) => pressed && { opacity: 0.85 }}
      >
        {children}
        <View
          testID={`${testID}-icon-add`}
          style={[PLUS, { backgroundColor: primary, borderColor: surface }]}
        >
          <Icon name="plus" size={14} strokeWidth={2.4} color={inkInverse} />
        </View>
      </Touchable>
    </View>
  );
};

const RING_SIZE = 50;
const PADDING = 12;

/** Two fit into a row of a small phone; with large text each has a row of its own. */
const TILE_WIDTH = 140;

const BODY: ViewStyle = {
  flexGrow: 1,
  flexDirection: 'row',
  alignItems: 'center',
  gap: 8,
  minHeight: 84,
  padding: PADDING,
  borderWidth: 1,
  borderRadius: radii.lg,
};

const OVER: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  end: PADDING + 1,
  justifyContent: 'center',
  pointerEvents: 'box-none',
};

const PLUS: ViewStyle = {
  position: 'absolute',
  bottom: -6,
  end: -6,
  alignItems: 'center',
  justifyContent: 'center',
  width: 24,
  height: 24,
  borderWidth: 2,
  borderRadius: 12,
};
