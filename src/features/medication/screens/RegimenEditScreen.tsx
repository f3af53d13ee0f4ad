/*
 * Lets someone set when a medication is taken and stores that as its regimen. The id in the route
 * is resolved first; the editor then holds one form in state, and the draft derived from it feeds
 * the preview, the validation and the save. When an interchangeable medication could be replaced,
 * a yes to the question changes the start date and time in the form and makes the save archive the
 * old ones.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { useDigits, useNow, useReading, useSaving } from '@/app/services';
import { useReminderPermission } from '@/features/reminders';
import { bidiIsolate, useTranslator } from '@/i18n';
import { addDays, dayOf } from '@/platform/time';
import { deviceTimeZone } from '@/platform/time-zone';
import {
  AppText,
  Button,
  FootNote,
  FormFooter,
  Group,
  InfoNote,
  Panel,
  Screen,
  TextField,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { allowedRecurrences, findRecord, firstRecurrence } from '../catalog';
import { MedicationIcon } from '../components/MedicationIcon';
import { MissingMedication } from '../components/MissingMedication';
import { NextDoseBanner } from '../components/NextDoseBanner';
import { addTime, type RegimenForm, startForm, toRegimenDraft } from '../components/regimen/form';
import { LatePolicy } from '../components/regimen/LatePolicy';
import { RecurrenceFields } from '../components/regimen/RecurrenceFields';
import { ReminderFields } from '../components/regimen/ReminderFields';
import { ReplacesQuestion } from '../components/regimen/ReplacesQuestion';
import { StartDateField } from '../components/regimen/StartDateField';
import { formatDose } from '../format';
import {
  useCatalog,
  useDisplayName,
  useDoseLogs,
  useInterchangeable,
  useMedication,
  useMedicationNow,
  useMedicationService,
  useRegimen,
  useScheduledMedications,
  useTodaysIntakes,
} from '../hooks';
import { type ErrorKey, type Medication, type RegimenDraft, validateRegimen } from '../records';
import { currentDoses } from '../schedule';
import { getTimeOfDay } from '../store';

type RegimenEditProps = RouteProps<'RegimenEdit'>;

/**
 * The key remounts the editor when the id changes: its form, the saved regimen and the replace
 * answer are read into state once and would otherwise stay those of the previous medication.
 */
export const RegimenEditScreen = ({ navigation, route }: RegimenEditProps) => {
  const medication = useMedication(route.params.medicationId);
  return medication ? (
    <RegimenEditor
      key={medication.id}
      medication={medication}
      navigation={navigation}
      route={route}
    />
  ) : (
    <MissingMedication />
  );
};

const RegimenEditor = ({
  medication,
  navigation,
  route,
}: RegimenEditProps & { medication: Medication }) => {
  const { t } = useTranslator();
  const service = useMedicationService();
  const { status: permission } = useReminderPermission();
  const now = useNow();
  const today = dayOf(now);
  const record = findRecord(useCatalog(), medication.catalogId);
  // The hook runs on each render, but state keeps what it gave first. The save passes this on as
  // the regimen that was opened, so it has to stay what the form was filled from, even if the
  // stored one changes meanwhile.
  const [saved] = useState(useRegimen(medication.id));
  const timeOfDay = useReading(service, getTimeOfDay, medication.id);
  const others = useInterchangeable(medication);
  // Matched by object identity, so both hooks have to hand out the same medication objects.
  const replaceable = useScheduledMedications().filter((each) => others.includes(each));
  const [old] = replaceable;
  // Hooks have to run on every render, so this one is called even when there is nothing to
  // replace.
  const oldTime = useRegimen(old?.id ?? '')?.timeOfDay;
  // Null is unanswered, true archives the old ones on save, false keeps them.
  const [isReplacing, setReplacing] = useState<boolean | null>(null);
  const { afterCreate, isAgain } = route.params;
  const isNew = !saved || isAgain;
  // Two of one's own under one name are for the morning and the evening.
  const isClear = medication.catalogId !== null || replaceable.length === 1;
  // Either answer ends the asking. For a medication without a catalog id, two replaceable ones
  // raise no question, exactly one does.
  const isAsking =
    isReplacing === null && isNew && medication.active && isClear && replaceable.length > 0;
  // Last evening's tablet, taken after midnight, stands there with yesterday's time.
  const takenToday = useTodaysIntakes().filter(
    ({ status, at }) => status === 'taken' && dayOf(new Date(at)) === today,
  );
  /** Nobody takes the new one on the day of the last dose of the old one. */
  const firstDayAfter = (replaced: readonly Medication[]) => {
    // Skipped doses do not count. On 2026-06-01 a tablet taken that day gives 2026-06-02; with
    // none taken, or an empty list, the result is 2026-06-01.
    const isToday = replaced.some(({ id }) => takenToday.some((each) => each.medicationId === id));
    return addDays(today, isToday ? 1 : 0);
  };
  const [form, setForm] = useState(() => {
    // Archived ones alone count here, since nobody has said yet whether an active one is replaced.
    // A yes to that question sets the date again from all the others.
    const startDate = firstDayAfter(others.filter(({ active }) => !active));
    const unsaved = { kind: firstRecurrence(record), timeZone: deviceTimeZone(), startDate };
    const opened = { ...startForm(saved, unsaved), ...(timeOfDay && { timeOfDay }) };
    // On its old weekday it could follow the last dose of the other one too soon.
    return isAgain ? { ...opened, weekdays: [], startDate, remindersEnabled: true } : opened;
  });
  const { errors, setErrors, saveOnce } = useSaving();
  const [addErrors, setAddErrors] = useState<readonly ErrorKey[]>([]);
  // Merges into the latest form rather than the one of this render, so two changes in one event
  // both hold. The errors belonged to the form before the change, so they go.
  const change = (part: Partial<RegimenForm>) => {
    setForm((before) => ({ ...before, ...part }));
    setErrors([]);
  };
  // usePreview memoises on this object, so it has to stay the same one until the form changes.
  const draft = useMemo(() => toRegimenDraft(form), [form]);
  const next = usePreview(draft, medication);

  const addNewTime = () => {
    // Without a result the form stays as it is, and the recurrence fields get the error instead.
    const times = addTime(form);
    setErrors([]);
    setAddErrors(times ? [] : ['medication.regimen.errors.customTimes']);
    if (times) change({ times });
  };

  const save = () => {
    setAddErrors([]);
    const found = validateRegimen(draft);
    setErrors(found);
    if (found.length > 0) return;
    // The old one reminds until the new one does.
    const replaced = isReplacing && medication.active ? replaceable.map(({ id }) => id) : [];
    // The service archives the replaced ones and stores the regimen in one transaction, so neither
    // happens alone. An unanswered question archives nothing.
    saveOnce(() => service.saveRegimen(medication.id, draft, saved, replaced), leave);
  };

  // Leaves the editor first and opens the permission screen after that, so going back from there
  // does not land in the editor.
  const leave = () => {
    if (afterCreate) {
      navigation.replace('MedicationDetail', { medicationId: medication.id });
    } else {
      navigation.goBack();
    }
    // That screen leaves by itself once reminders are allowed: it would only flash up.
    if (medication.active && draft.remindersEnabled && permission !== 'granted') {
      navigation.navigate('ReminderPermission');
    }
  };

  // An archived medication can still be edited, but gets no preview, no replace question and no
  // permission screen.
  return (
    <Screen
      testID="regimen-edit"
      footer={
        <FormFooter errors={errors}>
          <Button
            icon="check"
            label={t('medication.regimen.save')}
            onPress={save}
            testID="regimen-save"
          />
        </FormFooter>
      }
    >
      <AppText variant="title" accessibilityRole="header">
        {t('medication.regimen.title')}
      </AppText>
      {!medication.active && <InfoNote>{t('medication.detail.archivedNote')}</InfoNote>}
      {next && <NextDoseBanner {...next} testID="regimen-next" />}
      <Group label={t('medication.one')}>
        <MedicationPanel medication={medication} />
      </Group>
      <RecurrenceFields
        form={form}
        onChange={change}
        kinds={allowedRecurrences(record)}
        onAddTime={addNewTime}
        addErrors={addErrors}
      />
      <ReminderFields form={form} onChange={change} medicationForm={medication.form} />
      <StartDateField
        value={form.startDate}
        saved={saved?.startDate}
        today={today}
        onChange={(startDate) => change({ startDate })}
      />
      <Panel>
        <TextField
          label={t('medication.regimen.timeZone')}
          hint={t('medication.regimen.timeZoneHint')}
          value={form.timeZone}
          onChangeText={(timeZone) => change({ timeZone })}
          keyboard={{ autoCapitalize: 'words', enterKeyHint: 'done' }}
          ltr
          invalid={errors.includes('medication.regimen.errors.timeZone')}
          inCard
          testID="regimen-time-zone"
        />
      </Panel>
      <LatePolicy />
      <FootNote>{t('medication.disclaimer')}</FootNote>
      {isAsking && (
        <ReplacesQuestion
          replaced={replaceable}
          onAnswer={(isReplaced) => {
            setReplacing(isReplaced);
            if (!isReplaced) return;
            // Whoever injects in the evening is still reminded tonight. A tablet has a time of its own.
            const timeOfDay = (old?.form === medication.form && oldTime) || form.timeOfDay;
            // With an old dose taken on 2026-06-01 the new one starts on 2026-06-02. An old time
            // of 21:00 is taken over if both have the same form; otherwise the time in the form
            // stays.
            change({ startDate: firstDayAfter(others), timeOfDay });
          }}
        />
      )}
    </Screen>
  );
};

const MedicationPanel = ({ medication }: { medication: Medication }) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const nameOf = useDisplayName();
  const { doseAmount, doseUnit, form } = medication;
  // The dose is isolated so that its number and unit keep their order inside right-to-left text.
  return (
    <Panel style={{ flexDirection: 'row', alignItems: 'center' }}>
      <MedicationIcon medication={medication} size={40} />
      <View style={{ flex: 1 }}>
        <AppText bold>{nameOf(medication)}</AppText>
        <AppText variant="caption" tone="muted">
          {t('medication.list.doseAndForm', {
            dose: bidiIsolate(formatDose(doseAmount, doseUnit, { digits }, t)),
            form: t(`medication.forms.${form}`),
          })}
        </AppText>
      </View>
    </Panel>
  );
};

/** What home will name once this is saved; null while the form is not complete. */
const usePreview = (draft: RegimenDraft, { id, active }: Medication) => {
  const logs = useDoseLogs(id);
  const now = useMedicationNow();
  // Doses are worked out for a valid draft only, and for an archived medication not at all. A new
  // log or a later now renews the result, even if the form is untouched.
  return useMemo(
    () =>
      active && validateRegimen(draft).length === 0
        ? { ...currentDoses(draft, logs, now), now }
        : null,
    [draft, active, now, logs],
  );
};
