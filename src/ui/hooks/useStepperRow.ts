import type { ViewStyle } from 'react-native';
import { useLayoutDirection } from './useLayoutDirection';

/**
 * The style of a row of minus, value and plus. Minus stands on the left in every language, as on the
 * rulers, while the words between the buttons keep their own direction.
 */
export const useStepperRow = (): ViewStyle => ROWS[useLayoutDirection()];

const ROWS = {
  ltr: { flexDirection: 'row', alignItems: 'center' },
  rtl: { flexDirection: 'row-reverse', alignItems: 'center', justifyContent: 'flex-end' },
} satisfies Record<string, ViewStyle>;
