import { useEffect, useState } from 'react';
import { Animated, Easing, type TextStyle, View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, useReducedMotion, webStyle } from '@/ui';
import { formatDose } from '../../format';
import type { DoseUnit } from '../../records';

const COUNT_UP_MS = 900;

type DoseCounterProps = { amount: number; unit: DoseUnit };

/** Counts up to the chosen dose, so that a tenfold one is noticed. */
export const DoseCounter = ({ amount, unit }: DoseCounterProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const shown = useCountUp(amount);
  const dose = formatDose(amount, unit, { digits }, t);
  return (
    <View testID="dose-counter">
      <View style={UNSEEN}>
        <AppText>{t('medication.add.doseChosen', { dose })}</AppText>
      </View>
      <View aria-hidden>
        <AppText variant="caption" tone="muted" weight="bold">
          {t('medication.add.doseLabel')}
        </AppText>
        <View>
          {/* Takes the room of the whole dose from the start, so that nothing moves below it. */}
          <AppText variant="hero" style={webStyle({ visibility: 'hidden' })}>
            {dose}
          </AppText>
          <AppText variant="hero" tone="accent" style={COUNTING}>
            {formatDose(shown, unit, { digits }, t)}
          </AppText>
        </View>
      </View>
    </View>
  );
};

const useCountUp = (amount: number): number => {
  const isStill = useReducedMotion();
  const [progress, setProgress] = useState({ amount, share: isStill ? 1 : 0 });
  useEffect(() => {
    if (isStill) return;
    const value = new Animated.Value(0);
    value.addListener(({ value: share }) => setProgress({ amount, share }));
    const run = Animated.timing(value, {
      toValue: 1,
      duration: COUNT_UP_MS,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: false,
      isInteraction: false,
    });
    run.start();
    return () => {
      run.stop();
      value.removeAllListeners();
    };
  }, [amount, isStill]);
  if (isStill) return amount;
  // The first frame of another amount starts from nothing too.
  const share = progress.amount === amount ? progress.share : 0;
  return share === 1 ? amount : Number((amount * share).toFixed(decimalsOf(amount)));
};

const decimalsOf = (amount: number): number => String(amount).split('.')[1]?.length ?? 0;

const COUNTING: TextStyle = { position: 'absolute', top: 0, start: 0, end: 0 };

// For the ear alone: a counter read aloud would never end.
const UNSEEN: ViewStyle = {
  position: 'absolute',
  width: 1,
  height: 1,
  overflow: 'hidden',
  opacity: 0,
};
