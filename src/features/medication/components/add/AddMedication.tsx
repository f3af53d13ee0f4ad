/*
 * Leads a new medication from its form through the catalog's brands to its dose, and stores it.
 * Which page is shown follows from step, listedForm and whether the catalog has records. choose
 * fills the draft and opens the details, where MedicationFields changes that same draft piece by
 * piece. create hands what toMedicationDraft makes of it to useDraftSaving, which stores it only
 * when nothing is missing; then another screen replaces this one.
 */
import { useRef, useState } from 'react';
import type { ScrollView } from 'react-native';
import { useTranslator } from '@/i18n';
import { Button, FormFooter, Screen, useFocusAfter } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { type CatalogRecord, findRecord } from '../../catalog';
import {
  useCatalog,
  useCatalogRefresh,
  useMedicationService,
  useScheduledMedications,
} from '../../hooks';
import type { MedicationDraft, MedicationForm } from '../../records';
import { isSameMedication } from '../../same-medication';
import { BrandStep } from './BrandStep';
import { chooseRecord, startDraft, toMedicationDraft } from './draft';
import { FormStep } from './FormStep';
import { MedicationFields } from './MedicationFields';
import { useDraftSaving } from './useDraftSaving';

type Step = 'form' | 'brand' | 'details';

/** Pen or pill, which one, and the dose: three steps on one screen. */
export const AddMedication = ({ navigation, route }: RouteProps<'MedicationEdit'>) => {
  const { t } = useTranslator();
  const service = useMedicationService();
  const catalog = useCatalog();
  const catalogStatus = useCatalogRefresh();
  const { form, customName, onboarding } = route.params ?? {};
  // An empty string counts as named too, since only undefined means that no name was handed over.
  const isNamed = customName !== undefined;
  const [draft, setDraft] = useState(() => startDraft(null, { form, customName }));
  // A given name goes straight to the details, even with a form beside it. A form alone opens its
  // brands, and with neither the form page comes first.
  const [step, setStep] = useState<Step>(isNamed ? 'details' : form ? 'brand' : 'form');
  // Null for a named medication, so that chooseAgain leads to the form page and not to the brands
  // of a form that was never picked here.
  const [listedForm, setListedForm] = useState<MedicationForm | null>((!isNamed && form) || null);
  const scroll = useRef<ScrollView>(null);
  useFocusAfter(step, scroll, 'title');
  const record = findRecord(catalog, draft.catalogId);
  const { errors, startAnew, save } = useDraftSaving(toMedicationDraft(draft, record, null));
  const hasList = catalog.records.length > 0;
  const scheduled = useScheduledMedications();

  const choose = (chosen: CatalogRecord | null) => {
    const picked = chosen && { catalogId: chosen.id, customName: null, form: chosen.form };
    // A product that is not listed makes picked null, so nothing is looked up and the details
    // open.
    const own = picked && scheduled.find((each) => isSameMedication(each, picked, catalog));
    if (own && !onboarding) {
      // A raised dose is no second medication: each of the two would ask for an injection.
      navigation.replace('MedicationEdit', { medicationId: own.id });
      return;
    }
    // The dose is emptied here, so startAnew has to follow: after an earlier try the details would
    // otherwise open with a complaint about it.
    setDraft((before) => chooseRecord(before, chosen));
    startAnew();
    setStep('details');
  };
  // The draft stays as it is until the next choose overwrites its product, form and dose.
  const chooseAgain = () => {
    startAnew();
    setStep(listedForm ? 'brand' : 'form');
  };
  // Creating is the fallback, reached only when resumeMedication gives null or undefined.
  const add = (complete: MedicationDraft) =>
    service.resumeMedication(complete) ?? service.createMedication(complete);
  const create = () =>
    save(onboarding ? service.createFirstMedication : add, (medicationId) => {
      if (onboarding) {
        navigation.replace('OnboardingSchedule', { medicationId, wake: onboarding.wake });
      } else {
        navigation.replace('RegimenEdit', { medicationId, afterCreate: true });
      }
    });

  // Each step has a page of its own, which begins at its top.
  if (hasList && step !== 'details' && (step === 'form' || !listedForm)) {
    return (
      <Screen key="form" scrollRef={scroll} testID="medication-form">
        <FormStep
          onPick={(picked) => {
            setListedForm(picked);
            setStep('brand');
          }}
          onCustom={() => choose(null)}
        />
      </Screen>
    );
  }
  // With an empty catalog neither list page is returned, whatever step says, so the medication can
  // still be entered by hand.
  if (hasList && step !== 'details' && listedForm) {
    return (
      <Screen key="brand" scrollRef={scroll} testID="medication-brand">
        <BrandStep
          form={listedForm}
          records={catalog.records.filter((each) => each.form === listedForm)}
          journey={onboarding !== undefined}
          onPick={choose}
          onCustom={() => choose(null)}
          onBack={() => setStep('form')}
        />
      </Screen>
    );
  }
  return (
    <Screen
      key="details"
      scrollRef={scroll}
      testID="medication-details"
      footer={
        <FormFooter errors={errors}>
          <Button
            icon="check"
            label={t('medication.edit.save')}
            onPress={create}
            testID="medication-save"
          />
        </FormFooter>
      }
    >
      <MedicationFields
        draft={draft}
        onChange={(change) => setDraft((before) => ({ ...before, ...change }))}
        record={record}
        medication={null}
        onChooseAgain={hasList ? chooseAgain : undefined}
        isCatalogMissing={catalogStatus === 'unavailable' && !hasList}
        errors={errors}
      />
    </Screen>
  );
};
