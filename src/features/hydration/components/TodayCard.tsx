/*
 * Shows how today is going: a ring with a figure and a row of glasses, and beside them two small
 * cards for the total and the latest drink. Everything is worked out on render from today's
 * reading and the nutrition settings. A goal of null changes most of it: percentages give way to
 * plain counts, and the first small card becomes a way to set a goal.
 */
import type { ReactNode } from 'react';
import { type TextStyle, View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { ZizuArt } from '@/features/companion';
import { formatTime, useTranslator } from '@/i18n';
import {
  AmountLine,
  AppText,
  Card,
  FitLine,
  Icon,
  SHARE,
  Touchable,
  useFontScale,
  usePalette,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { dayGlasses, goalRing, goalShare } from '../amounts';
import { DrinkDot } from '../charts/drinks';
import { GlassTracker } from '../charts/GlassTracker';
import { DayRing, progressOf } from '../charts/rings';
import type { WaterToday } from '../hooks';
import type { NutritionSettings } from '../settings';
import { useWaterTexts } from './useWaterTexts';

type TodayProps = { water: WaterToday; settings: NutritionSettings };

export const TodayCard = ({ water: { totalMl }, settings }: TodayProps) => {
  const { waterGoalMl: goalMl, waterUnit } = settings;
  const { t, shape, amount, bareAmount, percent } = useWaterTexts(waterUnit);
  const { primary } = usePalette();
  // With text scaled beyond 1.25 the drop is left out, which leaves its room in the ring to the
  // figure and the caption.
  const isTextLarge = useFontScale() > 1.25;
  // Without a goal there is no fraction, and the ring gets null rather than 0, so that it can tell
  // "no goal" from "nothing drunk yet".
  const fraction = goalRing(totalMl, goalMl)?.fraction ?? null;
  const glasses = dayGlasses(totalMl, settings);
  const total = t('hydration.today.total', { amount: amount(totalMl) });
  // With a goal the ring is announced as progress, without one as a picture labelled with the
  // total. The texts inside the ring are split up for the eye, so the label has to carry the whole
  // meaning.
  const spoken =
    goalMl === null
      ? ({ role: 'img', 'aria-label': total } as const)
      : progressOf(
          goalShare(totalMl, goalMl),
          t('hydration.today.ringLabel', { amount: amount(totalMl), goal: amount(goalMl) }),
        );
  // The glasses are left out only when there is neither a goal nor a drink. With a goal they also
  // show at 0 mL, because the empty ones tell how much is still to come.
  return (
    <Card style={{ alignItems: 'center' }}>
      <View style={STAGE}>
        <View {...spoken} testID="water-ring">
          <DayRing fraction={fraction}>
            {!isTextLarge && <Icon name="droplet" size={24} color={primary} />}
            <Figure>
              {goalMl === null ? shape(glasses.full) : percent(goalShare(totalMl, goalMl))}
            </Figure>
            <AppText variant="caption" tone="muted" numberOfLines={2} style={CENTRED}>
              {shape(
                glasses.goal === null
                  ? t('hydration.today.glassUnit', { count: glasses.full })
                  : `${glasses.full} ${t('hydration.today.ofGlasses', { count: glasses.goal })}`,
              )}
            </AppText>
          </DayRing>
        </View>
        <ZizuArt pose="water" width={78} height={104} style={ZIZU} />
      </View>
      <View role="img" aria-label={total} style={{ width: '100%' }} testID="water-total">
        <AmountLine
          amount={bareAmount(totalMl)}
          unit={t(`hydration.unitName.${waterUnit}`)}
          weight="extrabold"
        />
      </View>
      {(goalMl !== null || totalMl > 0) && (
        <GlassTracker
          glasses={glasses}
          label={t('hydration.today.glasses', { amount: amount(totalMl) })}
        />
      )}
    </Card>
  );
};

export const TodayStats = ({ water: { totalMl, entries }, settings }: TodayProps) => {
  const { t, amount } = useWaterTexts(settings.waterUnit);
  const preferences = usePreferences();
  const { navigate } = useNavigation();
  const setGoal = () => navigate('SettingsSection', { section: 'nutrition' });
  // Entries come newest first, so the first one is the latest drink. On a day without drinks it is
  // undefined, and the card falls back to the "other" dot and its empty texts.
  const [last] = entries;
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
      <StatCard
        icon={<DrinkDot drink="water" size={28} />}
        title={t('hydration.stats.today')}
        value={amount(totalMl)}
        note={
          settings.waterGoalMl === null
            ? t('hydration.stats.noGoal')
            : t('hydration.today.goal', { goal: amount(settings.waterGoalMl) })
        }
        onPress={settings.waterGoalMl === null ? setGoal : undefined}
      />
      <StatCard
        icon={<DrinkDot drink={last?.drink ?? 'other'} size={28} />}
        title={t('hydration.stats.last')}
        value={last ? formatTime(new Date(last.loggedAt), preferences) : t('hydration.stats.none')}
        note={
          last
            ? t('hydration.stats.lastNote', {
                drink: t(`hydration.drinks.${last.drink}`),
                amount: amount(last.amountMl),
              })
            : t('hydration.stats.lastEmpty')
        }
      />
    </View>
  );
};

type StatCardProps = {
  icon: ReactNode;
  title: string;
  value: string;
  note: string;
  onPress?: () => void;
};

/**
 * Title, value and note are joined into one label, so a screen reader reads the card as a single
 * item. The card can be pressed only if onPress is given.
 */
const StatCard = ({ icon, title, value, note, onPress }: StatCardProps) => {
  const { t } = useTranslator();
  const { inkMuted } = usePalette();
  const label = [title, value, note].join(t('common.listSeparator'));
  // The basis grows with the font scale: 130 at normal size, 195 at 1.5. Two cards that share a
  // row at first therefore wrap below each other once the text needs the room.
  const style = [SHARE, { flexBasis: 130 * useFontScale() }];
  const card = (
    <Card style={{ flexGrow: 1, gap: 4, padding: 14 }}>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: 8 }}>
        {icon}
        <AppText variant="caption" bold style={{ flex: 1 }}>
          {title}
        </AppText>
        {onPress && <Icon name="chevronForward" size={18} color={inkMuted} />}
      </View>
      <AppText variant="heading">{value}</AppText>
      <AppText variant="caption" tone="muted" numberOfLines={2}>
        {note}
      </AppText>
    </Card>
  );
  // The same card is wrapped either way, so both kinds look alike apart from the chevron. The
  // fixed test id fits because only the card without a goal passes onPress.
  return onPress ? (
    <Touchable label={label} onPress={onPress} style={style} testID="water-set-goal">
      {card}
    </Touchable>
  ) : (
    <View role="img" aria-label={label} style={style}>
      {card}
    </View>
  );
};

const Figure = ({ children }: { children: string }) => (
  <FitLine>
    <AppText variant="hero" weight="extrabold">
      {children}
    </AppText>
  </FitLine>
);

const STAGE: ViewStyle = { alignItems: 'center', width: '100%', maxWidth: 330 };

/**
 * Placed against the stage and pushed 14 below and 12 beyond its edge, so it takes no room in the
 * layout. Using "end" instead of "right" mirrors it in right-to-left languages.
 */
const ZIZU: ViewStyle = { position: 'absolute', bottom: -14, end: -12 };

const CENTRED: TextStyle = { textAlign: 'center' };
