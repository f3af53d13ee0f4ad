/*
 * Sums up a day in one card: energy, a dotted column for each macro, a dial of meals logged,
 * fibre, and a row of buttons for ways of logging. Everything shown comes in as props, and the
 * card decides only how it fits. It works out the width left for each macro from the app's width
 * and, where that is too little for the language and text size, moves the dial below the figures.
 * The same decision sets the scale of the columns and the size of the dial.
 */
import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { AppText, edgeLine, hairline, Icon, Touchable, useAppSize, useFontScale } from '@/ui';
import { DepthCard, DotColumn, TickDial, useDepthPalette } from '../../charts/depth';
import { DOT_COLUMN } from '../../charts/depth-drawings';
import { MACROS, type Macro } from '../../charts/geometry';
import { Figure } from '../../components/Figure';
import { DROP, EGG, type Glyph, GRAIN, LEAF } from '../../components/glyphs';
import { layout } from '../../components/layout';
import { useFoodText } from '../../components/useFoodText';
import { MEALS, type Nutrients } from '../../records';

/**
 * The button shows only its icon, so the label is what a screen reader has to go by. The key also
 * serves as the test ID and must be unique in the list.
 */
export type Way = { key: string; icon: Glyph; label: string; onPress: () => void };

/**
 * The row under the figures appears when there is an estimate or an action. With an action alone
 * its text is empty but still takes up the space, which keeps the action at the end of the row.
 */
type TodayCardProps = {
  title: string;
  totals: Nutrients;
  mealsLogged: number;
  hasEstimate: boolean;
  action?: ReactNode;
  ways: readonly Way[];
};

export const TodayCard = ({
  title,
  totals,
  mealsLogged,
  hasEstimate,
  action,
  ways,
}: TodayCardProps) => {
  const { t, language, energy, shape } = useFoodText();
  const { macro, inkOf } = useDepthPalette();
  const fontScale = useFontScale();
  // At a width of 390 this is (390 - 200) / 3, about 63. English needs 52 and stays side by side
  // at normal text size, but at a font scale of 1.3 it needs 67.6 and stacks.
  const columnWidth = (useAppSize().width - AROUND_COLUMNS) / MACROS.length;
  // Where the figures would not fit beside the dial, the dial goes below them.
  const isStacked = columnWidth < NARROWEST_COLUMN[language] * fontScale;
  // Columns shrink to fit beside the dial and are not enlarged past their drawn size. Once stacked
  // they have the card's width to share and go back to full size.
  const scale = isStacked ? 1 : Math.min(1, columnWidth / DOT_COLUMN.width);
  return (
    <DepthCard testID="diary-totals" style={{ padding: 0, gap: 0, overflow: 'hidden' }}>
      <View style={[BODY, isStacked ? { gap: 16 } : { flexDirection: 'row' }]}>
        <View style={[{ gap: 14, justifyContent: 'space-between' }, !isStacked && layout.grow]}>
          <View style={HEAD}>
            <AppText
              variant="callout"
              bold
              tone="muted"
              accessibilityRole="header"
              style={layout.shrink}
            >
              {title}
            </AppText>
            <AppText variant="callout" bold testID="diary-energy">
              {energy(totals.energyKcal)}
            </AppText>
          </View>
          <View style={[FIGURES, isStacked && WRAPPED]}>
            {MACROS.map((key) => (
              <Nutrient key={key} nutrient={key} grams={totals[key]}>
                <DotColumn grams={totals[key]} glow={macro[key]} scale={scale} />
              </Nutrient>
            ))}
          </View>
        </View>
        <View style={[layout.centre, isStacked && { flexDirection: 'row', gap: 24 }]}>
          <TickDial
            size={Math.round(DIAL_SIZE * (isStacked ? Math.max(1, fontScale * 0.85) : 1))}
            lit={mealsLogged}
            of={MEALS.length}
          >
            <AppText variant="heading">{shape(mealsLogged)}</AppText>
            <AppText variant="micro" style={{ color: inkOf.proteinG, marginTop: -4 }}>
              {t('nutrition.diary.mealsLogged', { count: mealsLogged })}
            </AppText>
          </TickDial>
          <Nutrient nutrient="fiberG" grams={totals.fiberG} />
        </View>
      </View>
      {(hasEstimate || action) && (
        <View style={[layout.row, { paddingHorizontal: 20, paddingBottom: 10 }]}>
          <AppText variant="caption" tone="muted" style={layout.grow}>
            {hasEstimate ? t('nutrition.diary.includesEstimates') : ''}
          </AppText>
          {action}
        </View>
      )}
      <Ways ways={ways} />
    </DepthCard>
  );
};

type NutrientProps = { nutrient: Macro | 'fiberG'; grams: number; children?: ReactNode };

/**
 * The macros pass a dotted column as children, while fibre passes none and shows just its icon,
 * grams and name.
 */
const Nutrient = ({ nutrient, grams, children }: NutrientProps) => {
  const text = useFoodText();
  const color = useDepthPalette().inkOf[nutrient];
  // The same two texts go to the Figure and to the visible lines, so what is read out matches what
  // is seen.
  const [label, value] = [text.nutrientName(nutrient), text.grams(grams)];
  return (
    <Figure label={label} value={value} style={{ alignItems: 'center' }}>
      {children}
      <View style={[layout.row, { gap: 2 }]}>
        <Icon {...GLYPHS[nutrient]} size={16} strokeWidth={2} color={color} />
        <AppText variant="caption" bold style={{ color }}>
          {value}
        </AppText>
      </View>
      <AppText variant="tab" tone="muted">
        {label}
      </AppText>
    </Figure>
  );
};

/**
 * Buttons share the width equally. The dividing line is on the start side of all but the first, so
 * it falls between buttons in right-to-left layouts too.
 */
const Ways = ({ ways }: Pick<TodayCardProps, 'ways'>) => {
  const { ink, line, waysGround } = useDepthPalette();
  return (
    <View style={[{ flexDirection: 'row', backgroundColor: waysGround }, edgeLine('top', line)]}>
      {ways.map(({ key, icon, label, onPress }, at) => (
        <Touchable
          key={key}
          label={label}
          onPress={onPress}
          focusInside
          testID={key}
          style={(pressed) => [
            layout.centre,
            { flex: 1, height: 56, opacity: pressed ? 0.6 : 1 },
            at > 0 && { borderStartWidth: hairline(), borderStartColor: line },
          ]}
        >
          <Icon {...icon} size={24} color={ink} />
        </Touchable>
      ))}
    </View>
  );
};

/**
 * Needs an entry for each macro and for fibre, since the glyph is looked up by the nutrient's key.
 */
const GLYPHS = { proteinG: EGG, carbsG: GRAIN, fatG: DROP, fiberG: LEAF };

/**
 * Also part of the width kept free around the columns, so a larger dial makes the card stack
 * sooner. Beside the figures the dial keeps this size. Stacked, it grows at 0.85 of the font scale
 * and not below 100, so a scale of 2 gives 170.
 */
const DIAL_SIZE = 100;
/** The screen's margins, the card's padding, the dial and the gaps. */
const AROUND_COLUMNS = 40 + 40 + DIAL_SIZE + 8 + 12;
/** What the longest name or figure of each language needs. */
const NARROWEST_COLUMN = { en: 52, fa: 60, ar: 60, tr: 60 };

/**
 * The side padding of 20 and the gap of 8 are counted in AROUND_COLUMNS, so a change here needs
 * the same change there.
 */
const BODY: ViewStyle = { padding: 20, paddingBottom: 16, gap: 8 };

/**
 * Spreads the columns to the edges, with no gap of its own, so that scaled columns can use the
 * full width worked out for them.
 */
const FIGURES: ViewStyle = { flexDirection: 'row', justifyContent: 'space-between' };

/** With the largest text, three figures are wider than a small phone. */
const WRAPPED: ViewStyle = { flexWrap: 'wrap', columnGap: 8, rowGap: 12 };

/**
 * A long title or large text sends the energy to a second line instead of squeezing it.
 */
const HEAD: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'baseline',
  justifyContent: 'space-between',
  columnGap: 8,
};
