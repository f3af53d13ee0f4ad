import { memo, useMemo, useState } from 'react';
import { type TextStyle, View, type ViewStyle } from 'react-native';
import { useSaving } from '@/app/services';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  FormFooter,
  LiveArea,
  radii,
  SectionLabel,
  Segmented,
  SmallButton,
  Spoken,
  Touchable,
  useAppSize,
  useFontScale,
  usePalette,
  ValuePicker,
} from '@/ui';
import {
  type AmountPick,
  amountGrid,
  fromDisplayAmount,
  GLASS_ML,
  nearestOnGrid,
  QUICK_ADDS,
  shownPick,
} from '../amounts';
import { VesselIcon } from '../charts/drinks';
import { useHydrationService, useWaterToday } from '../hooks';
import { type Drink, WATER_MAX_ML, WATER_MIN_ML } from '../records';
import { WATER_UNITS, type WaterUnit } from '../settings';
import { DrinkPicker } from './DrinkPicker';
import { useWaterTexts } from './useWaterTexts';

/** What all ways to log a drink share. */
export const useDrinks = () => {
  const service = useHydrationService();
  const [drink, setDrink] = useState<Drink>('water');
  const [last, setLast] = useState<'added' | 'undone' | null>(null);
  const { errors, save } = useSaving();
  // The same until one of them changes: a new drink draws the ring first, and no picker anew.
  return useMemo(() => {
    const add = (ml: number) =>
      save(
        () => service.addWater(ml, drink),
        () => setLast('added'),
      );
    const undo = () => service.undoLast() && setLast('undone');
    return { drink, setDrink, last, errors, add, undo };
  }, [service, drink, last, errors, save]);
};

type DrinksProps = { drinks: ReturnType<typeof useDrinks> };

/** Under the finger wherever the screen is scrolled: a reminder leads here for one glass. */
export const DrankGlass = ({ drinks: { drink, errors, add } }: DrinksProps) => {
  const { t, language } = useTranslator();
  return (
    <FormFooter errors={errors} stays>
      <Button
        icon="plus"
        label={
          drink === 'water' || drink === 'other'
            ? t('hydration.drankGlass')
            : t('hydration.drankGlassOf', {
                drink: t(`hydration.drinks.${drink}`).toLocaleLowerCase(language),
              })
        }
        onPress={() => add(GLASS_ML)}
        testID="water-glass"
      />
    </FormFooter>
  );
};

type AddDrinkProps = DrinksProps & { unit: WaterUnit; canUndo: boolean };

/** Every other way to log a drink, and to take the last one back. */
export const AddDrink = memo(({ drinks, unit, canUndo }: AddDrinkProps) => {
  const { t } = useTranslator();
  const service = useHydrationService();
  const { drink, setDrink, last, add, undo } = drinks;
  return (
    <>
      <View style={GROUP}>
        <SectionLabel>{t('hydration.drinkLabel')}</SectionLabel>
        <DrinkPicker selected={drink} onSelect={setDrink} />
      </View>

      <QuickAdds unit={unit} onAdd={add} />
      <View style={TOOLBAR}>
        <SmallButton
          label={t('hydration.undo.action')}
          disabled={!canUndo}
          onPress={undo}
          testID="water-undo"
        />
        <Segmented
          label={t('hydration.settings.waterUnit')}
          segments={WATER_UNITS.map((value) => ({
            value,
            label: t(`hydration.unitName.${value}`),
            accessibilityLabel: t(`hydration.settings.${value}`),
          }))}
          selected={unit}
          onSelect={(waterUnit) => waterUnit !== unit && service.setSettings({ waterUnit })}
        />
      </View>
      <LiveArea>
        {last === 'undone' && <AppText tone="muted">{t('hydration.undo.done')}</AppText>}
      </LiveArea>
      <SpokenTotal unit={unit} isChanged={last !== null} />
      <CustomAmount unit={unit} onAdd={add} />
    </>
  );
});

/** The ring is far from the buttons: by ear, nothing else tells that a press counted. */
const SpokenTotal = ({ unit, isChanged }: { unit: WaterUnit; isChanged: boolean }) => {
  const { t, amount } = useWaterTexts(unit);
  const total = t('hydration.today.total', { amount: amount(useWaterToday().totalMl) });
  return <Spoken text={isChanged ? total : null} testID="water-spoken" />;
};

type AddProps = { unit: WaterUnit; onAdd: (ml: number) => void };

const QuickAdds = ({ unit, onAdd }: AddProps) => {
  const { t, amount } = useWaterTexts(unit);
  const { line, surface, surfaceSunken } = usePalette();
  const { width } = useAppSize();
  const isNarrow = useFontScale() > 1.25 || width < 350;
  return (
    <View style={GROUP}>
      <SectionLabel>{t('hydration.quick.title')}</SectionLabel>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        {QUICK_ADDS.map(({ key, ml }) => {
          const name = t(`hydration.quick.${key}`);
          return (
            <Touchable
              key={key}
              label={t('hydration.quick.a11y', { name, amount: amount(ml) })}
              onPress={() => onAdd(ml)}
              testID={`water-quick-${key}`}
              style={(pressed) => [
                TILE,
                {
                  flexBasis: isNarrow ? '40%' : '20%',
                  borderColor: line,
                  backgroundColor: pressed ? surfaceSunken : surface,
                },
              ]}
            >
              <VesselIcon kind={key} />
              <AppText variant="label" numberOfLines={2} style={{ marginTop: 4 }}>
                {name}
              </AppText>
              <AppText
                variant="micro"
                weight="regular"
                tone="muted"
                numberOfLines={2}
                style={CENTRED}
              >
                {amount(ml)}
              </AppText>
            </Touchable>
          );
        })}
      </View>
    </View>
  );
};

const CustomAmount = ({ unit, onAdd }: AddProps) => {
  const { t, shape, amount } = useWaterTexts(unit);
  const grid = amountGrid(WATER_MIN_ML, WATER_MAX_ML, unit, 10);
  const [pick, setPick] = useState<AmountPick>({
    unit,
    value: nearestOnGrid(GLASS_ML, unit, grid),
  });
  const value = shownPick(pick, unit, grid);
  const ml = fromDisplayAmount(value, unit);
  return (
    <Card tone="note">
      <AppText bold accessibilityRole="header">
        {t('hydration.custom.title')}
      </AppText>
      <ValuePicker
        {...grid}
        size="compact"
        value={value}
        onChange={(picked) => setPick({ unit, value: picked })}
        format={shape}
        unit={t(`hydration.unitName.${unit}`)}
        label={t('hydration.custom.title')}
        testID="water-custom"
      />
      <Button
        kind="secondary"
        label={t('hydration.custom.addAmount', { amount: amount(ml) })}
        onPress={() => onAdd(ml)}
        testID="water-custom-add"
      />
    </Card>
  );
};

const GROUP: ViewStyle = { gap: 12 };

const TOOLBAR: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  justifyContent: 'space-between',
  gap: 12,
};

const TILE: ViewStyle = {
  flexGrow: 1,
  alignItems: 'center',
  paddingHorizontal: 2,
  paddingVertical: 12,
  borderWidth: 1,
  borderRadius: radii.md,
};

const CENTRED: TextStyle = { textAlign: 'center' };
