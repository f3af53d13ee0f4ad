import { type ReactNode, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import {
  AppText,
  Icon,
  RowBlock,
  radii,
  SHARE,
  Touchable,
  usePalette,
  useShowOpened,
  ValuePicker,
} from '@/ui';
import { useBodyTexts } from '../useBodyTexts';
import type { PickerScale } from './scales';
import { Caption } from './texts';

type ScalePickerProps = {
  scale: PickerScale;
  /** In kilograms or centimetres, both ways. */
  value: number;
  onChange: (stored: number) => void;
  /** Is given the name of the unit. */
  label: (unit: string) => string;
  size?: 'compact' | 'large';
  testID: string;
};

export const ScalePicker = (props: ScalePickerProps) => {
  const { scale, value, onChange, label, size = 'compact', testID } = props;
  const { t, decimal } = useBodyTexts();
  const unit = t(`body.unitName.${scale.unit}`);
  return (
    <ValuePicker
      value={scale.shown(value)}
      onChange={(shown) => onChange(scale.toStored(shown))}
      min={scale.min}
      max={scale.max}
      step={scale.step}
      majorEvery={scale.majorEvery}
      format={(number) => decimal(number, 2)}
      unit={unit}
      label={label(unit)}
      size={size}
      testID={testID}
    />
  );
};

type Action = { label: string; accessibilityLabel: string; onPress: () => void };

type OptionalRowProps = {
  label: string;
  hint?: string;
  emptyText?: string;
  add: Action;
  remove: Action;
  /** The editor of the value; none while it is not set. */
  children: ReactNode;
  testID: string;
};

/** A row of a `RowGroup` for a value that may be left out. */
export const OptionalRow = (props: OptionalRowProps) => {
  const { label, hint, emptyText, add, remove, children, testID } = props;
  const isSet = Boolean(children);
  const row = useRef<View>(null);
  useShowOpened(isSet, row);
  return (
    <RowBlock ref={row} testID={testID}>
      <View style={HEAD}>
        <View style={SHARE}>
          <AppText weight="semibold">{label}</AppText>
          {!isSet && emptyText && (
            <Caption bold testID={`${testID}-empty`}>
              {emptyText}
            </Caption>
          )}
        </View>
        {/* One button for both, so that the focus stays on it. */}
        <RowAction
          {...(isSet ? remove : add)}
          removes={isSet}
          testID={`${testID}-${isSet ? 'remove' : 'add'}`}
        />
      </View>
      {hint && <Caption style={{ marginTop: -4 }}>{hint}</Caption>}
      {children}
    </RowBlock>
  );
};

type RowActionProps = Action & { removes: boolean; testID: string };

const RowAction = ({ label, accessibilityLabel, onPress, removes, testID }: RowActionProps) => {
  const { inkMuted, lineStrong, primaryInk, primarySoft } = usePalette();
  const color = removes ? inkMuted : primaryInk;
  return (
    <Touchable
      label={accessibilityLabel}
      onPress={onPress}
      slop={6}
      testID={testID}
      style={(pressed) => [
        PILL,
        removes
          ? { borderColor: lineStrong }
          : { borderColor: primarySoft, backgroundColor: primarySoft },
        pressed && { opacity: 0.8 },
      ]}
    >
      <Icon name={removes ? 'close' : 'plus'} size={16} strokeWidth={2.2} color={color} />
      <AppText variant="caption" bold numberOfLines={2} style={{ color }}>
        {label}
      </AppText>
    </Touchable>
  );
};

const HEAD: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 };

const PILL: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 4,
  minHeight: 36,
  paddingHorizontal: 12,
  borderWidth: 1,
  borderRadius: radii.pill,
};
