/*
 * Edits one check-in, new or existing, and stores it through the symptoms service. The form
 * becomes `input`, which is checked and then stored; `stored` remembers the last version, so a
 * further save updates the same entry. A press on save may store and yet keep the form open to ask
 * for the rating of one symptom. The form then ends with a later press, on leaving once that
 * rating is given, or on a return after more than an hour.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useNow, useSaving, useTodaysForm } from '@/app/services';
import { useTranslator } from '@/i18n';
import { subscribeForeground } from '@/platform/foreground';
import { dayOf, HOUR_MS } from '@/platform/time';
import {
  AppText,
  Button,
  Card,
  ConfirmDialog,
  FormFooter,
  Screen,
  TextField,
  whenErrors,
} from '@/ui';
import { Later } from '@/ui/navigation';
import { useSymptomsService } from '../../hooks';
import { useCustomSymptoms } from '../../readings';
import { type Checkin, type CheckinInput, NOTES_MAX, validateCheckin } from '../../records';
import { ClinicianNote } from '../ClinicianNote';
import { type CheckinForm, findUnrated, inputOf, openForm } from './form';
import { MoodRow } from './MoodRow';
import { SymptomsCard } from './SymptomsCard';
import { WhenCard } from './WhenCard';

type CheckinFormViewProps = {
  /** Null for a new check-in. */
  edited: Checkin | null;
  onSaved: (input: CheckinInput) => void;
  onDeleted: () => void;
};

export const CheckinFormView = ({ edited, onSaved, onDeleted }: CheckinFormViewProps) => {
  const { t } = useTranslator();
  const service = useSymptomsService();
  const customs = useCustomSymptoms();
  const now = useNow();
  const [form, setForm] = useTodaysForm(() => openForm(edited, now), 'minute');
  const { errors, setErrors, save, saveOnce } = useSaving();
  /** As this form has last stored it: what is put back to how it was opened is a change too. */
  const stored = useRef<(CheckinInput & { id: string }) | null>(edited);
  const [isAsking, setAsking] = useState(false);
  // Every edit takes the shown errors away, because they were found in an older state of the form.
  const update = (next: (last: CheckinForm) => CheckinForm) => {
    setForm(next);
    setErrors([]);
  };
  const change = (changed: Partial<CheckinForm>) => update((last) => ({ ...last, ...changed }));

  // Derived anew in each render, so the checks, the storing and `onSaved` of one press all work on
  // the same input.
  const input = inputOf(form);
  // The first run for a new check-in creates it and keeps the id; later runs update that id.
  // `stored` changes after the service call, so if the call throws, it still holds the version
  // from before.
  const store = () => {
    const { current: last } = stored;
    if (last) service.updateCheckin(last.id, input, last);
    stored.current = { ...input, id: last?.id ?? service.createCheckin(input) };
  };
  const finish = () => saveOnce(store, () => onSaved(input));
  // Reads the clock at the time of the check, because `now` is from the last render and may lie
  // behind.
  const faultsOf = () => [
    ...validateCheckin(input),
    ...whenErrors(input.loggedAt, edited?.loggedAt ?? null, service.clock()),
  ];
  // As an effect event this sees the latest form, while the effects that call it need not be set
  // up again on each edit.
  const finishLate = useEffectEvent(() => {
    // What cannot be stored as it stands stays as it was stored.
    if (stored.current && faultsOf().length > 0) onSaved(stored.current);
    else finish();
  });
  const { asked } = form;
  // Without a question, or while the symptom asked for has no key in the ratings, leaving the form
  // stores nothing further.
  const leave = useEffectEvent(() => {
    if (asked && asked in form.ratings) finishLate();
  });
  // Whoever has given the rating that was asked for takes it for stored.
  useEffect(() => () => leave(), []);
  // The hour counts from the moment the question is put, and a new question starts it again. A
  // return 20 minutes later leaves the form open, one after 61 minutes finishes it.
  useEffect(() => {
    if (!asked) return;
    const askedAt = service.clock().getTime();
    // Whoever put the phone away for long then is done. What they feel later is an entry of its own.
    return subscribeForeground(() => {
      if (service.clock().getTime() - askedAt > HOUR_MS) finishLate();
    });
  }, [asked, service]);

  const submit = () => {
    const faults = faultsOf();
    setErrors(faults);
    if (faults.length > 0) return;
    const unrated = findUnrated(form, { edited, customs });
    // If the symptom already asked for is still the one found unrated, the second press is taken
    // as the answer, so a missing rating holds nobody back.
    if (!unrated || unrated === asked) return finish();
    // Its slider may have opened below the window. The rest is stored: many leave after this press.
    save(store, () => {
      // The order matters: `change` clears the errors, so the hint has to be set after it.
      change({ asked: unrated });
      setErrors(['symptoms.checkin.symptomsHint']);
    });
  };
  // Goes by the date in the form, so moving a new entry to another day also changes the label of
  // the button.
  const isTodays = !edited && form.date === dayOf(now);

  return (
    <Screen
      testID="checkin-screen"
      footer={
        <FormFooter errors={errors}>
          <Button
            // The second half of a double tap is no answer.
            key={asked}
            label={t(isTodays ? 'symptoms.checkin.saveToday' : 'symptoms.checkin.save')}
            onPress={submit}
            testID="checkin-save"
          />
        </FormFooter>
      }
    >
      <AppText variant="title" accessibilityRole="header">
        {t(edited ? 'symptoms.checkin.editTitle' : 'symptoms.checkin.question')}
      </AppText>
      <WhenCard date={form.date} time={form.time} onChange={change} />
      <Card style={{ paddingHorizontal: 16 }}>
        <AppText variant="caption" tone="muted">
          {t('symptoms.mood.hint')}
        </AppText>
        <MoodRow value={form.mood} onChange={(mood) => change({ mood })} />
      </Card>
      <Later>
        <SymptomsCard form={form} edited={edited} onChange={update} />
        <Card style={{ paddingHorizontal: 16 }}>
          <TextField
            label={t('symptoms.checkin.notes')}
            value={form.notes}
            onChangeText={(notes) => change({ notes })}
            maxLength={NOTES_MAX}
            multiline
            inCard
            testID="checkin-notes"
          />
        </Card>
        <ClinicianNote plain />
        {edited && (
          <Button
            kind="destructive"
            icon="trash"
            label={t('symptoms.checkin.delete')}
            onPress={() => setAsking(true)}
            testID="checkin-delete"
          />
        )}
      </Later>
      {edited && isAsking && (
        <ConfirmDialog
          title={t('symptoms.checkin.deleteTitle')}
          message={t('symptoms.checkin.deleteBody')}
          cancelLabel={t('symptoms.checkin.cancel')}
          confirmLabel={t('symptoms.checkin.deleteConfirm')}
          onCancel={() => setAsking(false)}
          onConfirm={() => {
            // The dialog closes before the deletion starts and so does not stay open if that
            // fails.
            setAsking(false);
            saveOnce(() => service.deleteCheckin(edited.id), onDeleted);
          }}
        />
      )}
    </Screen>
  );
};
