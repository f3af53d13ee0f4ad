/*
 * Confirms a saved dose, sums it up, and shows the count of taken doses beside the next one due.
 * The summary comes from the draft that was passed in, while the count, the next dose and the
 * question about replaced medications are worked out from the live logs and regimens, so they
 * follow later changes. A taken dose also leads on to noting how one feels. The only writes made
 * here switch other medications off, after the person has agreed.
 */
import { type RefObject, useState } from 'react';
import { type ScrollView, View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { ZizuArt } from '@/features/companion';
import { isShortPhone } from '@/features/onboarding';
import { OnlyWhileOpenNote, useIsOutOfReach } from '@/features/reminders';
import { SymptomIcon } from '@/features/symptoms/components';
import { useTranslator } from '@/i18n';
import { addDays, dayOf } from '@/platform/time';
import { AppText, Button, Card, Screen, STAYS, StatTile, useFontScale } from '@/ui';
import { doseTile, formatDoseInline, joinNameAndDose } from '../../format';
import {
  useDisplayName,
  useDoseLogs,
  useInterchangeable,
  useMedicationNow,
  useMedicationService,
  useRegimen,
  useRegimens,
} from '../../hooks';
import { placeLabel } from '../../injection-sites/places';
import type { DoseLogDraft, Medication } from '../../records';
import { currentDose, hasBegun } from '../../schedule';
import { ReplacesQuestion } from '../regimen/ReplacesQuestion';

/**
 * Editing, leaving and noting a feeling are left to the caller; this screen only reports the
 * press.
 */
type DoseLoggedProps = {
  medication: Medication;
  /** What was saved. */
  draft: DoseLogDraft;
  scrollRef: RefObject<ScrollView | null>;
  onDone: () => void;
  onEdit: () => void;
  onFeeling: () => void;
};

/** Says that the dose is stored, and what comes next. */
export const DoseLogged = ({
  medication,
  draft,
  scrollRef,
  onDone,
  onEdit,
  onFeeling,
}: DoseLoggedProps) => {
  const { t } = useTranslator();
  const logs = useDoseLogs(medication.id);
  const summary = useSummary(medication, draft);
  const next = useNextDose(medication);
  const service = useMedicationService();
  const replaceable = useReplaceable(medication, draft);
  // Needed because a no changes nothing in the data: replaceable would stay filled and the
  // question would remain.
  const [isAnswered, setAnswered] = useState(false);
  const isTaken = draft.status === 'taken';
  const tile: ViewStyle = {
    flexGrow: 1,
    // With large text each has a line of its own.
    flexBasis: 130 * useFontScale(),
  };
  // The card that confirms every entry covers the lower end of the screen for some seconds.
  const scale = isShortPhone() ? 0.5 : 1;
  // Counts taken entries only, so a skipped or missed dose leaves the number as it was.
  const count = logs.filter(({ status }) => status === 'taken').length;
  // The hook comes first in the expression. Behind medication.active it would be skipped in some
  // renders, which breaks React's rule that hooks run in the same order.
  const isReminded = useRegimen(medication.id)?.remindersEnabled && medication.active;
  // Shown with the first taken dose only, and just while reminders are on. Here too the hook
  // stands first, so that it runs on every render.
  const isNoteDue = useIsOutOfReach() && isReminded && isTaken && count === 1;

  return (
    <Screen testID="dose-logged" scrollRef={scrollRef}>
      <Card tone="soft" style={{ alignItems: 'center' }}>
        <ZizuArt pose={isTaken ? 'cheer' : 'note'} width={150 * scale} height={200 * scale} />
        <AppText variant="title" accessibilityRole="header" style={CENTRED}>
          {t(isTaken ? 'medication.logged.titleTaken' : 'medication.logged.title')}
        </AppText>
        <AppText style={CENTRED} testID="dose-logged-summary">
          {summary}
        </AppText>
      </Card>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
        <View style={tile}>
          <StatTile
            label={t('medication.logged.takenSoFar')}
            value={t('medication.logged.takenCount', { count })}
            testID="dose-logged-count"
          />
        </View>
        <View style={tile}>
          <StatTile {...next} testID="dose-logged-next" />
        </View>
      </View>
      <View style={{ gap: 12 }} {...STAYS}>
        <Button label={t('medication.logged.done')} onPress={onDone} testID="dose-logged-done" />
        {isNoteDue && <OnlyWhileOpenNote />}
      </View>
      {isTaken && (
        <Card>
          <AppText variant="heading" accessibilityRole="header">
            {t('medication.logged.symptomsTitle')}
          </AppText>
          <AppText tone="muted">{t('medication.logged.symptomsBody')}</AppText>
          <View aria-hidden style={{ flexDirection: 'row', justifyContent: 'space-between' }}>
            {SIDE_EFFECTS.map((name) => (
              <SymptomIcon key={name} name={name} size={40} />
            ))}
          </View>
          <Button
            kind="outline"
            icon="feeling"
            label={t('medication.logged.feelingTitle')}
            onPress={onFeeling}
            testID="dose-logged-feeling"
          />
        </Card>
      )}
      <Button
        kind="ghost"
        label={t('medication.logged.edit')}
        onPress={onEdit}
        testID="dose-logged-edit"
      />
      {replaceable.length > 0 && !isAnswered && (
        <ReplacesQuestion
          replaced={replaceable}
          onAnswer={(isReplaced) => {
            // A yes switches off each of the medications asked about; a no leaves them alone.
            // Either way the question goes.
            if (isReplaced) for (const { id } of replaceable) service.setActive(id, false);
            setAnswered(true);
          }}
        />
      )}
    </Screen>
  );
};

/**
 * Examples for the eye only: the row is hidden from screen readers, and none of the icons can be
 * pressed.
 */
const SIDE_EFFECTS = [
  'nausea',
  'vomiting',
  'dizziness',
  'headache',
  'fatigue',
  'injection_site_reaction',
] as const;

/**
 * Describes the draft in one line. A taken dose gives name with amount, then the site; any other
 * status gives name and status. Without a site the second part is an empty string, which the
 * filter drops so that no separator trails behind.
 */
const useSummary = (medication: Medication, draft: DoseLogDraft): string => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const name = useDisplayName()(medication);
  const { status, doseAmount, doseUnit, injectionSite } = draft;
  const dose = formatDoseInline(doseAmount, doseUnit, preferences, t);
  const statusText =
    status === 'skipped'
      ? t('medication.log.statuses.skipped', { form: medication.form })
      : t(`medication.log.statuses.${status}`);
  const parts =
    status === 'taken'
      ? [joinNameAndDose(name, dose, t), injectionSite ? placeLabel(t, injectionSite) : '']
      : [name, statusText];
  return parts.filter(Boolean).join(t('medication.metaSeparator'));
};

/**
 * The others that are still reminded of, when the first dose in weeks was taken of this one: mostly it has
 * come in their place. Not one that is only to begin.
 */
const useReplaceable = (medication: Medication, { takenAt }: DoseLogDraft): Medication[] => {
  // All hooks of this function run before its first return, since the early returns differ between
  // renders.
  const now = useMedicationNow();
  // The comparison is strict, so the day exactly 28 days back is already too old. On 29 March the
  // limit is 1 March, and an intake counts from 2 March on.
  const from = addDays(dayOf(now), -28);
  const isRecent = (at: string | null) => at !== null && dayOf(new Date(at)) > from;
  // Entries without a time of intake do not count. The entry just saved is expected among these,
  // which is why one recent entry is still allowed below.
  const recent = useDoseLogs(medication.id).filter((log) => isRecent(log.takenAt));
  const regimens = useRegimens().filter(({ remindersEnabled }) => remindersEnabled);
  const others = useInterchangeable(medication);
  const isReminded =
    medication.active && regimens.some(({ medicationId }) => medicationId === medication.id);
  // Without reminders of its own, nobody would be left to remind.
  if (medication.catalogId === null || !isReminded) return [];
  // A second recent intake means that this medication was already in use, so it has not just
  // replaced another.
  if (takenAt === null || !isRecent(takenAt) || recent.length > 1) return [];
  const at = new Date(takenAt);
  // Judged at the time of the intake and not at present: a regimen that began only after it was
  // not yet running and cannot have been replaced.
  const begun = regimens.filter((each) => hasBegun(each, at)).map((each) => each.medicationId);
  return others.filter(({ id, active }) => active && begun.includes(id));
};

/**
 * Without a regimen, or for a medication that is switched off, there is no next dose. The null
 * goes to doseTile, which supplies the texts for that case too.
 */
const useNextDose = (medication: Medication): { label: string; value: string } => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useMedicationNow();
  const regimen = useRegimen(medication.id);
  const logs = useDoseLogs(medication.id);
  const next = medication.active && regimen ? currentDose(regimen, logs, now) : null;
  return doseTile(next, now, preferences, t);
};

const CENTRED = { textAlign: 'center' } as const;
