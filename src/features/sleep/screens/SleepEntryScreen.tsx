/*
 * Lets a person add a night, or edit and delete a stored one. `SleepEntryScreen` looks the entry
 * up and decides between the form and a "not found" message; `EntryForm` holds the draft, turns it
 * into input at each render, and hands that to the sleep service on save. `Length` and `Rating`
 * only display what they are given, and changes flow back through the single `change` function.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { usePreferences, useSaving, useServices, useTodaysForm } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  ConfirmDialog,
  FormFooter,
  OptionGroup,
  Screen,
  TextField,
  VemuIcon,
  whenErrors,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { NightTimes } from '../components/NightTimes';
import { SleepHeading } from '../components/SleepHeading';
import { type SleepForm, startForm, toInput } from '../form';
import { formatDuration } from '../format';
import { useSleepEntry, useSleepService } from '../hooks';
import { readLikelyWakeUp } from '../nights';
import {
  durationMs,
  QUALITY_VALUES,
  type SleepEntry,
  type SleepSpan,
  validateSleepEntry,
} from '../records';

export const SleepEntryScreen = ({ navigation, route }: RouteProps<'SleepEntry'>) => {
  const { t } = useTranslator();
  const entryId = route.params?.entryId;
  const entry = useSleepEntry(entryId);
  // The form of an entry that it has just deleted stays until the screen has gone.
  const [isLeaving, setLeaving] = useState(false);
  // The flag is set before navigating, so that the form is still shown if the entry vanishes
  // during the transition. Without a screen to go back to, the sleep screen takes this one's
  // place.
  const leave = () => {
    setLeaving(true);
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.replace('Sleep');
  };
  // No id means a new night. The key gives the form fresh state when the id changes, because
  // `EntryForm` reads its entry only once.
  if (entryId === undefined || entry || isLeaving) {
    return <EntryForm key={entryId ?? 'new'} entry={entry} onDone={leave} />;
  }
  return (
    <Screen testID="sleep-entry-missing">
      <AppText role="alert">{t('sleep.entry.notFound')}</AppText>
    </Screen>
  );
};

const EntryForm = (props: { entry: SleepEntry | null; onDone: () => void }) => {
  const { t } = useTranslator();
  const service = useSleepService();
  // Held as it was when the form opened. Later changes in the store, even the deletion of this
  // entry, do not alter what the edits are compared with.
  const [entry] = useState(props.entry);
  const { nudges } = useServices();
  // The proposal for the waking rests on the stored nights, the wake time from the nudge settings
  // and the moment since when the person has been here.
  const [form, setForm] = useTodaysForm(() => {
    const usual = { wake: nudges.settings().wake, hereSince: nudges.hereSince() };
    return startForm(entry, readLikelyWakeUp(service.db, service.clock(), usual));
  });
  const { errors, setErrors, saveOnce } = useSaving();
  const [isAsking, setAsking] = useState(false);
  // An edit clears all errors in the footer; they return only with the next attempt to save.
  const change = (part: Partial<SleepForm>) => {
    setForm((before) => ({ ...before, ...part }));
    setErrors([]);
  };
  // Worked out anew at each render. The entry goes along so that an untouched time keeps its exact
  // instant, seconds included. The notes field checks this same input and so turns invalid while
  // typing, before any save.
  const input = toInput(form, entry);
  const { startAt, endAt } = input;

  const save = () => {
    const found = [
      ...validateSleepEntry(input),
      // Soon after midnight "like last time" is a night that has yet to be slept.
      ...whenErrors(endAt, entry?.endAt ?? null, service.clock()),
    ];
    // Set before the early return, so that an attempt without errors also clears the list.
    setErrors(found);
    if (found.length > 0) return;
    // The entry as opened goes along as the third argument, so that the store can tell what was
    // edited here from what has changed there meanwhile.
    saveOnce(
      () => (entry ? service.updateEntry(entry.id, input, entry) : service.createEntry(input)),
      props.onDone,
    );
  };

  return (
    <Screen
      testID="sleep-entry"
      footer={
        <FormFooter errors={errors}>
          <Button icon="check" label={t('sleep.entry.save')} onPress={save} testID="sleep-save" />
        </FormFooter>
      }
    >
      <SleepHeading
        sceneSize={150}
        title={t(entry ? 'sleep.entry.editTitle' : 'sleep.entry.title')}
        lead={t('sleep.entry.lead')}
      />
      <NightTimes form={form} onChange={change} />
      {startAt && endAt && <Length startAt={startAt} endAt={endAt} />}
      <Rating quality={form.quality} onChange={(quality) => change({ quality })} />
      <Card>
        <TextField
          label={t('sleep.entry.notes')}
          value={form.notes}
          onChangeText={(notes) => change({ notes })}
          invalid={validateSleepEntry(input).includes('sleep.errors.notes')}
          multiline
          inCard
          testID="sleep-notes"
        />
      </Card>
      {entry && (
        <Button
          kind="destructive"
          icon="trash"
          label={t('sleep.entry.delete')}
          onPress={() => setAsking(true)}
          testID="sleep-delete"
        />
      )}
      {entry && isAsking && (
        <ConfirmDialog
          title={t('sleep.entry.deleteTitle')}
          message={t('sleep.entry.deleteBody')}
          cancelLabel={t('sleep.entry.cancel')}
          confirmLabel={t('sleep.entry.deleteConfirm')}
          onCancel={() => setAsking(false)}
          onConfirm={() => {
            // The question closes first; the form then stays behind it until `onDone` leaves the
            // screen.
            setAsking(false);
            saveOnce(() => service.deleteEntry(entry.id), props.onDone);
          }}
        />
      )}
    </Screen>
  );
};

/** From the two instants: the clocks may have changed in the night. */
const Length = (night: SleepSpan) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  // 23:00 to 07:00 is nine hours when the clocks go back and seven when they go forward. A result
  // of 0 means that the end is not after the start, and the card then says so instead of giving a
  // length.
  const ms = durationMs(night);
  return (
    <Card tone="soft" style={{ flexDirection: 'row', alignItems: 'center', padding: 14 }}>
      <VemuIcon name="sleep" size={32} />
      <AppText bold style={{ flex: 1 }} testID="sleep-length">
        {ms > 0
          ? t('sleep.entry.length', { duration: formatDuration(ms / 60_000, preferences, t) })
          : t('sleep.errors.order')}
      </AppText>
    </Card>
  );
};

type RatingProps = Pick<SleepForm, 'quality'> & {
  onChange: (quality: SleepForm['quality']) => void;
};

const Rating = ({ quality, onChange }: RatingProps) => {
  const { t } = useTranslator();
  const { digits } = usePreferences();
  // Only the label takes the person's digits. The value stays a plain "1" to "5", which `onSelect`
  // matches against `QUALITY_VALUES`; "none" matches nothing and so becomes null.
  const ratings = QUALITY_VALUES.map(String).map((value) => ({
    value,
    label: shapeDigits(value, digits),
  }));
  return (
    <Card>
      <View>
        <AppText variant="heading" accessibilityRole="header">
          {t('sleep.entry.quality')}
        </AppText>
        <AppText variant="caption" tone="muted">
          {t('sleep.entry.qualityHint')}
        </AppText>
      </View>
      <OptionGroup
        label={t('sleep.entry.quality')}
        // The five numbers first, so that they share one line.
        options={[...ratings, { value: 'none', label: t('sleep.entry.qualityNone') }]}
        selected={String(quality ?? 'none')}
        onSelect={(value) => onChange(QUALITY_VALUES.find((one) => String(one) === value) ?? null)}
      />
    </Card>
  );
};
