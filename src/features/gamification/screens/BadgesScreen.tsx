/*
 * Shows the current streak, the earned badges with their dates and the badges still to come.
 * Opening the screen asks for a catalogue refresh, while the lists come from `useBadgeList`, so
 * the screen draws what is already known without waiting for the answer. The empty message stands
 * in only when both lists are empty; with badges to come but none earned, `Earned` shows its own
 * short card. Heavier parts sit inside `Later`, which leaves the streak and the top rows for the
 * first picture.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { useDigits, usePreferences } from '@/app/services';
import { formatLongDate, keepNumbers, shapeDigits, useLanguage, useTranslator } from '@/i18n';
import { dateOfKey } from '@/platform/time';
import {
  AppText,
  Card,
  Chip,
  createStyles,
  Icon,
  RowBlock,
  RowGroup,
  radii,
  Screen,
  ScreenHeader,
  Section,
  SettingsGroup,
  useFontScale,
  usePalette,
} from '@/ui';
import { Later } from '@/ui/navigation';
import type { BadgeRecord } from '../catalog';
import { BadgeArt } from '../components/BadgeArt';
import { BadgeRow } from '../components/BadgeRow';
import { badgeName, criterionText, spoken } from '../format';
import { useBadgeList, useGamification, useStreakSummary } from '../hooks';
import { type EarnedBadge, streakChip } from '../rules';

export const BadgesScreen = () => {
  const { t } = useTranslator();
  const { refreshCatalog } = useGamification();
  const { earned, comingUp } = useBadgeList();
  // `void` drops the promise, because React takes whatever an effect returns for its cleanup
  // function.
  useEffect(() => void refreshCatalog(), [refreshCatalog]);
  return (
    <Screen testID="badges-screen">
      <ScreenHeader title={t('gamification.badges.title')} />
      <StreakCard />
      {earned.length + comingUp.length === 0 ? (
        <Section title={t('gamification.badges.emptyTitle')}>
          <AppText tone="muted">{t('gamification.badges.emptyBody')}</AppText>
        </Section>
      ) : (
        <Earned earned={earned} />
      )}
      <Later>{comingUp.length > 0 && <ComingUp badges={comingUp} />}</Later>
    </Screen>
  );
};

/**
 * Draws nothing unless there is both a summary and a chip for it. `streakChip` gets the summary
 * before the null check, so it has to accept null. The chip's kind picks the main line: 'start'
 * shows an invitation without a number, while any other kind shows the days, and 'resting' adds a
 * small label.
 */
const StreakCard = () => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { accentStrong } = usePalette();
  const styles = useStyles();
  const summary = useStreakSummary();
  const chip = streakChip(summary);
  if (!summary || !chip) return null;
  // Pairs of text key and count, and a pair with 0 is left out. With no saved rest days and a
  // longest streak of 12, only the second line appears.
  const lines = [
    ['gamification.streak.restDays', chip.restDaysSaved],
    ['gamification.badges.longest', summary.longest],
  ] as const;
  return (
    <Card testID="streak-card" style={styles.streak}>
      <View style={styles.flame}>
        <Icon name="flame" size={28} color={accentStrong} />
      </View>
      <View style={styles.streakTexts}>
        {chip.kind === 'start' ? (
          <AppText bold>{t('gamification.streak.start')}</AppText>
        ) : (
          <View style={styles.count}>
            <AppText variant="display">{shapeDigits(String(chip.days), digits)}</AppText>
            <AppText tone="muted">{t('gamification.badges.streakLabel', { n: chip.days })}</AppText>
          </View>
        )}
        {chip.kind === 'resting' && <Chip tone="soft" label={t('gamification.streak.resting')} />}
        {lines.map(
          ([text, n]) =>
            n > 0 && (
              <AppText key={text} variant="caption" tone="muted">
                {t(text, { n })}
              </AppText>
            ),
        )}
      </View>
    </Card>
  );
};

/** So many rows fill a tall phone; the others come after the first picture. */
const FIRST_ROWS = 7;

/**
 * The group label counts all earned badges, including the rows that are still held back by
 * `Later`.
 */
const Earned = ({ earned }: { earned: readonly EarnedBadge[] }) => {
  const { t } = useTranslator();
  const { calendar, digits } = usePreferences();
  const rowOf = ({ definition, awardedOn }: EarnedBadge) => {
    // An award without a date passes its empty value on, and the row then gets null for its note
    // instead of a sentence with a gap.
    const date = awardedOn && formatLongDate(dateOfKey(awardedOn), calendar, digits, t);
    return (
      <RowBlock key={definition.id}>
        <BadgeRow
          badge={definition}
          note={date ? keepNumbers(t('gamification.badges.earnedOn', { date })) : null}
        />
      </RowBlock>
    );
  };
  // With 10 earned badges, the first 7 rows are drawn at once and the other 3 through `Later`. The
  // two slices meet at the same index, so no badge is lost or shown twice; with 7 or fewer the
  // second slice is empty.
  return (
    <SettingsGroup label={t('gamification.badges.earned', { n: earned.length })}>
      {earned.length === 0 ? (
        <Card tone="soft">
          <AppText>{t('gamification.badges.noneEarned')}</AppText>
        </Card>
      ) : (
        <RowGroup>
          {earned.slice(0, FIRST_ROWS).map(rowOf)}
          <Later>{earned.slice(FIRST_ROWS).map(rowOf)}</Later>
        </RowGroup>
      )}
    </SettingsGroup>
  );
};

/**
 * Each tile is one image to a screen reader, with name and rule in a single label, instead of a
 * picture and two loose texts.
 */
const ComingUp = ({ badges }: { badges: readonly BadgeRecord[] }) => {
  const { t } = useTranslator();
  const language = useLanguage();
  const styles = useStyles();
  // A third of a phone would break the words of large text.
  const isWide = useFontScale() > 1.2;
  // The answer sets tile width and art size together: two tiles in a row with art of 84, or three
  // with art of 52.
  return (
    <SettingsGroup label={t('gamification.badges.comingUp')}>
      <View style={styles.grid}>
        {badges.map((badge) => {
          const name = badgeName(badge, language);
          const rule = criterionText(badge.criterion, t);
          return (
            <View
              key={badge.id}
              role="img"
              aria-label={spoken(name, rule)}
              testID={`coming-${badge.id}`}
              style={[styles.tile, { width: isWide ? '50%' : '33.333%' }]}
            >
              <View style={styles.square}>
                <BadgeArt art={badge.art} earned={false} size={isWide ? 84 : 52} />
              </View>
              <AppText variant="caption" bold style={styles.centred}>
                {name}
              </AppText>
              <AppText variant="micro" tone="muted" weight="regular" style={styles.centred}>
                {rule}
              </AppText>
            </View>
          );
        })}
      </View>
    </SettingsGroup>
  );
};

/**
 * The grid's margin of -5 cancels the outer padding of 5 in its tiles, so the squares line up with
 * the edges of the group. The space between columns has to come from that padding: three tiles
 * already take 99.999% of the width, and a column gap would push the third onto the next line.
 */
const useStyles = createStyles(({ accentSoft, line, surface }) => ({
  streak: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  flame: { padding: 14, borderRadius: radii.pill, backgroundColor: accentSoft },
  streakTexts: { flex: 1, gap: 2 },
  count: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 18, marginHorizontal: -5 },
  tile: { gap: 2, paddingHorizontal: 5 },
  square: {
    alignItems: 'center',
    justifyContent: 'center',
    aspectRatio: 1,
    marginBottom: 4,
    borderWidth: 1,
    borderColor: line,
    borderRadius: radii.lg,
    backgroundColor: surface,
  },
  centred: { textAlign: 'center', paddingHorizontal: 3 },
}));
