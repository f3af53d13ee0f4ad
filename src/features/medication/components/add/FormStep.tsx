/*
 * Asks which form the new medication has, with one large choice for each entry of FORMS and a link
 * for a product that is not listed. Both answers go to the parent through callbacks; nothing is
 * remembered here.
 */
import { View, type ViewStyle } from 'react-native';
import { SceneAbove } from '@/features/onboarding';
import { useTranslator } from '@/i18n';
import {
  AppText,
  LinkButton,
  MIN_TOUCH,
  radii,
  shadows,
  spacing,
  Touchable,
  usePalette,
  VemuIcon,
  webStyle,
} from '@/ui';
import { FORMS, type MedicationForm } from '../../records';

/**
 * onPick leads to the brands of that form, while onCustom carries no form, so the parent has to
 * ask for it later.
 */
type FormStepProps = { onPick: (form: MedicationForm) => void; onCustom: () => void };

export const FormStep = ({ onPick, onCustom }: FormStepProps) => {
  const { t } = useTranslator();
  return (
    <>
      <SceneAbove scene="med-idle" size={200} />
      <View style={{ gap: spacing.sm }}>
        <AppText variant="title" accessibilityRole="header" style={CENTRED}>
          {t('medication.add.formTitle')}
        </AppText>
        <AppText tone="muted" style={CENTRED}>
          {t('medication.add.formLead')}
        </AppText>
      </View>
      <View style={{ flexDirection: 'row', gap: 12 }}>
        {FORMS.map((form) => (
          <FormChoice key={form} form={form} onPress={() => onPick(form)} />
        ))}
      </View>
      <View style={{ alignItems: 'center' }}>
        <LinkButton label={t('medication.picker.notListed')} onPress={onCustom} />
      </View>
    </>
  );
};

/**
 * Title and hint are joined into one label, because the whole tile is a single button. The texts
 * are looked up by the form's own value, so a new entry in FORMS needs its title and hint in the
 * translations.
 */
const FormChoice = ({ form, onPress }: { form: MedicationForm; onPress: () => void }) => {
  const { t } = useTranslator();
  const { line, surface } = usePalette();
  const title = t(`medication.add.${form}.title`);
  const hint = t(`medication.add.${form}.hint`);
  return (
    <Touchable
      label={t('medication.add.choiceLabel', { title, hint })}
      onPress={onPress}
      testID={`form-${form}`}
      style={(pressed) => [
        CHOICE,
        { borderColor: line, backgroundColor: surface },
        pressed && { transform: [{ scale: 0.97 }] },
      ]}
    >
      <VemuIcon name={form === 'injectable' ? 'dose' : 'pill'} size={64} />
      <View>
        <AppText variant="heading" style={CENTRED}>
          {title}
        </AppText>
        <AppText variant="caption" tone="muted" style={CENTRED}>
          {hint}
        </AppText>
      </View>
    </Touchable>
  );
};

const CENTRED = webStyle({ textAlign: 'center', textWrap: 'balance' });

/**
 * flex lets the tiles share the row's width equally, and the least height is three touch targets,
 * so a short hint does not make a tile flat.
 */
const CHOICE: ViewStyle = {
  flex: 1,
  alignItems: 'center',
  justifyContent: 'center',
  gap: spacing.sm,
  minHeight: 3 * MIN_TOUCH,
  padding: spacing.md,
  borderWidth: 1,
  borderRadius: radii.lg,
  ...shadows.sm,
};
