import { View, type ViewStyle } from 'react-native';
import { type TextKey, useTranslator } from '@/i18n';
import { addDays, clampDay, type DayKey, daysBetween } from '@/platform/time';
import { AppText, Touchable } from '../controls';
import { useFontScale } from '../hooks';
import { Icon, type IconName } from '../icons';
import { usePalette } from '../theme';
import { Adjustable } from './Adjustable';
import { FitLine } from './FitLine';

export type DayPickerProps = {
  value: DayKey;
  onChange: (day: DayKey) => void;
  min?: DayKey;
  max?: DayKey;
  /** Needed for the words "Today" and "Yesterday" above the day. */
  today?: DayKey;
  label: string;
  format: (day: DayKey) => string;
  testID?: string;
};

export const DayPicker = ({
  value,
  onChange,
  min,
  max,
  today,
  label,
  format,
  testID = 'day-picker',
}: DayPickerProps) => {
  const { t } = useTranslator();
  const shown = clampDay(value, min, max);
  const relative = today === undefined ? undefined : RELATIVE[daysBetween(today, shown)];
  const caption = relative && t(relative);
  const move = (days: number) => {
    const target = clampDay(addDays(shown, days), min, max);
    if (target !== shown) onChange(target);
  };
  return (
    <View testID={testID} style={PICKER}>
      <AppText variant="caption" tone="muted" bold>
        {label}
      </AppText>
      <View style={ROW}>
        <MoveButton
          icon="chevronBack"
          label={t('common.picker.earlier', { label })}
          disabled={min !== undefined && shown <= min}
          onPress={() => move(-1)}
          testID={`${testID}-earlier`}
        />
        <Adjustable
          label={label}
          text={caption ? caption + t('common.listSeparator') + format(shown) : format(shown)}
          {...rangeAround(shown, min, max)}
          onAdjust={move}
          style={CENTRE}
          testID={`${testID}-value`}
        >
          {caption && (
            <AppText variant="caption" tone="muted">
              {caption}
            </AppText>
          )}
          <DayText text={format(shown)} />
        </Adjustable>
        <MoveButton
          icon="chevronForward"
          label={t('common.picker.later', { label })}
          disabled={max !== undefined && shown >= max}
          onPress={() => move(1)}
          testID={`${testID}-later`}
        />
      </View>
    </View>
  );
};

const RELATIVE: Readonly<Record<number, TextKey & `common.picker.${'today' | 'yesterday'}`>> = {
  0: 'common.picker.today',
  [-1]: 'common.picker.yesterday',
};

// Screen readers want numbers with an end on both sides: an open side is always one day further.
const rangeAround = (shown: DayKey, min?: DayKey, max?: DayKey) => ({
  now: 0,
  min: min === undefined ? -1 : daysBetween(shown, min),
  max: max === undefined ? 1 : daysBetween(shown, max),
});

/** One line, but for people who asked for large letters: theirs must not shrink to fit. */
const DayText = ({ text }: { text: string }) => {
  const day = (
    <AppText variant="heading" style={{ textAlign: 'center' }}>
      {text}
    </AppText>
  );
  return useFontScale() > 1 ? day : <FitLine>{day}</FitLine>;
};

type MoveButtonProps = {
  icon: IconName;
  label: string;
  disabled: boolean;
  onPress: () => void;
  testID: string;
};

const MoveButton = ({ icon, label, disabled, onPress, testID }: MoveButtonProps) => {
  const { primary, primarySoft } = usePalette();
  return (
    <Touchable
      label={label}
      disabled={disabled}
      slop={6}
      onPress={onPress}
      testID={testID}
      style={(pressed) => [
        MOVE,
        { backgroundColor: primarySoft, opacity: disabled ? 0.45 : pressed ? 0.8 : 1 },
      ]}
    >
      <Icon name={icon} size={20} strokeWidth={2.4} color={primary} />
    </Touchable>
  );
};

const PICKER: ViewStyle = { gap: 8 };

const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 8 };

const CENTRE: ViewStyle = {
  flex: 1,
  minWidth: 0,
  minHeight: 44,
  alignItems: 'center',
  justifyContent: 'center',
};

const MOVE: ViewStyle = {
  width: 44,
  height: 44,
  borderRadius: 22,
  alignItems: 'center',
  justifyContent: 'center',
};
