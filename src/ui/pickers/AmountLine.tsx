import { View } from 'react-native';
import { AppText, type AppTextProps } from '../controls';
import { useLayoutDirection } from '../hooks';
import { FitLine } from './FitLine';

type AmountLineProps = {
  amount: string;
  unit: string | undefined;
  compact?: boolean;
  weight?: AppTextProps['weight'];
};

/** An amount and its smaller unit. A Latin unit follows its number as in "2.5 mg" everywhere. */
export const AmountLine = ({ amount, unit, compact = false, weight }: AmountLineProps) => {
  const direction = useLayoutDirection();
  return (
    <View {...{ dir: unit && LATIN_UNIT.test(unit) ? 'ltr' : direction }} style={{ width: '100%' }}>
      <FitLine>
        <AppText variant={compact ? 'heading' : 'hero'} weight={weight}>
          {amount}
        </AppText>
        {unit !== undefined && (
          <AppText variant={compact ? 'body' : 'heading'} tone="muted">
            {unit}
          </AppText>
        )}
      </FitLine>
    </View>
  );
};

const LATIN_UNIT = /^[A-Za-zµΩ%]/;
