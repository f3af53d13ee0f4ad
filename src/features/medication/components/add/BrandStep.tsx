/*
 * Shows the products of one form to choose from, and offers a way out for a product that is not
 * listed and a way back to the forms. It keeps no state: each press goes to a callback, and the
 * parent decides which page follows.
 */
import { View } from 'react-native';
import { SceneAbove } from '@/features/onboarding';
import { useTranslator } from '@/i18n';
import { AppText, LinkButton, spacing } from '@/ui';
import type { CatalogRecord } from '../../catalog';
import type { MedicationForm } from '../../records';
import { BrandPicker } from '../brands/BrandPicker';
import { TextLink } from '../TextLink';

/**
 * Indexed by form first and then by where the step is shown: an injectable within the journey gets
 * pen-brand, and outside it med-react-pen.
 */
const SCENES = {
  injectable: { journey: 'pen-brand', later: 'med-react-pen' },
  oral: { journey: 'pill-brand', later: 'med-react-pill' },
} as const;

type BrandStepProps = {
  form: MedicationForm;
  /**
   * Already narrowed to the form by the caller; nothing is filtered here.
   */
  records: readonly CatalogRecord[];
  /** Within the welcome journey. */
  journey?: boolean;
  onPick: (record: CatalogRecord) => void;
  onCustom: () => void;
  onBack: () => void;
};

export const BrandStep = ({
  form,
  records,
  journey = false,
  onPick,
  onCustom,
  onBack,
}: BrandStepProps) => {
  const { t } = useTranslator();
  return (
    <>
      <SceneAbove scene={SCENES[form][journey ? 'journey' : 'later']} size={180} />
      <View style={{ gap: spacing.sm }}>
        <AppText variant="title" accessibilityRole="header">
          {t(`medication.add.${form}.brandTitle`)}
        </AppText>
        <TextLink label={t('medication.add.changeForm')} onPress={onBack} />
      </View>
      {records.length > 0 ? (
        <BrandPicker records={records} onPick={onPick} onCustom={onCustom} />
      ) : (
        <View>
          <AppText tone="muted">{t('medication.add.noBrands')}</AppText>
          <LinkButton label={t('medication.picker.notListed')} onPress={onCustom} />
        </View>
      )}
    </>
  );
};
