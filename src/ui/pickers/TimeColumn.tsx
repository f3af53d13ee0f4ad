import { useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Touchable } from '../controls';
import { Icon, type IconName } from '../icons';
import { radii, usePalette } from '../theme';
import { Adjustable } from './Adjustable';
import { columnDragSteps, columnValue } from './steps';
import { draggable, useDrag } from './useDrag';

type TimeColumnProps = {
  /** From 0 to `count` - 1; after the last comes the first again. */
  value: number;
  count: 24 | 60;
  step: number;
  label: string;
  format: (value: number) => string;
  onChange: (value: number) => void;
  testID?: string;
};

export const TimeColumn = ({
  value,
  count,
  step,
  label,
  format,
  onChange,
  testID,
}: TimeColumnProps) => {
  const { t } = useTranslator();
  const dragStart = useRef(value);
  const move = (steps: number) => onChange(columnValue(value, steps, step, count));
  const drag = useDrag({
    onStart: () => {
      dragStart.current = value;
    },
    onMove: (_dx, dy) => {
      const next = columnValue(dragStart.current, columnDragSteps(dy), step, count);
      if (next !== value) onChange(next);
    },
  });
  return (
    <View testID={testID} style={COLUMN}>
      <ArrowButton
        icon="chevronUp"
        label={t('common.picker.increase', { label })}
        onPress={() => move(1)}
      />
      <Adjustable
        {...drag}
        label={label}
        text={format(value)}
        now={value}
        min={0}
        max={count - 1}
        onAdjust={move}
        style={VALUE}
        testID={testID && `${testID}-value`}
      >
        <AppText variant="display">{format(value)}</AppText>
      </Adjustable>
      <ArrowButton
        icon="chevronDown"
        label={t('common.picker.decrease', { label })}
        onPress={() => move(-1)}
      />
    </View>
  );
};

type ArrowButtonProps = { icon: IconName; label: string; onPress: () => void };

// The value between the two does the same for keys.
const ArrowButton = ({ icon, label, onPress }: ArrowButtonProps) => {
  const { primary, primarySoft } = usePalette();
  return (
    <Touchable
      label={label}
      tabIndex={-1}
      slop={6}
      onPress={onPress}
      style={(pressed) => [ARROW, { backgroundColor: primarySoft, opacity: pressed ? 0.8 : 1 }]}
    >
      <Icon name={icon} size={20} strokeWidth={2.4} color={primary} />
    </Touchable>
  );
};

const COLUMN: ViewStyle = { alignItems: 'center', gap: 8 };

const VALUE: ViewStyle = {
  minWidth: 64,
  alignItems: 'center',
  ...draggable('none'),
};

const ARROW: ViewStyle = {
  width: 44,
  height: 32,
  borderRadius: radii.sm,
  alignItems: 'center',
  justifyContent: 'center',
};
