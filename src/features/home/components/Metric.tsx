import { type ReactNode, useId, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Icon,
  MetricRing,
  radii,
  Spoken,
  STAYS,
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
  testID: string;
} & (Add | { onAdd?: undefined; addLabel?: undefined });

/** Makes the ring a button that logs one more at once. */
type Add = { onAdd: () => void; addLabel: string };

/** One figure of the day. Opens its screen. */
export const Metric = ({
  icon,
  color,
  fraction,
  label,
  value,
  note,
  onPress,
  onAdd,
  addLabel,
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
        <View style={{ width: RING_SIZE }}>{!onAdd && ring}</View>
      </Touchable>
      {onAdd && (
        <AddButton onAdd={onAdd} addLabel={addLabel} value={value} testID={testID}>
          {ring}
        </AddButton>
      )}
    </View>
  );
};

type AddButtonProps = Add & { value: string; testID: string; children: ReactNode };

// Lies over the tile, not in it: a button inside a button cannot be reached by ear or by key.
const AddButton = ({ onAdd, addLabel, value, testID, children }: AddButtonProps) => {
  const [hasAdded, setAdded] = useState(false);
  const { primary, surface, inkInverse } = usePalette();
  return (
    <View style={OVER} {...STAYS}>
      <Touchable
        label={addLabel}
        onPress={() => {
          onAdd();
          setAdded(true);
        }}
        slop={6}
        testID={`${testID}-add`}
        style={(pressed) => ({ pointerEvents: 'auto', opacity: pressed ? 0.85 : 1 })}
      >
        {children}
        <View
          testID={`${testID}-icon-add`}
          style={[PLUS, { backgroundColor: primary, borderColor: surface }]}
        >
          <Icon name="plus" size={14} strokeWidth={2.4} color={inkInverse} />
        </View>
      </Touchable>
      <Spoken text={hasAdded ? value : null} testID={`${testID}-spoken`} />
    </View>
  );
};

const RING_SIZE = 50;
const RING_MARGIN = 8;

/** Two fit into a row of a small phone; with large text each has a row of its own. */
const TILE_WIDTH = 140;

const BODY: ViewStyle = {
  flexGrow: 1,
  flexDirection: 'row',
  alignItems: 'center',
  // On a phone of 360 points "5 glasses" has just its room.
  gap: 4,
  minHeight: 84,
  padding: 12,
  paddingStart: 10,
  paddingEnd: RING_MARGIN,
  borderWidth: 1,
  borderRadius: radii.lg,
};

const OVER: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  end: RING_MARGIN + 1,
  justifyContent: 'center',
  // The tile takes what goes past the ring.
  pointerEvents: 'none',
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
