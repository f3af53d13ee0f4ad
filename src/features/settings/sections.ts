import type { ComponentType } from 'react';
import type { IconName } from '@/ui';
import type { SettingsSection } from '@/ui/navigation';
import { AboutSettings } from './components/AboutSettings';
import { AppearanceSettings } from './components/AppearanceSettings';
import { GardenSettings } from './components/GardenSettings';
import { NutritionSettingsSection } from './components/NutritionSettingsSection';
import { RemindersSettings } from './components/RemindersSettings';

/** In the order in which they are listed. */
export const SETTINGS_SECTIONS = [
  'reminders',
  'nutrition',
  'garden',
  'appearance',
  'about',
] as const satisfies readonly SettingsSection[];

type Section = {
  icon: IconName;
  Content: ComponentType;
};

export const SECTIONS: Record<SettingsSection, Section> = {
  reminders: { icon: 'bell', Content: RemindersSettings },
  nutrition: { icon: 'food', Content: NutritionSettingsSection },
  garden: { icon: 'sprout', Content: GardenSettings },
  appearance: { icon: 'sliders', Content: AppearanceSettings },
  about: { icon: 'info', Content: AboutSettings },
};
