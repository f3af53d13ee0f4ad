/** How the person feels: what other features show of it. */
export type { SymptomIconName } from './glyphs';
export { ScoreSlider, type ScoreSliderProps } from './parts/ScoreSlider';
export { SymptomIcon, type SymptomIconProps } from './parts/SymptomIcon';
export { SCORE_MAX, SCORE_MIN, SYMPTOM_KEYS, type SymptomKey } from './scores';
