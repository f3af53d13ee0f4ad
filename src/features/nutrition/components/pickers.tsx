import { type ReactNode, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Icon,
  IconButton,
  type IconName,
  MIN_TOUCH,
  Row,
  radii,
  SHARE,
  Touchable,
  useFocusAfter,
  usePalette,
  useShowOpened,
  ValuePicker,
} from '@/ui';
import { displayEnergy, KJ_PER_KCAL } from '../diary/day';
import { decimalText, displayAmount } from '../format';
import { type NutrientKey, round2, type Unit } from '../records';
import { layout } from './layout';
import { AMOUNT_RANGE, nutrientRange, QUICK_AMOUNTS } from './ranges';
import { useFoodText } from './useFoodText';

type Picked = { value: number; onChange: (value: number) => void; caption?: string };

export const AmountPicker = ({ unit, ...picker }: Picked & { unit: Unit; label: string }) => {
  const { t, shape, amount } = useFoodText();
  const shown = (value: number) => displayAmount({ amount: value, unit });
  return (
    <View style={{ gap: 12 }}>
      <ValuePicker
        {...AMOUNT_RANGE[unit]}
        {...picker}
        size="compact"
        format={(value) => shape(shown(value))}
        unit={
          unit === 'serving'
            ? t('nutrition.picker.servings', { count: Number(shown(picker.value)) })
            : t(`nutrition.picker.${unit}`)
        }
        testID="amount"
      />
      <Row>
        {QUICK_AMOUNTS[unit].map((quick) => (
          <Pill
            key={quick}
            label={amount({ amount: quick, unit })}
            selected={shown(picker.value) === shown(quick)}
            onPress={() => picker.onChange(quick)}
          />
        ))}
      </Row>
    </View>
  );
};

/** Energy comes and goes in kilocalories, in whichever unit it is picked. */
export const NutrientPicker = ({
  nutrient,
  value,
  onChange,
  caption,
}: Picked & { nutrient: NutrientKey }) => {
  const { t, digits, unit, nutrientName } = useFoodText();
  const isEnergy = nutrient === 'energyKcal';
  const inKj = isEnergy && unit === 'kj';
  return (
    <ValuePicker
      {...nutrientRange(nutrient, unit)}
      // Whole: 420 kJ come back as 419.99, from where a step up would end at 420 again.
      value={inKj ? displayEnergy(value, unit) : value}
      onChange={(picked) => onChange(inKj ? round2(picked / KJ_PER_KCAL) : picked)}
      label={nutrientName(nutrient)}
      caption={caption}
      size="compact"
      format={(shown) => decimalText(shown, isEnergy ? 0 : 1, digits)}
      unit={t(`nutrition.picker.${isEnergy ? unit : 'g'}`)}
      testID={`pick-${nutrient}`}
    />
  );
};

type ValueRowProps = { label: string; leading?: ReactNode; children?: ReactNode };

type OptionalValueProps = ValueRowProps & {
  isSet: boolean;
  onAdd: () => void;
  /** Without it a value that was added stays. */
  onClear?: () => void;
};

export const OptionalValue = ({ isSet, onAdd, onClear, children, ...row }: OptionalValueProps) => {
  const { t } = useTranslator();
  const place = useRef<View>(null);
  useFocusAfter(isSet, place, 'control');
  useShowOpened(isSet, place);
  const { label } = row;
  const add = (
    <Pill
      icon="plus"
      label={t('nutrition.picker.add')}
      accessibilityLabel={t('nutrition.picker.addLabel', { label })}
      onPress={onAdd}
    />
  );
  const clear = onClear && (
    <IconButton
      icon="close"
      kind="plain"
      accessibilityLabel={t('nutrition.picker.clear', { label })}
      onPress={onClear}
    />
  );
  return (
    <View ref={place}>
      <ValueRow {...row} action={isSet ? clear : add}>
        {isSet && children}
      </ValueRow>
    </View>
  );
};

export const ValueRow = ({
  label,
  leading,
  action,
  children,
}: ValueRowProps & { action?: ReactNode }) => (
  <View style={{ gap: 8 }}>
    <View style={[layout.wideRow, layout.wrap, { minHeight: MIN_TOUCH }]}>
      {leading}
      <AppText weight="semibold" style={SHARE}>
        {label}
      </AppText>
      {action && <View style={{ marginStart: 'auto' }}>{action}</View>}
    </View>
    {children}
  </View>
);

type PillProps = {
  label: string;
  accessibilityLabel?: string;
  icon?: IconName;
  selected?: boolean;
  onPress: () => void;
};

export const Pill = ({ label, accessibilityLabel = label, icon, selected, onPress }: PillProps) => {
  const { inkInverse, primary, primaryInk, primarySoft } = usePalette();
  const color = selected ? inkInverse : primaryInk;
  return (
    <Touchable
      label={accessibilityLabel}
      selected={selected}
      onPress={onPress}
      slop={4}
      style={(pressed) => [
        PILL,
        { backgroundColor: selected ? primary : primarySoft, opacity: pressed ? 0.8 : 1 },
      ]}
    >
      {icon && <Icon name={icon} size={16} strokeWidth={2.4} color={color} />}
      <AppText variant="caption" bold style={{ color }}>
        {label}
      </AppText>
    </Touchable>
  );
};

const PILL: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 6,
  minHeight: 40,
  paddingHorizontal: 14,
  borderRadius: radii.pill,
};
