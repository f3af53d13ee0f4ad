import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Chip,
  edgeLine,
  Icon,
  MIN_TOUCH,
  Touchable,
  useFontScale,
  usePalette,
} from '@/ui';
import { needsOffAttribution } from '../foods/portions';
import type { FoodLogItem, Nutrients, Source } from '../records';
import { Figure } from './Figure';
import { layout } from './layout';
import { NutrientBadge } from './NutrientBadge';
import { NUTRIENT_ORDER } from './ranges';
import { useFoodText } from './useFoodText';

type EatenSummaryProps = {
  title: string;
  totals: Nutrients;
  hasEstimate: boolean;
  action?: ReactNode;
};

export const EatenSummary = ({ title, totals, hasEstimate, action }: EatenSummaryProps) => {
  const { t, nutrient, nutrientName } = useFoodText();
  return (
    <View style={{ gap: 6 }}>
      <View style={layout.row}>
        <AppText variant="heading" accessibilityRole="header" style={layout.grow}>
          {title}
        </AppText>
        {action}
      </View>
      {NUTRIENT_ORDER.map((key) => (
        <Figure
          key={key}
          label={nutrientName(key)}
          value={nutrient(key, totals[key])}
          style={[layout.wideRow, { minHeight: 44 }]}
        >
          <NutrientBadge nutrient={key} />
          <AppText style={layout.grow}>{nutrientName(key)}</AppText>
          <AppText bold>{nutrient(key, totals[key])}</AppText>
        </Figure>
      ))}
      {hasEstimate && <Caption>{t('nutrition.diary.includesEstimates')}</Caption>}
    </View>
  );
};

type ItemLineProps = { item: FoodLogItem; onPress?: () => void; divider?: boolean };

export const ItemLine = ({ item, onPress, divider = true }: ItemLineProps) => {
  const text = useFoodText();
  const { inkMuted, line, surfaceSunken } = usePalette();
  const look = [
    layout.row,
    { minHeight: MIN_TOUCH, paddingVertical: 8 },
    divider && edgeLine('top', line),
  ];
  // Beside the energy, large text would leave the name a column of single words.
  const isStacked = useFontScale() > 1.2;
  const energy = <AppText bold>{text.energy(item.perPortion.energyKcal)}</AppText>;
  const content = (
    <>
      <View style={[layout.grow, { alignItems: 'flex-start' }]}>
        <AppText weight="semibold" style={{ maxWidth: '100%' }}>
          {item.name}
        </AppText>
        <Caption>{text.amount(item)}</Caption>
        {isStacked && energy}
        {item.estimate && <EstimateChip />}
      </View>
      {!isStacked && energy}
      {onPress && <Icon name="chevronForward" size={18} color={inkMuted} />}
    </>
  );
  return onPress ? (
    <Touchable
      label={text.item(item)}
      onPress={onPress}
      style={(pressed) => [look, pressed && { backgroundColor: surfaceSunken }]}
    >
      {content}
    </Touchable>
  ) : (
    <View role="img" aria-label={text.item(item)} style={look}>
      {content}
    </View>
  );
};

export const EstimateChip = () => (
  <Chip tone="soft" label={useTranslator().t('nutrition.estimate')} />
);

/** The credit that the licence of Open Food Facts asks for, when one of `sources` is theirs. */
export const OffAttribution = ({ sources }: { sources: readonly (Source | null)[] }) => {
  const { t } = useTranslator();
  return needsOffAttribution(sources) && <Caption>{t('nutrition.attribution.off')}</Caption>;
};

/** For a live area, and for screen readers alone: everybody else sees the list change. */
export const FoundCount = ({ count }: { count: number }) => {
  const { t } = useFoodText();
  return (
    <AppText style={{ position: 'absolute', width: 1, height: 1, overflow: 'hidden', opacity: 0 }}>
      {t('nutrition.search.found', { count })}
    </AppText>
  );
};

export const Caption = ({ children }: { children: string }) => (
  <AppText variant="caption" tone="muted">
    {children}
  </AppText>
);

export const Heading = ({ children }: { children: string }) => (
  <AppText variant="heading" accessibilityRole="header">
    {children}
  </AppText>
);
