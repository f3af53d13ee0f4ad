import { type ReactNode, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { bidiIsolate, shapeDigits, useTranslator } from '@/i18n';
import { type ClockText, clockMinutes, clockText } from '@/platform/time';
import {
  AppText,
  Button,
  Icon,
  MIN_TOUCH,
  RowBlock,
  radii,
  spacing,
  TimePicker,
  Touchable,
  useFocusAfter,
  usePalette,
} from '@/ui';

type TimeRowProps = {
  label: string;
  time: ClockText;
  /** Where a time comes from that the person has not set. Saved unchanged, it becomes their own. */
  note?: string;
  onSave: (time: ClockText) => void;
  testID: string;
  /** Shown below while the editor is closed. */
  children?: ReactNode;
};

export const TimeRow = ({ label, time, note, onSave, testID, children }: TimeRowProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { primaryInk, primarySoft } = usePalette();
  const [picked, setPicked] = useState<number | null>(null);
  const head = useRef<View>(null);
  // The button that ends the editing, or gives the time back, goes with that.
  useFocusAfter(`${picked === null} ${note === undefined}`, head, 'control');
  const shown = shapeDigits(time, digits);
  const toggle = () =>
    setPicked(picked === null ? Math.round((clockMinutes(time) ?? 0) / 5) * 5 : null);
  const save = (minutes: number) => {
    if (clockText(minutes) !== time || note) onSave(clockText(minutes));
    setPicked(null);
  };
  return (
    <RowBlock>
      <View ref={head} style={ROW}>
        <View style={{ flex: 1 }}>
          <AppText weight="bold">{label}</AppText>
          {note && (
            <AppText variant="caption" tone="muted">
              {note}
            </AppText>
          )}
        </View>
        <Touchable
          label={t('nudges.settings.timeChange', { label, time: shown })}
          expanded={picked !== null}
          onPress={toggle}
          testID={testID}
          style={(pressed) => [PILL, { backgroundColor: primarySoft, opacity: pressed ? 0.8 : 1 }]}
        >
          <AppText weight="bold" style={{ color: primaryInk }}>
            {bidiIsolate(shown)}
          </AppText>
          <Icon name="edit" size={16} color={primaryInk} />
        </Touchable>
      </View>
      {picked === null ? (
        children
      ) : (
        <>
          <TimePicker
            label={label}
            labelHidden
            value={picked}
            onChange={setPicked}
            format={(number) => shapeDigits(String(number), digits)}
            testID={`${testID}-picker`}
          />
          <View style={[ROW, { flexWrap: 'wrap', justifyContent: 'center' }]}>
            <Button
              size="small"
              label={t('nudges.settings.save')}
              onPress={() => save(picked)}
              testID={`${testID}-save`}
            />
            <Button
              size="small"
              kind="ghost"
              label={t('nudges.settings.cancel')}
              onPress={toggle}
            />
          </View>
        </>
      )}
    </RowBlock>
  );
};

const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: spacing.sm };

const PILL: ViewStyle = {
  ...ROW,
  minHeight: MIN_TOUCH,
  paddingHorizontal: spacing.md,
  borderRadius: radii.pill,
};
