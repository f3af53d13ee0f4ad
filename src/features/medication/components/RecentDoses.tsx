/*
 * Shows the latest doses of a regimen as small squares with a word or two below, and links to the
 * full history. recentSlots picks the slots, and each one gets a label and, by way of its log
 * entry, an injection area. The longest of these texts decides how many squares fit side by side,
 * from which rows and columns follow. Each square is read out as a date, an area if known, and a
 * state.
 */
import type { Slot } from '@native/gelto-core-rn';
import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import {
  calendarDate,
  type DatePreferences,
  formatDayMonth,
  type Language,
  shapeDigits,
  type Translator,
  usesArabicScript,
  useTranslator,
} from '@/i18n';
import { AppText, Card, Icon, radii, Touchable, useAppSize, useFontScale, usePalette } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { doseStateLabel } from '../format';
import { useMedication } from '../hooks';
import type { DoseLogEntry, Medication, Regimen, Schedule } from '../records';
import { recentSlots, regimenWeek } from '../schedule';

type RecentDosesProps = {
  regimen: Regimen;
  /** Of this medication alone. */
  logs: readonly DoseLogEntry[];
  now: Date;
  /** Where it stands among several medications. */
  name?: string | undefined;
  /**
   * Also the stem of the link's own id, so two cards on one screen need different values to be
   * told apart.
   */
  testID?: string;
};

/** The last doses at a glance, and the way to all of them. */
export const RecentDoses = ({
  regimen,
  logs,
  now,
  name,
  testID = 'recent-doses',
}: RecentDosesProps) => {
  const { t } = useTranslator();
  const slots = recentSlots(regimen, logs, now);
  // Squares relies on this: without any slot its longest text would be minus infinity and its
  // column count zero divided by zero.
  if (slots.length === 0) return null;
  const { medicationId } = regimen;
  return (
    <Card testID={testID} style={{ gap: 12 }}>
      <View style={HEAD}>
        <AppText variant="heading" accessibilityRole="header" style={{ flexShrink: 1 }}>
          {t('medication.recent.title')}
        </AppText>
        <HistoryLink medicationId={medicationId} testID={`${testID}-open`} />
      </View>
      {name && <AppText tone="muted">{name}</AppText>}
      <Squares slots={slots} regimen={regimen} logs={logs} />
    </Card>
  );
};

const HistoryLink = ({ medicationId, testID }: { medicationId: string; testID: string }) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { primary } = usePalette();
  // The hint is hidden from sight and serves as the spoken description of the link. The id is
  // generated because several of these cards can stand on one screen.
  const hintId = useId();
  return (
    <Touchable
      label={t('medication.recent.all')}
      describedBy={hintId}
      onPress={() => navigation.navigate('MedicationHistory', { medicationId })}
      slop={8}
      testID={testID}
      style={(pressed) => [LINK, pressed && { opacity: 0.7 }]}
    >
      <AppText variant="label" tone="accent">
        {t('medication.recent.all')}
      </AppText>
      <Icon name="chevronForward" size={16} color={primary} />
      <AppText id={hintId} style={{ display: 'none' }}>
        {t('medication.recent.hint')}
      </AppText>
    </Touchable>
  );
};

type SquaresProps = Pick<RecentDosesProps, 'regimen' | 'logs'> & { slots: readonly Slot[] };

const Squares = ({ slots, regimen, logs }: SquaresProps) => {
  const { t, language } = useTranslator();
  const { width } = useAppSize();
  const scale = useFontScale();
  // Affects nothing but the wording of the states, so when the medication isn't found the squares
  // are still drawn, with the words for an injectable.
  const form = useMedication(regimen.medicationId)?.form ?? 'injectable';
  const preferences = usePreferences();
  // A slot carries the id of its log entry but not the site, so the sites are looked up by that
  // id. Slots without an entry, or with one that has no site, get no area.
  const sites = new Map(logs.map(({ id, injectionSite }) => [id, injectionSite]));
  const cells = slots.map((slot) => {
    const site = sites.get(slot.logId ?? '');
    return {
      slot,
      label: shapeDigits(slotLabel(slot, regimen, preferences, t), preferences.digits),
      area: site ? t(`medication.recent.areas.${areaOf(site)}`) : null,
    };
  });
  // As many in a row as the words under them leave room for, and rows of the same length.
  const longest = Math.max(
    ...cells.flatMap(({ label, area }) => [label.length, area?.length ?? 0]),
  );
  // Room for the longest text at the current type size, but never less than the square itself.
  // Seven signs at 7.5 and a scale of 1 make 52.5, or 54.5 with the gap.
  const cellWidth = Math.max(SQUARE_SIZE, longest * signWidth(language) * scale) + GAP;
  // The extra gap is added because a row has one gap fewer than it has cells. On a width of 390
  // this is 310 divided by 54.5, so 5 squares fit.
  const fitting = Math.floor((width - MARGINS + GAP) / cellWidth);
  // The lower bound of 1 guards the division on a screen too narrow for even one cell.
  const rows = Math.ceil(cells.length / Math.max(1, fitting));
  // Spreads the cells over the rows instead of filling the first ones: 8 cells with room for 5
  // become two rows of 4, not 5 and 3. With 7 cells the second row has 3 and one empty place,
  // which keeps its squares under those above.
  const columns = Math.ceil(cells.length / rows);
  return Array.from({ length: rows }, (_, row) => cells.slice(row * columns, (row + 1) * columns))
    .filter(({ length }) => length > 0)
    .map((row) => (
      <View key={row[0]?.slot.scheduledFor} style={{ flexDirection: 'row', gap: GAP }}>
        {row.map((cell) => (
          <SlotSquare key={cell.slot.scheduledFor} {...cell} form={form} />
        ))}
        {Array.from({ length: columns - row.length }, (_, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: empty places have nothing else
          <View key={place} style={{ flex: 1 }} />
        ))}
      </View>
    ));
};

/**
 * Cuts the name at its first underscore, so a site that begins with thigh and an underscore gives
 * thigh. A name without an underscore would lose its last letter, and the cast is not checked at
 * run time, so a new area has to be added here and to the translations.
 */
const areaOf = (site: NonNullable<DoseLogEntry['injectionSite']>) =>
  site.slice(0, site.indexOf('_')) as 'abdomen' | 'thigh' | 'arm';

type SlotSquareProps = Pick<Medication, 'form'> & {
  slot: Slot;
  label: string;
  area: string | null;
};

const SlotSquare = ({ slot, label, area, form }: SlotSquareProps) => {
  const { t } = useTranslator();
  // The spoken text names day and month in full, since the visible label may be no more than a
  // number.
  const day = formatDayMonth(new Date(slot.scheduledFor), usePreferences(), t);
  return (
    <View
      role="img"
      aria-label={t('medication.history.entry', {
        when: area ? [day, area].join(t('common.listSeparator')) : day,
        state: doseStateLabel(slot.state, form, t),
      })}
      testID={`recent-slot-${slot.state}`}
      style={CELL}
    >
      <Square state={slot.state} />
      <AppText variant="micro" numberOfLines={2}>
        {label}
      </AppText>
      {area && (
        <AppText variant="micro" weight="regular" tone="muted" numberOfLines={2}>
          {area}
        </AppText>
      )}
    </View>
  );
};

/**
 * Skipped and missed look the same and differ in the spoken label alone. Any state not named here
 * gets the empty outline.
 */
const Square = ({ state }: Pick<Slot, 'state'>) => {
  const { primary, inkInverse, surfaceSunken, inkMuted, lineStrong } = usePalette();
  if (state === 'taken') {
    return (
      <View style={[SQUARE, { backgroundColor: primary }]}>
        <Icon name="check" size={18} strokeWidth={2.6} color={inkInverse} />
      </View>
    );
  }
  if (state === 'skipped' || state === 'missed') {
    return (
      <View style={[SQUARE, { backgroundColor: surfaceSunken }]}>
        <View style={[DASH, { backgroundColor: inkMuted }]} />
      </View>
    );
  }
  return <View style={[SQUARE, { borderWidth: 1.5, borderColor: lineStrong }]} />;
};

/** Doses at least a week apart are told by their week, closer ones by their day. */
const slotLabel = (
  { scheduledFor }: Slot,
  regimen: Regimen,
  { calendar }: DatePreferences,
  t: Translator,
): string => {
  const date = new Date(scheduledFor);
  // Null either because the doses are not told by weeks or because regimenWeek has none for this
  // date. Both fall back to the day of the month in the user's calendar.
  const week = countsWeeks(regimen) ? regimenWeek(regimen, date) : null;
  return week === null
    ? String(calendarDate(date, calendar).day)
    : t('medication.recent.week', { week });
};

/**
 * True for every 7 days or more and for a weekly schedule on a single weekday. Every 6 days or two
 * weekdays can put two doses into one week, where a week number would not tell them apart.
 */
const countsWeeks = ({ recurrence }: Schedule): boolean =>
  recurrence.kind === 'every_n_days'
    ? recurrence.n >= 7
    : recurrence.kind === 'weekly' && recurrence.weekdays.length === 1;

/**
 * Used both in the row style and in the sum for how many cells fit, which must agree.
 */
const GAP = 2;

/** Of the screen and the card. */
const MARGINS = 2 * (20 + 21);

/** What a sign of the smallest type takes up, rather too much than too little. */
const signWidth = (language: Language) => (usesArabicScript(language) ? 7 : 7.5);

/**
 * The drawn size and also the least width a cell is counted with.
 */
const SQUARE_SIZE = 34;

const HEAD: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  justifyContent: 'space-between',
  columnGap: 12,
};

const LINK: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: 32 };

/**
 * Equal shares whatever the length of the text: without the zero minimum a long word could widen
 * its cell. The empty places of a short row have the same flex, so the columns line up.
 */
const CELL: ViewStyle = { flex: 1, minWidth: 0, alignItems: 'center', gap: 2 };

const SQUARE: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  width: SQUARE_SIZE,
  height: SQUARE_SIZE,
  marginBottom: 2,
  borderRadius: radii.xs,
};

const DASH: ViewStyle = { width: 12, height: 2.5, borderRadius: 2 };
