import type { NumberSetting } from '../components/SettingRow';
import { heightScale, type PickerScale, valueToSave, weightScale } from '../components/scales';
import type { BodySettings } from '../records';

export type HeldNumbers = Pick<BodySettings, NumberSetting>;

export const scalesOf = (settings: BodySettings): Record<NumberSetting, PickerScale> => ({
  heightCm: heightScale(settings.lengthUnit),
  goalWeightKg: weightScale(settings.weightUnit),
  startWeightKg: weightScale(settings.weightUnit),
});

/**
 * Only the rows that the person changed since `opened`: the others may have been changed on another
 * device meanwhile, and saving them as they are shown would undo that.
 */
export const changedNumbers = (
  held: HeldNumbers,
  opened: HeldNumbers,
  stored: BodySettings,
): Partial<HeldNumbers> => {
  const patch: Partial<HeldNumbers> = {};
  for (const [setting, scale] of Object.entries(scalesOf(stored)) as [
    NumberSetting,
    PickerScale,
  ][]) {
    const [value, before] = [held[setting], opened[setting]];
    const isSame = value && before ? scale.sameShown(value, before) : value === before;
    if (!isSame) patch[setting] = value && valueToSave(scale, value, stored[setting]);
  }
  return patch;
};
