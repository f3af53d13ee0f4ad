/*
 * Logs a new weight or edits a stored one on a single screen, with the presence of an entry
 * deciding which. The picked kilograms and the note live in local state; the shape card reads the
 * same kilograms, so it follows the picker before anything is stored. Saving and deleting both go
 * through saveOnce with the body service, and what is passed along with each call decides where
 * the person lands. Only a new weight gets the scan button, the line about the latest weight and
 * the list of recent ones.
 */
import { useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useSaving } from '@/app/services';
import {
  AppText,
  Button,
  FormFooter,
  Icon,
  IconButton,
  RowBlock,
  RowGroup,
  radii,
  Screen,
  SettingsGroup,
  TextField,
  useAnswerInSight,
  usePalette,
} from '@/ui';
import { goBackOrHome, Later, useNavigation } from '@/ui/navigation';
import { ScalePicker } from '../components/pickers';
import { valueToSave, weightScale } from '../components/scales';
import { Caption, SPREAD, Title } from '../components/texts';
import { UnitChoice } from '../components/UnitChoice';
import { useBodyService, useBodySettings, useLatestWeight, useWeightEntries } from '../hooks';
import { NOTES_MAX, type WeightEntry } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { ZizuShapeCard } from './ZizuShapeCard';

type WeightFormProps = {
  /** As it was when the form opened; null for a new weight. */
  entry: WeightEntry | null;
  /**
   * Used for a new weight only; an edit or a deletion closes the form instead.
   */
  onLogged: () => void;
};

export const WeightForm = ({ entry, onLogged }: WeightFormProps) => {
  const { t, day } = useBodyTexts();
  const navigation = useNavigation();
  const service = useBodyService();
  const { heightCm, weightUnit } = useBodySettings();
  const latest = useLatestWeight();
  const scale = weightScale(weightUnit);
  // Chosen on the first render and then kept: the entry's weight, else the latest one, else the
  // scale's start. A later change of the latest weight, or of the unit, does not move it. For the
  // same reason the form must be mounted anew to show another entry.
  const [initialKg] = useState((entry ?? latest)?.weightKg ?? scale.start);
  const [kg, setKg] = useState(initialKg);
  const [note, setNote] = useState(entry?.notes ?? '');
  const { errors, saveOnce } = useSaving();
  // Saving stores it, be it the last weight or a mere start.
  const { scroller, answer } = useAnswerInSight(true);
  const close = () => goBackOrHome(navigation);

  // Takes the opening value beside the picked one, which is why initialKg is held apart from kg
  // and never updated.
  const weightKg = valueToSave(scale, kg, initialKg);
  // A note of nothing but spaces is stored as null, like one left empty, so an edit can also clear
  // a note.
  const notes = note.trim() || null;
  // An edit hands over the entry as it was when the form opened, next to the new values, and then
  // closes. A new weight passes no day or time; the pill above the picker says "now" for it.
  const save = () =>
    entry
      ? saveOnce(() => service.updateWeight(entry.id, { weightKg, notes }, entry), close)
      : saveOnce(() => service.logWeight(weightKg, notes), onLogged);

  // Under the finger wherever the form is scrolled to: a weight is logged in three taps.
  const footer = (
    <>
      {!entry && (
        <IconButton
          icon="camera"
          kind="plain"
          accessibilityLabel={t('bodyScan.title')}
          onPress={() => navigation.navigate('BodyScan')}
          testID="weight-open-scan"
        />
      )}
      <FormFooter errors={errors}>
        <Button label={t('body.log.save')} onPress={save} testID="weight-save" />
      </FormFooter>
    </>
  );

  // The title, the pill, the latest line and the last block switch on the entry, while the picker
  // and the note are shared. Without a height the shape card offers a way to the body settings;
  // the form stays usable, as the height plays no part in saving.
  return (
    <Screen testID="weight-log-screen" scrollRef={scroller} footer={footer}>
      <Title title={t(entry ? 'body.log.editTitle' : 'body.log.title')} />
      <View style={SPREAD}>
        <DayPill label={entry ? day(entry.localDate) : t('body.log.now')} />
        <UnitChoice setting="weightUnit" testID="weight-unit" />
      </View>
      <ZizuShapeCard
        kg={kg}
        heightCm={heightCm}
        onAddHeight={() => navigation.navigate('BodySettings')}
      />
      <View ref={answer}>
        <ScalePicker
          scale={scale}
          value={kg}
          onChange={setKg}
          label={(unit) => t('body.log.label', { unit })}
          size="large"
          testID="weight"
        />
      </View>
      {!entry && <LatestLine latest={latest} />}
      <TextField
        label={t('body.log.notes')}
        value={note}
        onChangeText={setNote}
        maxLength={NOTES_MAX}
        testID="weight-notes"
      />
      {entry ? (
        <Button
          kind="destructive"
          icon="trash"
          label={t('body.log.delete')}
          onPress={() => saveOnce(() => service.deleteWeight(entry.id), close)}
          testID="weight-delete"
        />
      ) : (
        <Later>
          <RecentWeights />
        </Later>
      )}
    </Screen>
  );
};

/**
 * The day is shown, not chosen: the pill has no press handler. The label may shrink, so a long
 * date wraps inside the pill rather than pushing past it.
 */
const DayPill = ({ label }: { label: string }) => {
  const { ink, line, surface } = usePalette();
  return (
    <View style={[PILL, { borderColor: line, backgroundColor: surface }]}>
      <Icon name="calendar" size={18} color={ink} />
      <AppText variant="caption" bold style={{ flexShrink: 1 }}>
        {label}
      </AppText>
    </View>
  );
};

/**
 * Without an earlier weight it says that this is the first and adds a hint on picking, since the
 * picker then stands at the scale's start and not at a weight of the person's own.
 */
const LatestLine = ({ latest }: { latest: WeightEntry | null }) => {
  const { t, weight } = useBodyTexts();
  return (
    <View style={{ alignItems: 'center' }}>
      <AppText variant="label" tone="muted" testID="weight-latest">
        {latest ? t('body.latest.value', { weight: weight(latest.weightKg) }) : t('body.log.first')}
      </AppText>
      {!latest && <Caption style={{ textAlign: 'center' }}>{t('body.log.pickHint')}</Caption>}
    </View>
  );
};

/**
 * Takes the first three entries, which are the newest because the store lists newest first. An
 * empty list gets one row of explanation in the same group, so the section does not vanish.
 */
const RecentWeights = () => {
  const { t, day, weight } = useBodyTexts();
  const recent = useWeightEntries().slice(0, 3);
  return (
    <SettingsGroup label={t('body.log.recent')}>
      <RowGroup>
        {recent.map(({ id, localDate, weightKg }) => (
          <RowBlock key={id} testID={`weight-recent-${id}`}>
            <AppText variant="callout">
              {t('body.list.row', { date: day(localDate), weight: weight(weightKg) })}
            </AppText>
          </RowBlock>
        ))}
        {recent.length === 0 && (
          <RowBlock style={{ gap: 0 }}>
            <AppText bold>{t('body.latest.empty')}</AppText>
            <Caption>{t('body.log.emptyHint')}</Caption>
          </RowBlock>
        )}
      </RowGroup>
    </SettingsGroup>
  );
};

const PILL: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 8,
  maxWidth: '100%',
  minHeight: 44,
  paddingHorizontal: 14,
  borderWidth: 1,
  borderRadius: radii.pill,
};
