import { useRef, useState } from 'react';
import type { PlainKey } from '@/i18n';
import { useNavigation } from '@/ui/navigation';
import type { Food } from '../foods/food';
import { useNutritionService } from '../hooks';
import { type FoodLogItem, itemErrors, type Method } from '../records';

/**
 * For a screen above the meal's own. It hands over its items once, however often its button is
 * pressed while it leaves; what the meal cannot take leaves it open with `errors`.
 */
export const useAddAndLeave = () => {
  const service = useNutritionService();
  const navigation = useNavigation();
  const [errors, setErrors] = useState<readonly PlainKey[]>([]);
  const hasLeft = useRef(false);

  const handOver = (items: readonly FoodLogItem[], put: () => boolean) => {
    if (hasLeft.current) return;
    if (items.length === 0) return setErrors(['nutrition.errors.noItems']);
    const faults = [...new Set(items.flatMap(itemErrors))];
    if (faults.length > 0) return setErrors(faults);
    if (!put()) return setErrors(['nutrition.add.tooMany']);
    hasLeft.current = true;
    navigation.goBack();
  };

  return {
    errors,
    setErrors,
    add: (items: readonly FoodLogItem[], method: Method, food?: Food) =>
      handOver(items, () => service.addToDraft(items, method, food)),
    replace: (key: string, item: FoodLogItem) =>
      handOver([item], () => {
        service.replaceDraftItem(key, item);
        return true;
      }),
  };
};
