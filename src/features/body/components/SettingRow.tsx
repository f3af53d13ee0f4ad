import { useBodyTexts } from '../useBodyTexts';
import { OptionalRow, ScalePicker } from './pickers';
import type { PickerScale } from './scales';

const TEXTS = {
  goalWeightKg: { picker: 'goal', set: 'setGoal', clear: 'clearGoal' },
  startWeightKg: { picker: 'start', set: 'setStart', clear: 'clearStart' },
  heightCm: { picker: 'height', set: 'setHeight', clear: 'clearHeight' },
} as const;

export type NumberSetting = keyof typeof TEXTS;

type SettingRowProps = {
  setting: NumberSetting;
  label: string;
  hint?: string;
  scale: PickerScale;
  value: number | null;
  /** Where the picker starts; without it, where its scale does. */
  suggested?: number | null;
  onChange: (value: number | null) => void;
  testID: string;
};

/** One of the body's numbers that may be set, moved and cleared. */
export const SettingRow = (props: SettingRowProps) => {
  const { setting, label, hint, scale, value, suggested, onChange, testID } = props;
  const { t } = useBodyTexts();
  const { picker, set, clear } = TEXTS[setting];
  return (
    <OptionalRow
      label={label}
      hint={hint}
      emptyText={t('body.settings.notSet')}
      add={{
        label: t('body.settings.set'),
        accessibilityLabel: t(`body.settings.${set}`),
        onPress: () => onChange(suggested ?? scale.start),
      }}
      remove={{
        label: t('body.settings.clear'),
        accessibilityLabel: t(`body.settings.${clear}`),
        onPress: () => onChange(null),
      }}
      testID={testID}
    >
      {value !== null && (
        <ScalePicker
          scale={scale}
          value={value}
          onChange={onChange}
          label={(unit) => t(`body.settings.${picker}`, { unit })}
          testID={`${testID}-picker`}
        />
      )}
    </OptionalRow>
  );
};
