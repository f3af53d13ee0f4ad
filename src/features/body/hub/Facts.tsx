/*
 * Shows two figures on the hub, the doses taken so far and the recent daily protein, each read
 * from the service of another feature. The readers below turn the stored rows into a count or an
 * average, and `Facts` puts them into words. Both tiles share one component, which draws the
 * figure and also describes it as a single image.
 */
import { View } from 'react-native';
import { useReading, useServices, useSteadyNow } from '@/app/services';
import type { Database } from '@/data/database';
import { readTakenDoses } from '@/features/medication';
import { readDailyProtein } from '@/features/nutrition';
import { type DayKey, dayOf } from '@/platform/time';
import { AppText, Card, useFontScale, VemuIcon, type VemuIconName } from '@/ui';
import { Caption } from '../components/texts';
import { averageOf, lastLocalDates } from '../trajectory/overlay';
import { useBodyTexts } from '../useBodyTexts';

/**
 * Used for the span that is read and for the number named in the empty note, so the two cannot
 * drift apart.
 */
export const PROTEIN_DAYS = 7;

export const Facts = () => {
  const { t, decimal } = useBodyTexts();
  const { medication, nutrition } = useServices();
  const now = useSteadyNow(medication);
  const dosesTaken = useReading(medication, countTakenDoses, now.getTime());
  // `averageG` is null when there is nothing to average, and the tile then shows words in place of
  // a figure. A real average of 0 is still shown as grams, hence the comparison with null and not
  // a test for truth.
  const { averageG, days } = useReading(nutrition, readRecentProtein, dayOf(now));
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
      <Fact
        icon="dose"
        label={t('body.facts.doses')}
        value={decimal(dosesTaken)}
        note={t('body.facts.dosesNote')}
        testID="body-fact-doses"
      />
      <Fact
        icon="protein"
        label={t('body.facts.protein')}
        {...(averageG === null
          ? {
              value: t('body.facts.none'),
              note: t('body.facts.proteinEmpty', { count: PROTEIN_DAYS }),
            }
          : {
              value: t('body.facts.grams', { grams: Math.round(averageG) }),
              note: t('body.facts.proteinNote', { count: days }),
            })}
        testID="body-fact-protein"
      />
    </View>
  );
};

/**
 * Counts from the start of 1970 up to one millisecond past now, so a dose stamped with this very
 * instant lies before the end of the span.
 */
const countTakenDoses = (db: Database, now: number): number =>
  readTakenDoses(db, new Date(0).toISOString(), new Date(now + 1).toISOString()).length;

/** Of the days on which food was logged. */
const readRecentProtein = (db: Database, today: DayKey) => {
  // Days without logged food give no row. With food on three of the seven days, the average is
  // taken over three values and the note says 3.
  const days = readDailyProtein(db, lastLocalDates(today, PROTEIN_DAYS));
  return { averageG: averageOf(days.map(({ proteinG }) => proteinG)), days: days.length };
};

type FactProps = { icon: VemuIconName } & Record<'label' | 'value' | 'note' | 'testID', string>;

/**
 * The role and the joined label make label, value and note one announcement. The basis grows with
 * the font scale: 140 at a scale of 1, 210 at 1.5, so with large text the two tiles wrap onto
 * separate rows sooner.
 */
const Fact = ({ icon, label, value, note, testID }: FactProps) => (
  <View
    role="img"
    aria-label={[label, value, note].join(useBodyTexts().t('common.listSeparator'))}
    testID={testID}
    style={{ flexGrow: 1, flexBasis: 140 * useFontScale() }}
  >
    <Card style={{ flexGrow: 1, gap: 2, padding: 16 }}>
      <VemuIcon name={icon} size={44} />
      <Caption>{label}</Caption>
      <AppText variant="title">{value}</AppText>
      <Caption variant="micro" weight="regular">
        {note}
      </Caption>
    </Card>
  </View>
);
