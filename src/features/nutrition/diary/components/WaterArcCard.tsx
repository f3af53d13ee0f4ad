/*
 * Shows how much water was drunk today as an amount, as glasses against the goal and as an arc.
 * The title row opens the Water screen, while the round button inside the arc adds one glass
 * without leaving the diary. The button changes nothing in the card itself: it goes through the
 * hydration service, and the card redraws from what the water hooks return. The amounts sit in a
 * polite live region, so a screen reader can announce the new total after a tap.
 */
import { View, type ViewStyle } from 'react-native';
import { AppText, Icon, radii, STAYS, Touchable } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { Drawing } from '../../charts/Drawing';
import { DepthCard, Shadowed, useDepthPalette } from '../../charts/depth';
import { drawWaterArc, WATER_ARC_SIZE } from '../../charts/depth-drawings';
import { layout } from '../../components/layout';
import { useFoodText } from '../../components/useFoodText';
import {
  formatWater,
  GLASS_ML,
  useHydrationService,
  useNutritionSettings,
  useWaterGlance,
  useWaterToday,
} from '../../facade';

/** Today's water against its goal. */
export const WaterArcCard = ({ style }: { style: ViewStyle }) => {
  const { t, digits } = useFoodText();
  const navigation = useNavigation();
  const hydration = useHydrationService();
  const palette = useDepthPalette();
  const { totalMl } = useWaterToday();
  // The goal may be null, and then the line of glasses is left out while the amount above it
  // stays.
  const { glasses, goalGlasses: goal, fraction } = useWaterGlance();
  // Applies to the written total alone. The button adds GLASS_ML, in millilitres, whichever unit
  // is shown.
  const { waterUnit } = useNutritionSettings();
  const title = t('hydration.home.open');
  // With no fraction to show, the arc is full after any water and empty before it: 250 ml gives 1
  // and 0 ml gives 0. The ?? matters here, because a real fraction of 0 has to stay 0 and not fall
  // through to this rule.
  const filled = fraction ?? Number(totalMl > 0);
  return (
    <DepthCard
      testID="diary-water"
      style={[{ padding: 16, gap: 2, justifyContent: 'space-between' }, style]}
    >
      <Touchable
        label={title}
        onPress={() => navigation.navigate('Water')}
        slop={9}
        style={[layout.row, { gap: 4 }]}
      >
        <Icon name="droplet" size={20} color={palette.water.to} />
        <AppText variant="callout" bold tone="muted" style={layout.grow}>
          {title}
        </AppText>
        <View style={[layout.centre, disc(30), { backgroundColor: palette.groove }]}>
          <Icon name="chevronForward" size={16} color={palette.muted} />
        </View>
      </Touchable>
      <View aria-live="polite">
        <AppText variant="heading" style={layout.centredText}>
          {formatWater(totalMl, waterUnit, digits, t)}
        </AppText>
        {goal !== null && (
          <AppText
            variant="caption"
            bold
            style={[layout.centredText, { color: palette.inkOf.water }]}
          >
            {t('nutrition.diary.glasses', { glasses, goal })}
          </AppText>
        )}
      </View>
      <Shadowed
        width={124}
        height={99}
        drawing={
          <Drawing
            width={WATER_ARC_SIZE}
            height={WATER_ARC_SIZE}
            draw={drawWaterArc}
            inputs={[filled, palette]}
          />
        }
      >
        <View {...STAYS}>
          <Touchable
            label={t('nutrition.diary.addGlass')}
            onPress={() => hydration.addWater(GLASS_ML)}
            slop={2}
            testID="diary-add-glass"
            style={(pressed) => [
              layout.centre,
              disc(44),
              {
                top: 12.5,
                backgroundColor: palette.groove,
                boxShadow: `0 3px 8px ${palette.knobShade}`,
                opacity: pressed ? 0.7 : 1,
              },
            ]}
          >
            <Icon name="plus" size={24} strokeWidth={2.4} color={palette.ink} />
          </Touchable>
        </View>
      </Shadowed>
    </DepthCard>
  );
};

/**
 * Equal sides with the pill radius make a circle, used at 30 for the arrow and at 44 for the add
 * button.
 */
const disc = (size: number): ViewStyle => ({ width: size, height: size, borderRadius: radii.pill });
