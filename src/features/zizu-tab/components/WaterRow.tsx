import { useId, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useDrinkGlass, useWaterGlance } from '@/features/hydration';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Icon,
  MIN_TOUCH,
  radii,
  Spoken,
  STAYS,
  Touchable,
  usePalette,
  VemuIcon,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';

export const WaterRow = () => {
  const navigation = useNavigation();
  const { glasses, goalGlasses } = useWaterGlance();
  const drinkGlass = useDrinkGlass();
  const { t } = useTranslator();
  const { line, primary, surface, inkInverse } = usePalette();
  const valueId = useId();
  const [hasAdded, setAdded] = useState(false);
  const drunk = t('home.glance.glasses', { count: glasses });
  return (
    <View style={[ROW, { borderColor: line, backgroundColor: surface }]} {...STAYS}>
      <Touchable
        label={t('quickLog.water.title')}
        describedBy={valueId}
        onPress={() => navigation.navigate('Water')}
        testID="zizu-water"
        style={(pressed) => [MAIN, pressed && { opacity: 0.85 }]}
      >
        <VemuIcon name="water" size={44} />
        <View style={{ flex: 1 }}>
          <AppText weight="bold">{t('home.glance.water')}</AppText>
          <AppText variant="caption" tone="muted">
            {goalGlasses === null ? drunk : t('zizuTab.waterOf', { glasses, goal: goalGlasses })}
          </AppText>
          <AppText id={valueId} style={{ display: 'none' }}>
            {drunk}
          </AppText>
        </View>
      </Touchable>
      <Touchable
        label={t('zizuTab.addGlass')}
        onPress={() => {
          drinkGlass();
          setAdded(true);
        }}
        testID="zizu-add-glass"
        style={(pressed) => [GLASS, { backgroundColor: primary, opacity: pressed ? 0.85 : 1 }]}
      >
        <Icon name="plus" size={18} strokeWidth={2.4} color={inkInverse} />
        <AppText variant="label" tone="onAccent">
          {t('zizuTab.glass')}
        </AppText>
      </Touchable>
      <Spoken text={hasAdded ? drunk : null} />
    </View>
  );
};

const ROW: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  gap: 12,
  padding: 14,
  borderWidth: 1,
  borderRadius: radii.lg,
};

const MAIN: ViewStyle = {
  flexGrow: 1,
  flexShrink: 1,
  flexBasis: 140,
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: MIN_TOUCH,
};

const GLASS: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  gap: 6,
  minHeight: MIN_TOUCH,
  paddingHorizontal: 16,
  borderRadius: radii.pill,
};
