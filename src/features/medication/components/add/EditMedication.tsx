/*
 * Changes or deletes a stored medication. The draft starts from the medication and goes through
 * toMedicationDraft into useDraftSaving, while the deletion has a saving of its own; the footer
 * shows the errors of both. After an update the screen goes back, or on to the regimen when a
 * medication is taken up again after another one. After a deletion it returns to a screen further
 * back.
 */
import { useState } from 'react';
import { useSaving, useShellState } from '@/app/services';
import { useTranslator } from '@/i18n';
import { Button, ConfirmDialog, FormFooter, Screen } from '@/ui';
import { type Navigation, type RouteProps, resetTo } from '@/ui/navigation';
import { findRecord } from '../../catalog';
import {
  useCatalog,
  useCatalogRefresh,
  useInterchangeable,
  useMedicationService,
  useRegimens,
} from '../../hooks';
import type { Medication } from '../../records';
import { startDraft, toMedicationDraft } from './draft';
import { MedicationFields } from './MedicationFields';
import { useDraftSaving } from './useDraftSaving';

type EditMedicationProps = Pick<RouteProps<'MedicationEdit'>, 'navigation'> & {
  medication: Medication;
  onDeleted: () => void;
};

export const EditMedication = ({ navigation, onDeleted, ...props }: EditMedicationProps) => {
  const { t } = useTranslator();
  const service = useMedicationService();
  const { onboarded } = useShellState();
  useCatalogRefresh();
  // Held as it was when the screen opened. The draft, the comparison in update and the third
  // argument of updateMedication all rest on this one state, even if the prop changes later.
  const [medication] = useState(props.medication);
  const [draft, setDraft] = useState(() => startDraft(medication));
  const [isAsking, setAsking] = useState(false);
  // Kept apart from the draft's saving, so a failed deletion is shown without a try to save, and a
  // draft with gaps does not block deleting.
  const deletion = useSaving();
  const record = findRecord(useCatalog(), draft.catalogId);
  const regimens = useRegimens();
  // Without a regimen the day is an empty string, which sorts before every other string. Such a
  // medication therefore never counts as the later one.
  const firstDayOf = ({ id }: Medication) =>
    regimens.find(({ medicationId }) => medicationId === id)?.startDate ?? '';
  // An active one counts whatever its day; an inactive one only if its first day comes after that
  // of the edited medication.
  const isInUseSince = (other: Medication) =>
    other.active || firstDayOf(other) > firstDayOf(medication);
  const others = useInterchangeable(medication);
  const { errors, save } = useDraftSaving(toMedicationDraft(draft, record, medication));

  const update = () =>
    save(
      (complete) => service.updateMedication(medication.id, complete, medication),
      () => {
        // Only the change from inactive to active counts, and only for a medication with a catalog
        // id. Saving one that was active before just goes back.
        const isTakenUp = !medication.active && draft.active && medication.catalogId !== null;
        // Its old day can be that of the other one's dose.
        if (isTakenUp && others.some(isInUseSince)) {
          navigation.replace('RegimenEdit', { medicationId: medication.id, isAgain: true });
        } else navigation.goBack();
      },
    );
  // The dialog closes first, so that an error of the deletion can be read in the footer. onDeleted
  // runs before the navigation, and neither runs unless the deletion got through.
  const remove = () => {
    setAsking(false);
    deletion.saveOnce(
      () => service.deleteMedication(medication.id),
      () => {
        onDeleted();
        backTo(onboarded ? 'MedicationList' : 'OnboardingPrescribed', navigation);
      },
    );
  };

  return (
    <Screen
      testID="medication-details"
      footer={
        <FormFooter errors={[...errors, ...deletion.errors]}>
          <Button
            icon="check"
            label={t('medication.edit.save')}
            onPress={update}
            testID="medication-save"
          />
        </FormFooter>
      }
    >
      <MedicationFields
        draft={draft}
        onChange={(change) => setDraft((before) => ({ ...before, ...change }))}
        record={record}
        medication={medication}
        isCatalogMissing={false}
        errors={errors}
      />
      <Button
        kind="destructive"
        icon="trash"
        label={t('medication.edit.delete')}
        onPress={() => setAsking(true)}
        testID="medication-delete"
      />
      {isAsking && (
        <ConfirmDialog
          title={t('medication.edit.deleteTitle')}
          message={t('medication.edit.deleteBody')}
          cancelLabel={t('medication.edit.cancel')}
          confirmLabel={t('medication.edit.deleteConfirm')}
          onCancel={() => setAsking(false)}
          onConfirm={remove}
        />
      )}
    </Screen>
  );
};

/** No screen that showed the deleted medication stays open on the way. */
const backTo = (
  start: 'MedicationList' | 'OnboardingPrescribed',
  navigation: Navigation<'MedicationEdit'>,
) => {
  if (navigation.getState().routes.some(({ name }) => name === start)) {
    // Merged, it keeps what it was opened with.
    navigation.popTo(start, {}, { merge: true });
  } else {
    resetTo(navigation, 'MedicationList');
  }
};
