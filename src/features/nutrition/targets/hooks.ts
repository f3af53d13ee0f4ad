import type { NutritionTargets } from '@native/gelto-core-rn';
import { useEffect } from 'react';
import { useNow, useReading } from '@/app/services';
import { type NutritionSettings, useLatestWeight, useNutritionSettings } from '../facade';
import { useNutritionService } from '../hooks';
import { targetsFor, targetsVisible } from './calculation';
import { type ReleasedNutritionParams, readReleasedParams } from './params';

export type TargetsView = {
  released: ReleasedNutritionParams | null;
  settings: NutritionSettings;
  visible: boolean;
};

/** Asks the server for newer parameters when the screen opens, and goes on with those there are. */
export const useTargets = (): TargetsView => {
  const service = useNutritionService();
  const settings = useNutritionSettings();
  const released = useReading(service, readReleasedParams);
  useEffect(() => void service.refreshParams(), [service]);
  return { released, settings, visible: targetsVisible(released, settings.targetsEnabled) };
};

/** Of the account's profile and the latest weight; null while either is missing. */
export const useSavedTargets = (): NutritionTargets | null => {
  const { released, settings, visible } = useTargets();
  const weight = useLatestWeight();
  const now = useNow();
  if (!visible || !released || !settings.profile || !weight) return null;
  const inputs = {
    ...settings.profile,
    weightKg: weight.weightKg,
    weeklyChangeKg: settings.weeklyChangeKg ?? 0,
  };
  return targetsFor(inputs, released.params, now);
};
