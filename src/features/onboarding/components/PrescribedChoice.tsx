import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  RadioGroup,
  radii,
  Touchable,
  tabStop,
  usePalette,
  VemuIcon,
  type VemuIconName,
} from '@/ui';

const ICONS = {
  pen: 'dose',
  pill: 'tablet',
  none: 'doctor',
} as const satisfies Record<string, VemuIconName>;

export type Prescribed = keyof typeof ICONS;

type PrescribedChoiceProps = {
  chosen: Prescribed | null;
  onChoose: (value: Prescribed) => void;
};

export const PrescribedChoice = ({ chosen, onChoose }: PrescribedChoiceProps) => {
  const { t } = useTranslator();
  const { line, primary, primarySoft, surface, surfaceSunken } = usePalette();
  const options = (Object.keys(ICONS) as Prescribed[]).map((value) => ({
    value,
    label: t(`onboarding.knowYou.med.${value}.title`),
  }));
  const bodyId = useId();
  const reachable = tabStop(options, (value) => value === chosen);
  return (
    <RadioGroup label={t('onboarding.prescribed.title')} style={{ gap: 12 }}>
      {options.map(({ value, label }) => {
        const isChosen = value === chosen;
        return (
          <Touchable
            key={value}
            role="radio"
            label={label}
            describedBy={bodyId + value}
            checked={isChosen}
            onPress={() => onChoose(value)}
            tabIndex={value === reachable ? 0 : -1}
            testID={`prescribed-${value}`}
            style={(pressed) => [
              ROW,
              isChosen
                ? { borderColor: primary, backgroundColor: primarySoft }
                : { borderColor: line, backgroundColor: pressed ? surfaceSunken : surface },
            ]}
          >
            <RadioMark isChosen={isChosen} />
            <View style={{ flex: 1, gap: 2 }}>
              <AppText bold>{label}</AppText>
              <AppText id={bodyId + value} variant="caption" tone="muted">
                {t(`onboarding.knowYou.med.${value}.body`)}
              </AppText>
            </View>
            <VemuIcon name={ICONS[value]} size={40} />
          </Touchable>
        );
      })}
    </RadioGroup>
  );
};

const RadioMark = ({ isChosen }: { isChosen: boolean }) => {
  const { lineStrong, primary } = usePalette();
  return (
    <View style={[CIRCLE, { borderColor: isChosen ? primary : lineStrong }]}>
      {isChosen && <View style={[DOT, { backgroundColor: primary }]} />}
    </View>
  );
};

const ROW: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 14,
  minHeight: 72,
  paddingHorizontal: 16,
  paddingVertical: 12,
  borderWidth: 1,
  borderRadius: radii.md,
};

const CIRCLE: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  width: 22,
  height: 22,
  borderWidth: 2,
  borderRadius: 11,
};

const DOT: ViewStyle = { width: 10, height: 10, borderRadius: 5 };
