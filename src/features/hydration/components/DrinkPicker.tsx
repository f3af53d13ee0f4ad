/*
 * Lets a person choose one drink from a row of pills that acts as a radio group. It holds no
 * state: the chosen drink comes in from the parent, and a press hands the new one back. Memo only
 * helps while the parent passes the same onSelect function.
 */
import { memo } from 'react';
import type { ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { RadioGroup, radii, SteadyLabel, sizes, Touchable, thickBorder, usePalette } from '@/ui';
import { DRINK_COLORS, DrinkDot } from '../charts/drinks';
import { DRINKS, type Drink } from '../records';

type DrinkPickerProps = { selected: Drink; onSelect: (drink: Drink) => void };

export const DrinkPicker = memo(({ selected, onSelect }: DrinkPickerProps) => {
  const { t } = useTranslator();
  const { line, surface } = usePalette();
  return (
    <RadioGroup label={t('hydration.drinkLabel')} style={PILLS}>
      {DRINKS.map((drink) => {
        const isChosen = drink === selected;
        const color = DRINK_COLORS[drink];
        const name = t(`hydration.drinks.${drink}`);
        // Only the chosen pill is a tab stop, as is usual for radio groups. Its fill appends 1F to
        // the colour as an alpha of 31/255, about 12 %, which works only if the colour is a
        // six-digit hex value.
        return (
          <Touchable
            key={drink}
            role="radio"
            label={name}
            checked={isChosen}
            onPress={() => onSelect(drink)}
            slop={2}
            tabIndex={isChosen ? 0 : -1}
            testID={`drink-${drink}`}
            style={[
              PILL,
              isChosen
                ? { ...thickBorder(color, 2), backgroundColor: `${color}1F` }
                : { borderColor: line, backgroundColor: surface },
            ]}
          >
            <DrinkDot drink={drink} size={28} />
            <SteadyLabel variant="label" weight={isChosen ? 'extrabold' : 'medium'} text={name} />
          </Touchable>
        );
      })}
    </RadioGroup>
  );
});

const PILLS: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: 8 };

/**
 * These are the measures of a pill at rest; the chosen style comes later in the array and so
 * overrides the border.
 */
const PILL: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 8,
  minHeight: sizes.touch,
  maxWidth: '100%',
  paddingStart: 8,
  paddingEnd: 14,
  borderWidth: 1,
  borderRadius: radii.pill,
};
