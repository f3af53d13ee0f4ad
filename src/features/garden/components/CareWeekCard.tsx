/*
 * Draws a table of the current week with one row for each kind of care and one cell for each day.
 * Most rows take their days from the garden, while the dose row asks the medication feature for
 * its own. `daysWith` hides that difference, so a row needs just a list of days for its check
 * marks and its spoken count. Large text moves the names above the cells, and the same choice
 * applies to the header line so that the letters stay over their columns.
 */
import { View } from 'react-native';
import { useDigits } from '@/app/services';
import { useThisWeek } from '@/features/gamification';
import { useDoseDays } from '@/features/medication';
import { shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Card,
  createStyles,
  Icon,
  radii,
  SmallButton,
  useFontScale,
  usePalette,
  VemuIcon,
  WeekdayLetter,
} from '@/ui';
import { useGardenDays } from '../hooks';
import type { GardenKind } from '../vocabulary';

/** Which kinds of care each day of this week had. */
export const CareWeekCard = ({ onOpenGarden }: { onOpenGarden: () => void }) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { inkInverse } = usePalette();
  const styles = useStyles();
  const { today, week } = useThisWeek();
  const days = useGardenDays().filter(({ localDate }) => week.includes(localDate));
  // The range runs from the first to the last day of `week`, so the week must be in order and must
  // not be empty.
  const doseDays = useDoseDays(week[0]!, week.at(-1)!);
  // Answers with the days of this week that have the given kind. Doses start from `week` and the
  // others from `days`, which is already cut down to the week, so no list reaches beyond the
  // cells.
  const daysWith = (kind: GardenKind) =>
    // A dose that was deleted still feeds the garden, but nobody may take it for a dose.
    kind === 'dose'
      ? week.filter((day) => doseDays.includes(day))
      : days.filter(({ kinds }) => kinds.has(kind)).map(({ localDate }) => localDate);
  // Large names stand above their dots.
  const isStacked = useFontScale() > 1.15;
  // All three styles follow `isStacked` together. Side by side, the name has a fixed width and the
  // cells fill the rest; stacked, the cells take the full width by themselves.
  const row = isStacked ? styles.stacked : styles.row;
  const name = [styles.name, !isStacked && styles.beside];
  const cells = [styles.cells, !isStacked && styles.fill];
  return (
    <Card testID="care-week">
      <View style={styles.head}>
        <AppText variant="heading" accessibilityRole="header">
          {t('progress.week.title')}
        </AppText>
        <SmallButton icon="sprout" label={t('home.garden.open')} onPress={onOpenGarden} />
      </View>
      <View style={styles.grid}>
        <View aria-hidden style={row}>
          <View style={name} />
          <View style={cells}>
            {week.map((day) => (
              <View key={day} style={styles.cell}>
                <WeekdayLetter day={day} isToday={day === today} />
              </View>
            ))}
          </View>
        </View>
        {ROWS.map(([kind, icon]) => {
          const label = t(`progress.week.kinds.${kind}`);
          const logged = daysWith(kind);
          // The dots have no text of their own, so the row is read out as one image with its name
          // and the number of days. With checks on three days, the count passed on is 3.
          const spoken = t('progress.week.row', { kind: label, count: logged.length });
          return (
            <View key={kind} role="img" aria-label={shapeDigits(spoken, digits)} style={row}>
              <View style={name}>
                <VemuIcon name={icon} size={26} />
                <AppText variant="caption" weight="semibold" style={styles.fill}>
                  {label}
                </AppText>
              </View>
              <View style={cells}>
                {week.map((day) => (
                  <View key={day} style={styles.cell}>
                    {logged.includes(day) ? (
                      <View style={[styles.dot, styles.logged]}>
                        <Icon name="check" size={13} strokeWidth={3} color={inkInverse} />
                      </View>
                    ) : (
                      <View style={[styles.dot, day === today && styles.today]} />
                    )}
                  </View>
                ))}
              </View>
            </View>
          );
        })}
      </View>
      <AppText variant="caption" tone="muted">
        {t('progress.week.note')}
      </AppText>
    </Card>
  );
};

/**
 * The first entry is the garden's kind and also the end of the translation key; the second is the
 * icon's name, which can differ, as with 'food' and 'meal'. `as const` keeps them as literal
 * types, so a kind outside the vocabulary fails to compile. The rows appear in this order.
 */
const ROWS = [
  ['water', 'water'],
  ['food', 'meal'],
  ['checkin', 'feeling'],
  ['sleep', 'sleep'],
  ['workout', 'activity'],
  ['dose', 'dose'],
  ['weight', 'weight'],
] as const;

/**
 * Letters and dots line up because the header and the rows share the name width of 104 and cells
 * of equal share. In 314 points, 210 remain for seven days, 30 each, which holds a dot of 22. The
 * border for today lies inside those 22, so an empty today is no larger than its neighbours.
 */
const useStyles = createStyles(({ primary, surfaceSunken }) => ({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
  },
  grid: { gap: 8 },
  row: { flexDirection: 'row', alignItems: 'center' },
  stacked: { gap: 4 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  beside: { width: 104 },
  fill: { flex: 1 },
  cells: { flexDirection: 'row' },
  cell: { flex: 1, alignItems: 'center' },
  dot: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 22,
    height: 22,
    borderRadius: radii.pill,
    backgroundColor: surfaceSunken,
  },
  logged: { backgroundColor: primary },
  today: { borderWidth: 2, borderColor: primary },
}));
