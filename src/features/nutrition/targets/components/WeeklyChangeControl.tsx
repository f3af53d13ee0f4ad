/*
 * Lets the user set the weekly weight change in kilograms with two buttons or an adjustable value
 * between them. It keeps no state: every step goes through `move` to `onChange`, and the caller
 * passes the new `value` back. The bounds below are for the eye alone, as the adjustable value is
 * given `min` and `max` itself.
 */
import { View } from 'react-native';
import { bidiIsolate, directionOf } from '@/i18n';
import { Adjustable, AppText, StepButton } from '@/ui';
import { layout } from '../../components/layout';
import { Caption } from '../../components/lines';
import { useFoodText } from '../../components/useFoodText';
import { round2 } from '../../records';
import { clampWeeklyChange } from '../calculation';

/**
 * In kilograms a week, negative for a loss. `min` must not be above `max`.
 */
type Props = {
  value: number;
  min: number;
  max: number;
  step: number;
  onChange: (kg: number) => void;
};

export const WeeklyChangeControl = ({ value, min, max, step, onChange }: Props) => {
  const { t, language, shape } = useFoodText();
  // Among letters that run from the right, the minus sign would stand behind its number.
  const number = (kg: number) => {
    // Rounded first, because repeated steps can leave tails such as 0.30000000000000004. The
    // hyphen then becomes a real minus sign.
    const signed = `${round2(kg)}`.replace('-', '\u2212');
    return shape(directionOf(language) === 'rtl' ? bidiIsolate(signed) : signed);
  };
  // Used twice: as the heading on the screen and as the text of the adjustable value, so both say
  // the same.
  const text = t('nutrition.targets.weeklyValue', { value: number(value) });
  // `steps` is signed. Clamping makes a last, shorter step land on the bound: from -0.95 with a
  // step of 0.1 and a `min` of -1, one step down gives -1, not -1.05.
  const move = (steps: number) =>
    onChange(round2(clampWeeklyChange(value + steps * step, { min, max })));
  return (
    // From the left in every language, like the rulers above it.
    <View {...{ dir: 'ltr' }} style={{ gap: 6 }}>
      <View style={layout.wideRow}>
        <StepButton
          icon="minus"
          size={40}
          label={t('nutrition.targets.decrease')}
          disabled={value <= min}
          onStep={() => move(-1)}
          testID="weekly-less"
        />
        <Adjustable
          label={t('nutrition.targets.weekly')}
          text={text}
          now={value}
          min={min}
          max={max}
          onAdjust={move}
          style={layout.grow}
          testID="weekly-value"
        >
          <AppText variant="heading" style={layout.centredText}>
            {text}
          </AppText>
        </Adjustable>
        <StepButton
          icon="plus"
          size={40}
          label={t('nutrition.targets.increase')}
          disabled={value >= max}
          onStep={() => move(1)}
        />
      </View>
      <View aria-hidden style={{ flexDirection: 'row', justifyContent: 'space-between' }}>
        <Caption>{t('nutrition.targets.weeklyBound', { value: number(min) })}</Caption>
        <Caption>{t('nutrition.targets.weeklyBound', { value: number(max) })}</Caption>
      </View>
    </View>
  );
};
