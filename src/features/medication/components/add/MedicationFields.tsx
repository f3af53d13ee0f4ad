/*
 * Draws the fields of a medication for both adding and editing, without holding any of their
 * values. Each input reports a partial change through onChange, and the parent merges it into the
 * draft that comes back as a prop. A record from the catalog shows the product as a header;
 * without one, name and form are entered by hand. The stored medication, null while adding,
 * decides the title, the switch for active and whether the scene is shown.
 */
import { Image, View } from 'react-native';
import { type TextKey, useTranslator } from '@/i18n';
import { AppText, Choices, Group, InfoNote, Panel, SwitchRow, TextField } from '@/ui';
import type { CatalogRecord } from '../../catalog';
import { doseChoices } from '../../catalog/dose-amounts';
import { CUSTOM_NAME_MAX, FORMS, type Medication } from '../../records';
import { BrandHeader } from '../brands/BrandHeader';
import { DoseAmountInput } from '../DoseAmountInput';
import { TextLink } from '../TextLink';
import { DoseScene } from './DoseScene';
import { doseImage } from './dose-images';
import type { EditDraft } from './draft';

type MedicationFieldsProps = {
  draft: EditDraft;
  /**
   * Holds only the fields that changed. The parent must merge it into its latest draft, or the
   * other entries are lost.
   */
  onChange: (change: Partial<EditDraft>) => void;
  /** What the catalog knows of it. */
  record: CatalogRecord | null;
  /** The stored medication that is edited; null while a new one is added. */
  medication: Medication | null;
  /** Back to the list of products; absent where there is none to choose from. */
  onChooseAgain?: () => void;
  /**
   * Shows a note above the fields; they stay usable all the same.
   */
  isCatalogMissing: boolean;
  /** What saving found wrong. */
  errors: readonly TextKey[];
};

export const MedicationFields = ({
  draft,
  onChange,
  record,
  medication,
  onChooseAgain,
  isCatalogMissing,
  errors,
}: MedicationFieldsProps) => {
  const { t } = useTranslator();
  const { catalogId, doseAmount, doseUnit } = draft;
  // The stored dose belongs to the stored product, so it is passed on only while the draft has the
  // same catalog id. Two null ids match as well, which keeps the dose of a medication entered by
  // hand. While adding, the list is empty.
  const saved =
    medication && medication.catalogId === catalogId
      ? [{ amount: medication.doseAmount, unit: medication.doseUnit }]
      : [];
  // Undefined until product, amount and unit are all there, and also when no picture is listed for
  // the dose; then no space is taken.
  const image = doseImage(catalogId, doseAmount, doseUnit);
  return (
    <>
      <AppText variant="title" accessibilityRole="header">
        {t(medication ? 'medication.edit.editTitle' : 'medication.edit.addTitle')}
      </AppText>
      {isCatalogMissing && <InfoNote>{t('catalog.unavailable')}</InfoNote>}
      {record ? (
        <BrandHeader record={record} onChange={onChooseAgain} />
      ) : (
        <OwnMedication
          draft={draft}
          onChange={onChange}
          onChooseAgain={onChooseAgain}
          errors={errors}
        />
      )}
      {record && !medication && (
        <DoseScene form={record.form} amount={doseAmount} unit={doseUnit} />
      )}
      <Group label={t('medication.edit.dose')}>
        <AppText variant="caption" tone="muted">
          {t('medication.edit.doseHint')}
        </AppText>
        <DoseAmountInput
          choices={catalogId === null ? null : doseChoices(record?.doseOptions ?? [], saved)}
          amount={doseAmount}
          unit={doseUnit}
          keep={saved}
          onChange={(amount, unit) => onChange({ doseAmount: amount, doseUnit: unit })}
          testID="dose"
        />
      </Group>
      {image && (
        <View aria-hidden>
          <Image source={image} resizeMode="contain" style={{ width: '100%', height: 140 }} />
        </View>
      )}
      {medication && (
        <Panel style={{ gap: 0 }}>
          <SwitchRow
            label={t('medication.edit.active')}
            value={draft.active}
            onValueChange={(active) => onChange({ active })}
            testID="medication-active"
          />
          <AppText variant="caption" tone="muted">
            {t('medication.edit.activeHint')}
          </AppText>
        </Panel>
      )}
    </>
  );
};

/**
 * Picked from the outer props, so both components keep the same contract for draft and onChange.
 */
type OwnMedicationProps = Pick<
  MedicationFieldsProps,
  'draft' | 'onChange' | 'onChooseAgain' | 'errors'
>;

/** The catalog lacks it, so the person says what it is. */
const OwnMedication = ({ draft, onChange, onChooseAgain, errors }: OwnMedicationProps) => {
  // Also reached when the draft has a catalog id whose record is gone. Typing a name then leaves
  // that id in the draft, and the dose choices still go by it. Only the name field is marked for
  // its error; the rest is left to the parent's footer.
  const { t } = useTranslator();
  return (
    <Panel>
      <TextField
        label={t('medication.edit.name')}
        value={draft.customName}
        onChangeText={(customName) => onChange({ customName })}
        maxLength={CUSTOM_NAME_MAX}
        keyboard={{ enterKeyHint: 'done' }}
        invalid={errors.includes('medication.errors.name')}
        inCard
        testID="medication-name"
      />
      <View style={{ gap: 6 }}>
        <AppText variant="caption" bold aria-hidden>
          {t('medication.edit.form')}
        </AppText>
        <Choices
          label={t('medication.edit.form')}
          look="pill"
          options={FORMS.map((value) => ({ value, label: t(`medication.forms.${value}`) }))}
          selected={draft.form ? [draft.form] : []}
          onSelect={(form) => onChange({ form })}
        />
      </View>
      {onChooseAgain && (
        <TextLink label={t('medication.picker.backToList')} onPress={onChooseAgain} />
      )}
    </Panel>
  );
};
