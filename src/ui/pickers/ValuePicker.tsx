import { useLayoutEffect, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText } from '../controls';
import { useLayoutDirection } from '../hooks';
import { Adjustable } from './Adjustable';
import { AmountLine } from './AmountLine';
import { Ruler } from './Ruler';
import { StepButton } from './StepButton';
import { clamp, draggedValue, pressedValue } from './steps';

export type ValuePickerProps = {
  value: number;
  onChange: (value: number) => void;
  min: number;
  max: number;
  step: number;
  /** Steps from one long, labelled mark of the ruler to the next. */
  majorEvery?: number;
  format: (value: number) => string;
  unit?: string;
  /** Names the value to screen readers, also within the names of the two buttons. */
  label: string;
  caption?: string;
  size?: 'large' | 'compact';
  disabled?: boolean;
  testID?: string;
};

export const ValuePicker = ({
  value,
  onChange,
  min,
  max,
  step,
  majorEvery = 10,
  format,
  unit,
  label,
  caption,
  size = 'large',
  disabled = false,
  testID = 'value-picker',
}: ValuePickerProps) => {
  const { t } = useTranslator();
  const direction = useLayoutDirection();
  const shown = Number.isFinite(value) ? clamp(value, min, max) : min;
  const compact = size === 'compact';
  const grid = { min, max, step };

  // Steps in quick succession build on each other, also before the caller has passed the last one.
  const latest = useRef(shown);
  const dragStart = useRef(shown);
  useLayoutEffect(() => {
    latest.current = shown;
  });

  const report = (next: number) => {
    if (next === latest.current) return;
    latest.current = next;
    onChange(next);
  };
  const press = (steps: number) => report(pressedValue(latest.current, steps, grid, format));

  return (
    <View testID={testID} style={PICKER}>
      {caption !== undefined && (
        <AppText variant="caption" tone="muted" bold>
          {caption}
        </AppText>
      )}
      <View {...{ dir: 'ltr' }} style={ROW}>
        <StepButton
          icon="minus"
          label={t('common.picker.decrease', { label })}
          disabled={disabled || shown <= min}
          size={compact ? 40 : 48}
          onStep={(steps) => press(-steps)}
          testID={`${testID}-decrease`}
        />
        <Adjustable
          label={label}
          text={unit ? `${format(shown)} ${unit}` : format(shown)}
          now={shown}
          min={min}
          max={max}
          page={majorEvery}
          disabled={disabled}
          onAdjust={press}
          style={VALUE}
          testID={`${testID}-value`}
        >
          <View {...{ dir: direction }} style={PAIR}>
            <AmountLine amount={format(shown)} unit={unit} compact={compact} />
          </View>
        </Adjustable>
        <StepButton
          icon="plus"
          label={t('common.picker.increase', { label })}
          disabled={disabled || shown >= max}
          size={compact ? 40 : 48}
          onStep={press}
          testID={`${testID}-increase`}
        />
      </View>
      <Ruler
        value={shown}
        grid={grid}
        majorEvery={majorEvery}
        compact={compact}
        disabled={disabled}
        format={format}
        onDragStart={() => {
          dragStart.current = latest.current;
        }}
        onDrag={(dx) => report(draggedValue(dragStart.current, dx, grid))}
        testID={`${testID}-ruler`}
      />
    </View>
  );
};

const PICKER: ViewStyle = { gap: 12 };

const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 12 };

const VALUE: ViewStyle = { flex: 1, minWidth: 0, alignItems: 'center' };

const PAIR: ViewStyle = { width: '100%' };
