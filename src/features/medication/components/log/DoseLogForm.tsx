/*
 * Records a new dose or edits a stored one. At opening, a starting form and the dose it belongs to
 * are worked out once; after that only the fields the person touches are kept, and each render
 * lays them over fresh starting values. The dose is derived from the resulting form, so it can
 * change with what is entered. Saving builds a draft, gathers all complaints, and writes through
 * the medication service only if there are none. The injection site may come back from another
 * screen through a prop.
 */
import { useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { useDigits, usePreferences, useSaving, useServices, useTodaysForm } from '@/app/services';
import { ScoreSlider } from '@/features/symptoms/components';
import { bidiIsolate, formatDateTime, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Choices,
  ConfirmDialog,
  DottedLine,
  FormFooter,
  Icon,
  InfoRow,
  Panel,
  radii,
  Screen,
  sizes,
  TextField,
  Touchable,
  useAnswerInSight,
  usePalette,
  whenErrors,
} from '@/ui';
import { Later } from '@/ui/navigation';
import { formatPastDose } from '../../format';
import {
  useDisplayName,
  useDoseLogs,
  useIsDoseChangedSince,
  useMedicationNow,
  useMedicationService,
  useRegimen,
} from '../../hooks';
import { lastInjectionSite, parseInjectionPlace } from '../../injection-sites/places';
import {
  DOSE_STATUSES,
  type DoseLogDraft,
  type DoseLogEntry,
  type InjectionSite,
  type Medication,
  NOTES_MAX,
  validateDoseLog,
} from '../../records';
import { doseBefore, isAnswered } from '../../schedule';
import { DoseTaken } from './DoseTaken';
import { type DoseForm, intakeBefore, openingOf, slotOf, startForm, toDoseDraft } from './form';
import { SitePanel } from './SitePanel';
import { type Doubt, TimeTaken } from './TimeTaken';

export type DoseLogFormProps = {
  medication: Medication;
  /** The entry that is edited; null for a new one. */
  log: DoseLogEntry | null;
  /** The dose that the form is opened for; null for an extra one. */
  scheduledFor: string | null;
  /** A link named that dose, perhaps long ago. */
  isLink: boolean;
  /** The person has picked that dose. */
  isChosen: boolean;
  /** What the injection site screen brought back, anew with each confirmation. */
  picked: { readonly site: string | null } | undefined;
  /**
   * Gets the site that the form holds at present; the answer comes back through picked.
   */
  onPickSite: (site: InjectionSite | null) => void;
  onDone: () => void;
  onDeleted: () => void;
  /**
   * Called for a new entry only, with its id and the draft as it was saved. A saved edit ends in
   * onDone.
   */
  onLogged: (id: string, draft: DoseLogDraft) => void;
};

/** What the person has changed in a form that was begun at a time. */
type Entered = { begunAt: Date; changes: Partial<DoseForm> };

/**
 * Makes an updater for setEntered. It works on the latest state, so two changes in a row both
 * survive, and for the same field the later one wins.
 */
const withChanges =
  (part: Partial<DoseForm>) =>
  ({ begunAt, changes }: Entered): Entered => ({ begunAt, changes: { ...changes, ...part } });

export const DoseLogForm = ({
  medication,
  log,
  scheduledFor,
  isLink,
  isChosen,
  picked,
  onPickSite,
  onDone,
  onDeleted,
  onLogged,
}: DoseLogFormProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { clock } = useServices();
  const service = useMedicationService();
  const name = useDisplayName()(medication);
  const logs = useDoseLogs(medication.id);
  // Stays null while editing, so an old entry is not compared with later ones. The first taken
  // entry wins, so the order of the logs matters here.
  const lastTaken = log ? null : (logs.find(({ status }) => status === 'taken') ?? null);
  // Whoever has changed the medication's dose since then takes that one now.
  const isOutdated = useIsDoseChangedSince(medication.id, lastTaken?.takenAt ?? '');
  const proposed = isOutdated ? null : lastTaken;
  // The entry as it was when the form opened. It supplies the starting values and goes along with
  // the update, so a sync that changes log meanwhile does not replace what the person sees.
  const [opened] = useState(log);
  const regimen = useRegimen(medication.id);
  // Runs on the first render only. Regimen and logs that arrive later do not change why the form
  // was opened; they do count in slot below.
  const [opening] = useState(() =>
    openingOf(
      startForm(log, proposed, medication, clock()),
      { log, slot: scheduledFor, isLink, isChosen },
      regimen,
      logs,
    ),
  );
  // An earlier dose decides the starting time first, then the clock if the dose is of its time,
  // and otherwise the instant found at opening.
  const { isOfItsTime, earlierDose, instant } = opening;
  // Another dose was picked to put something right, and a later time could be that of the next one.
  const [{ begunAt, changes }, setEntered] = useTodaysForm(
    (): Entered => ({
      begunAt: new Date(earlierDose ?? (isOfItsTime ? clock() : instant)),
      changes: {},
    }),
    'minute',
  );
  // A sync can bring another dose than the one that was proposed at first.
  const form = useMemo(
    () => ({ ...startForm(opened, proposed, medication, begunAt), ...changes }),
    [opened, proposed, medication, begunAt, changes],
  );
  // The time for rendering. The checks in save read the clock again, because the form may have
  // been open for a while.
  const now = useMedicationNow();
  // The heading, the notice and the saved draft all use this one value, so the person sees the
  // dose that the entry will be stored for. Null means an extra dose.
  const slot = useMemo(() => slotOf(form, opening, regimen, logs), [form, opening, regimen, logs]);
  // Asked for new entries only: an entry being edited would itself count as the answer to its
  // dose.
  const isLogged = useMemo(
    () => !log && slot !== null && isAnswered(regimen, logs, slot, now),
    [log, slot, regimen, logs, now],
  );
  const intake = !log && regimen ? intakeBefore(form, regimen, logs) : null;
  // Whoever takes it only now has to see that another time is proposed, and the way to the present one.
  const [isTimeOpen, setTimeOpen] = useState(earlierDose !== null);
  // Remembers the dose that the person was asked about. Saving again for the same slot counts as
  // the answer; another slot raises the question anew.
  const [doubt, setDoubt] = useState<Doubt | null>(null);
  const [isAsking, setAsking] = useState(false);
  const { errors, setErrors, saveOnce: finish } = useSaving();
  // Any change clears the errors of the last attempt. The doubt stays, so a dose that was asked
  // about is not asked about twice.
  const change = (part: Partial<DoseForm>) => {
    setEntered(withChanges(part));
    setErrors([]);
  };
  // The two refs belong together: scroller goes to the screen, and answer to the control in
  // TimeTaken that is to be brought into sight.
  const { scroller, answer } = useAnswerInSight(earlierDose !== null || doubt !== null);
  const isSkipped = form.status === 'skipped';
  const isInjected = medication.form === 'injectable';

  // Depends on the picked object and not on its site, so confirming the same site again still
  // takes effect. Without a readable place the form stays as it is.
  useEffect(() => {
    const place = parseInjectionPlace(picked?.site, null);
    if (place) setEntered(withChanges(place));
  }, [picked, setEntered]);

  // Nothing is written until every check has run, so the person sees all complaints at once. Each
  // press reads the clock afresh.
  const save = () => {
    const draft = toDoseDraft(form, medication.id, slot);
    const wrongTime = whenErrors(draft.takenAt, log?.takenAt ?? null, clock());
    // Stays undefined for an edit, an extra dose or a medication without a regimen. The tests
    // below tell that apart from null: undefined switches off both the doubt and the early check
    // for a skipped dose.
    const before =
      !log && regimen && slot !== null ? doseBefore(regimen, logs, slot, clock()) : undefined;
    // A dose cannot be missed before its time: one due at 20:00 is refused at 18:00 and accepted
    // from 20:00 on. A skipped one is refused only if the form proposed it and doseBefore gave
    // null. A taken one is never early here.
    const isEarly =
      form.status === 'missed'
        ? slot !== null && new Date(slot) > clock()
        : form.status === 'skipped' && opening.isProposed && before === null;
    // Looks for the keys and not at the values, so picking the time that was already shown also
    // counts as a choice.
    const isTimeChosen = 'date' in changes || 'time' in changes;
    // Told in the morning, last evening's tablet would count for tonight's.
    const isDoubtful =
      form.status === 'taken' && before !== undefined && !isTimeChosen && doubt?.slot !== slot;
    // The first press finds no doubt for this slot, sets it and stops with an error. On the
    // second, doubt.slot equals slot, isDoubtful is false and the entry can be saved.
    if (isDoubtful) setDoubt({ slot, before });
    const found = [
      ...validateDoseLog(draft, medication.form),
      ...wrongTime,
      ...(isEarly ? (['medication.log.errors.early'] as const) : []),
      ...(isDoubtful ? (['medication.log.errors.takenAt'] as const) : []),
    ];
    // Also set when nothing was found, which clears the messages of an earlier attempt.
    setErrors(found);
    // A complaint about the time is of little use while the row is folded, so the row is opened
    // with it.
    if (wrongTime.length > 0 || found.includes('medication.log.errors.takenAt')) setTimeOpen(true);
    if (found.length > 0) return;
    // Uses the entry from the opening and not the present log, so that the service receives both
    // the draft and the state it was based on.
    if (opened) finish(() => service.updateDoseLog(opened.id, draft, opened), onDone);
    else
      finish(
        () => service.logDose(draft),
        (id) => onLogged(id, draft),
      );
  };

  // Closes the dialog before deleting. It goes through the same saveOnce as saving does.
  const remove = () => {
    setAsking(false);
    if (log) finish(() => service.deleteDoseLog(log.id), onDeleted);
  };

  return (
    <Screen
      testID="dose-log"
      scrollRef={scroller}
      notice={(isLogged || intake) && <AlreadyLogged isLogged={isLogged} intake={intake} />}
      footer={
        <FormFooter errors={errors}>
          <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
            {log && <DeleteButton onPress={() => setAsking(true)} />}
            <View style={{ flex: 1 }}>
              <Button
                // The second half of a double tap is no answer.
                key={doubt?.slot}
                icon="check"
                label={t(log ? 'medication.log.saveChanges' : 'medication.log.save')}
                onPress={save}
                testID="dose-save"
              />
            </View>
          </View>
        </FormFooter>
      }
    >
      <Heading isNew={!log} scheduledFor={slot} />
      <View style={{ gap: 8 }}>
        <Choices
          label={t('medication.log.status')}
          look="segment"
          options={DOSE_STATUSES.map((value) => ({
            value,
            label:
              value === 'skipped'
                ? t('medication.log.statuses.skipped', { form: medication.form })
                : t(`medication.log.statuses.${value}`),
          }))}
          selected={[form.status]}
          onSelect={(status) => change({ status })}
        />
        {isSkipped && (
          <AppText variant="caption" tone="muted">
            {t('medication.log.notTakenHint', { form: medication.form })}
          </AppText>
        )}
      </View>
      <Panel style={ROWS}>
        <InfoRow label={t('medication.one')} value={name} divider={form.status === 'taken'} />
        {form.status === 'taken' && (
          <TimeTaken
            form={form}
            log={log}
            isOpen={isTimeOpen}
            onToggle={() => setTimeOpen((isOpen) => !isOpen)}
            onChange={change}
            nowRef={answer}
            doubt={doubt}
          />
        )}
      </Panel>
      <DoseTaken
        form={form}
        medication={medication}
        log={log}
        lastTaken={lastTaken}
        proposed={proposed}
        onChange={change}
      />
      <Later>
        {isInjected && (
          <>
            <SitePanel
              site={form.site}
              lastSite={log ? null : lastInjectionSite(logs)}
              onPick={(site) => {
                // The same site again keeps the finer place that an older entry may have.
                if (site !== form.site) change({ site, zone: null });
              }}
              onPickOnZizu={() => onPickSite(form.site)}
            />
            <Panel>
              <ScoreSlider
                label={t('medication.log.painShort')}
                value={form.pain}
                onChange={(pain) => change({ pain })}
                digits={digits}
                icon="injection_site_reaction"
                minLabel={t('medication.log.painMin')}
                maxLabel={t('medication.log.painMax')}
                testID="dose-pain"
              />
              <AppText variant="caption" tone="muted">
                {t('medication.log.painHint')}
              </AppText>
            </Panel>
          </>
        )}
        <Panel>
          <TextField
            label={t(isSkipped ? 'medication.log.reason' : 'medication.log.notes')}
            placeholder={t(
              isSkipped ? 'medication.log.reasonPlaceholder' : 'medication.log.notesPlaceholder',
            )}
            value={form.notes}
            onChangeText={(notes) => change({ notes })}
            maxLength={NOTES_MAX}
            multiline
            inCard
            testID="dose-notes"
          />
        </Panel>
      </Later>
      {isAsking && (
        <ConfirmDialog
          title={t('medication.log.deleteTitle')}
          message={t('medication.log.deleteBody')}
          cancelLabel={t('medication.edit.cancel')}
          confirmLabel={t('medication.edit.deleteConfirm')}
          onCancel={() => setAsking(false)}
          onConfirm={remove}
        />
      )}
    </Screen>
  );
};

/**
 * The dose is a polite live region, because changing the form can move the entry to another dose
 * without any press on this line.
 */
const Heading = ({ isNew, scheduledFor }: { isNew: boolean; scheduledFor: string | null }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  return (
    <View style={{ gap: 4 }}>
      <AppText variant="title" accessibilityRole="header">
        {t(isNew ? 'medication.log.title' : 'medication.log.editTitle')}
      </AppText>
      <AppText tone="muted" aria-live="polite" testID="dose-slot">
        {scheduledFor === null
          ? t('medication.log.unscheduled')
          : t('medication.log.scheduledFor', {
              when: bidiIsolate(formatDateTime(scheduledFor, preferences, t)),
            })}
      </AppText>
    </View>
  );
};

/**
 * The two are independent and either is enough for the notice. With both, the intake is set in
 * regular weight below the bold line; alone, it is bold itself.
 */
type AlreadyLoggedProps = { isLogged: boolean; intake: Date | null };

/** A reminder may be older than the entry that answers it, here or on another device. */
const AlreadyLogged = ({ isLogged, intake }: AlreadyLoggedProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useMedicationNow();
  const { danger, dangerSoft } = usePalette();
  return (
    <View
      role="alert"
      testID="dose-already-logged"
      style={[NOTICE, { backgroundColor: dangerSoft }]}
    >
      <Icon name="info" size={22} color={danger} />
      <View style={{ flex: 1 }}>
        {isLogged && <AppText bold>{t('medication.log.alreadyLogged')}</AppText>}
        {intake && (
          <DottedLine variant="body" weight={isLogged ? 'regular' : 'bold'}>
            {formatPastDose(intake, 'taken', now, preferences, t)}
          </DottedLine>
        )}
      </View>
    </View>
  );
};

/**
 * Shows only an icon, so the label is what a screen reader has to go by. The parent renders it for
 * stored entries only.
 */
const DeleteButton = ({ onPress }: { onPress: () => void }) => {
  const { t } = useTranslator();
  const { danger, dangerSoft } = usePalette();
  return (
    <Touchable
      label={t('medication.log.delete')}
      onPress={onPress}
      testID="dose-delete"
      style={(pressed) => ({
        alignItems: 'center',
        justifyContent: 'center',
        width: sizes.cta,
        height: sizes.cta,
        borderRadius: radii.md,
        backgroundColor: dangerSoft,
        opacity: pressed ? 0.8 : 1,
      })}
    >
      <Icon name="trash" size={22} color={danger} />
    </Touchable>
  );
};

const NOTICE = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 10,
  padding: 14,
  borderRadius: radii.md,
} as const;

// Rows bring their own space, and show a press from edge to edge.
const ROWS = { gap: 0, padding: 0, overflow: 'hidden' } as const;
