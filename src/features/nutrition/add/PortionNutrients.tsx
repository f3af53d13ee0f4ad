import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  BottomSheet,
  Icon,
  IconButton,
  type IconName,
  radii,
  SCROLLED_BY_KEYS,
  spacing,
  Touchable,
  useFontScale,
  usePalette,
} from '@/ui';
import { GROUPS, type GroupName, NutrientRow } from '../analysis/components/NutrientRow';
import { analysePortion, type MealAnalysis } from '../analysis/engine';
import { ANALYSIS_PARAMS } from '../analysis/seed';
import { MACROS } from '../charts/geometry';
import { MacroPie } from '../charts/MacroPie';
import { type FoodHue, useFoodColors, useMacroColors } from '../components/colors';
import { Dot, Figure } from '../components/Figure';
import { layout } from '../components/layout';
import { Caption, Heading } from '../components/lines';
import { useFoodText } from '../components/useFoodText';
import type { Food } from '../foods/food';
import type { Nutrients } from '../records';

/** What a portion holds: the pie with its legend, and the way to vitamins and minerals. */
export const PortionNutrients = ({
  food,
  grams,
  totals,
}: {
  food: Food;
  grams: number;
  totals: Nutrients;
}) => {
  const text = useFoodText();
  const { nutrient } = useFoodColors();
  const { surfaceSunken } = usePalette();
  const scale = Math.max(1, useFontScale());
  const colors = useMacroColors();
  const analysis = analysePortion(food, grams, ANALYSIS_PARAMS);
  const energy = text.energy(totals.energyKcal);
  const isLong = energy.length > LONGEST_LARGE;
  return (
    <>
      <View style={[layout.wideRow, layout.wrap, layout.centre]}>
        <Figure label={text.nutrientName('energyKcal')} value={energy}>
          <MacroPie
            totals={totals}
            size={Math.round(132 * scale)}
            track={surfaceSunken}
            colors={colors}
          />
          <View style={[layout.over, layout.centre]}>
            <AppText
              variant={isLong ? 'label' : 'heading'}
              style={[layout.centredText, { maxWidth: (isLong ? 70 : 80) * scale }]}
            >
              {energy}
            </AppText>
            <Caption>{text.nutrientName('energyKcal')}</Caption>
          </View>
        </Figure>
        <View style={{ flexGrow: 1, flexBasis: 130 * scale, flexShrink: 1, gap: 8 }}>
          {([...MACROS, 'fiberG'] as const).map((key) => (
            <Figure
              key={key}
              label={text.nutrientName(key)}
              value={text.grams(totals[key])}
              style={[layout.row, { gap: 6 }]}
            >
              <Dot size={12} color={nutrient(key).solid} />
              <AppText variant="caption" style={{ flexGrow: 1 }}>
                {text.nutrientName(key)}
              </AppText>
              <AppText variant="label">{text.grams(totals[key])}</AppText>
            </Figure>
          ))}
        </View>
      </View>
      {analysis && <Groups analysis={analysis} />}
    </>
  );
};

/** Letters of an energy that still fit into the pie at the size of a heading. */
const LONGEST_LARGE = 8;

const GROUP_LOOKS: Record<GroupName, { icon: IconName; hue: FoodHue }> = {
  vitamins: { icon: 'sparkle', hue: 'pink' },
  minerals: { icon: 'droplet', hue: 'blue' },
  trace: { icon: 'sprout', hue: 'green' },
};

const Groups = ({ analysis }: { analysis: MealAnalysis }) => {
  const { t } = useTranslator();
  const { hue } = useFoodColors();
  // A closed sheet keeps its group, to be seen while it slides out.
  const [{ group, isOpen }, setSheet] = useState({
    group: GROUPS[0] as (typeof GROUPS)[number],
    isOpen: false,
  });
  const close = () => setSheet({ group, isOpen: false });
  const title = t(`nutrition.analysis.groups.${group.name}`);
  return (
    <View style={{ flexDirection: 'row', gap: 4 }}>
      {GROUPS.map((each) => {
        const name = t(`nutrition.analysis.groups.${each.name}`);
        const look = GROUP_LOOKS[each.name];
        return (
          <Touchable
            key={each.name}
            label={t('nutrition.detail.showGroup', { group: name })}
            onPress={() => setSheet({ group: each, isOpen: true })}
            testID={`group-${each.name}`}
            style={(pressed) => [
              layout.grow,
              { alignItems: 'center', gap: 4, opacity: pressed ? 0.8 : 1 },
            ]}
          >
            <View
              style={[
                layout.centre,
                {
                  width: 56,
                  height: 56,
                  borderRadius: radii.pill,
                  backgroundColor: hue(look.hue).soft,
                },
              ]}
            >
              <Icon name={look.icon} size={24} color={hue(look.hue).solid} />
            </View>
            <AppText variant="caption" weight="semibold" style={layout.centredText}>
              {name}
            </AppText>
          </Touchable>
        );
      })}
      <BottomSheet
        visible={isOpen}
        onClose={close}
        label={title}
        closeLabel={t('nutrition.detail.closeGroup')}
      >
        <View style={[layout.row, { paddingHorizontal: spacing.lg }]}>
          <View style={layout.grow}>
            <Heading>{title}</Heading>
            <Caption>{t('nutrition.detail.groupNote')}</Caption>
          </View>
          <IconButton
            icon="close"
            accessibilityLabel={t('nutrition.detail.closeGroup')}
            onPress={close}
            testID="group-close"
          />
        </View>
        <ScrollView
          {...SCROLLED_BY_KEYS}
          contentContainerStyle={{
            paddingHorizontal: spacing.lg,
            paddingBottom: spacing.md,
            gap: 14,
          }}
        >
          {group.keys.map((key) => (
            <NutrientRow key={key} valueKey={key} analysis={analysis} />
          ))}
        </ScrollView>
      </BottomSheet>
    </View>
  );
};
