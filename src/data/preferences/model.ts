import type { WireFields } from '@/data/sync';

export const COMPANION_ANIMALS = [
  'panda',
  'penguin',
  'turtle',
  'koala',
  'otter',
  'fox',
  'sloth',
] as const;
export const COMPANION_ACCESSORIES = ['scarf', 'beanie', 'glasses', 'flower'] as const;

/**
 * An older build drops a value that it does not know and remembers having seen it. So a migration
 * comes with every value added here: it removes the field from `field_seq` and resets the cursor.
 */
const ALLOWED = {
  language: ['fa', 'en', 'ar', 'tr'],
  theme: ['system', 'light', 'dark'],
  digits: ['persian', 'latin'],
  calendar: ['jalali', 'gregorian'],
  haptics: [true, false],
  sound: [true, false],
  confetti: [true, false],
  companion_animal: COMPANION_ANIMALS,
  companion_accessory: [...COMPANION_ACCESSORIES, null],
} as const;

export type PreferenceField = keyof typeof ALLOWED;
/** Every setting with its value, defaults filled in. */
export type Preferences = { [Field in PreferenceField]: (typeof ALLOWED)[Field][number] };
/** Only what the person has set, on this device or another. */
export type ExplicitPreferences = Partial<Preferences>;

export const PREFERENCE_FIELDS = Object.keys(ALLOWED) as PreferenceField[];
export const BOOLEAN_PREFERENCES: ReadonlySet<string> = new Set(
  PREFERENCE_FIELDS.filter((name) => typeof ALLOWED[name][0] === 'boolean'),
);

export const isPreferenceField = (name: string): name is PreferenceField =>
  Object.hasOwn(ALLOWED, name);

export const isValidPreferenceValue = (field: string, value: unknown): boolean =>
  isPreferenceField(field) && (ALLOWED[field] as readonly unknown[]).includes(value);

export const parsePreferenceFields = (fields: Readonly<WireFields>): ExplicitPreferences =>
  Object.fromEntries(
    Object.entries(fields).filter(([name, value]) => isValidPreferenceValue(name, value)),
  );

/** Digits and calendar follow the language until they are set themselves. */
export const resolvePreferences = (
  explicit: ExplicitPreferences,
  defaultLanguage: Preferences['language'],
): Preferences => {
  const persian = (explicit.language ?? defaultLanguage) === 'fa';
  return {
    language: defaultLanguage,
    theme: 'system',
    digits: persian ? 'persian' : 'latin',
    calendar: persian ? 'jalali' : 'gregorian',
    haptics: true,
    sound: false,
    confetti: true,
    companion_animal: 'panda',
    companion_accessory: null,
    ...explicit,
  };
};
