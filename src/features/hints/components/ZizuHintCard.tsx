/*
 * Draws the card with today's hint, its heading, a note, an offer to personalise it and the ways
 * to other screens. The text comes from `useTodayHint`, and the translated prewritten one steps in
 * when there is none. `useHintConsent` decides whether the button to the consent screen shows.
 * `ZizuHeading` is exported and takes its title and chip as props, so it is not tied to this card.
 */
import { View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { ZIZU_HEAD } from '@/features/companion';
import { shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  Chip,
  Icon,
  Picture,
  radii,
  Touchable,
  useFontScale,
  usePalette,
  useScreenFocused,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useHintConsent, useTodayHint } from '../hooks';

export const ZizuHintCard = () => {
  const { t } = useTranslator();
  const { inkMuted } = usePalette();
  const navigation = useNavigation();
  const hint = useTodayHint(useScreenFocused());
  const { isOffered, isAllowed } = useHintConsent();
  // `useDigits` is called inside this JSX, so an early return above it, or a condition around that
  // text, would change the order of the hooks between renders.
  return (
    <Card testID="hint-card">
      <ZizuHeading title={t('hints.card.title')} isAi={hint.source === 'ai'} chipID="hint-ai" />
      <AppText testID="hint-text">
        {shapeDigits(hint.text ?? t(hint.prewritten), useDigits())}
      </AppText>
      <View style={[ROW, { gap: 6 }]}>
        <Icon name="info" size={16} color={inkMuted} />
        <AppText variant="caption" tone="muted" style={{ flex: 1 }}>
          {t('hints.card.note')}
        </AppText>
      </View>
      {isOffered && !isAllowed && (
        <Button
          kind="ghost"
          size="small"
          label={t('hints.card.personal')}
          onPress={() => navigation.navigate('HintConsent')}
          testID="hint-personal"
        />
      )}
      <MorePills />
    </Card>
  );
};

type ZizuHeadingProps = { title: string; isAi: boolean; chipID: string };

/** Heads a card on which Zizu speaks, and says whether a model wrote it. */
export const ZizuHeading = ({ title, isAi, chipID }: ZizuHeadingProps) => {
  const { t } = useTranslator();
  // The title takes the width left over, so a long one wraps instead of pushing the chip out.
  return (
    <View style={[ROW, { gap: 10 }]}>
      <Picture source={ZIZU_HEAD} width={40} />
      <AppText variant="heading" accessibilityRole="header" style={{ flex: 1 }}>
        {title}
      </AppText>
      {isAi && (
        <View>
          <Chip tone="neutral" label={t('hints.card.ai')} testID={chipID} />
        </View>
      )}
    </View>
  );
};

/**
 * `word` is the React key, the end of the test ID and the last part of the label's translation
 * key, so a renamed one needs its text renamed with it. `as const` keeps the literal types for `t`
 * and `navigate`.
 */
const MORE = [
  { word: 'charts', icon: 'trend', to: 'GoalTrajectory' },
  { word: 'meals', icon: 'food', to: 'MealSuggestions' },
  { word: 'workout', icon: 'heartPulse', to: 'WorkoutSuggestion' },
] as const;

const MorePills = () => {
  const { t } = useTranslator();
  const { primaryInk, primarySoft } = usePalette();
  const navigation = useNavigation();
  // Above a scale of 1.2 the links become full-width rows, one below the other; at exactly 1.2
  // they still stand side by side.
  const isLargeText = useFontScale() > 1.2;
  return (
    <View
      role="toolbar"
      aria-label={t('hints.card.more')}
      style={{ flexDirection: isLargeText ? 'column' : 'row', gap: 8 }}
    >
      {MORE.map(({ word, icon, to }) => (
        <Touchable
          key={word}
          label={t(`hints.card.${word}`)}
          onPress={() => navigation.navigate(to)}
          testID={`hint-more-${word}`}
          style={(pressed) => [
            isLargeText ? PILL : TILE,
            { backgroundColor: primarySoft, opacity: pressed ? 0.8 : 1 },
          ]}
        >
          <Icon name={icon} size={18} color={primaryInk} />
          <AppText
            variant="caption"
            bold
            style={{
              color: primaryInk,
              flexShrink: 1,
              ...(!isLargeText && { textAlign: 'center' }),
            }}
          >
            {t(`hints.card.${word}`)}
          </AppText>
        </Touchable>
      ))}
    </View>
  );
};

const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center' };

/** Side by side, since no two of the labels fit on one line. */
const TILE: ViewStyle = {
  flex: 1,
  alignItems: 'center',
  gap: 4,
  paddingHorizontal: 4,
  paddingVertical: 10,
  borderRadius: radii.md,
};

/**
 * `ROW` must be declared above this, because it is spread as the module loads; the components read
 * it only when they render.
 */
const PILL: ViewStyle = {
  ...ROW,
  gap: 8,
  minHeight: 48,
  paddingHorizontal: 16,
  paddingVertical: 4,
  borderRadius: radii.pill,
};
