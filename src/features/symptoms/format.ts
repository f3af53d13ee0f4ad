import type { Translator } from '@/i18n';
import type { Mood } from './records';
import type { SymptomKey } from './scores';

export const moodName = (mood: Mood, t: Translator): string => t(`symptoms.mood.names.${mood}`);

export const symptomName = (key: SymptomKey, t: Translator): string => t(`symptoms.names.${key}`);
