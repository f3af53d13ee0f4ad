/** How the person feels: what other features show of it. */

export { ScoreSlider, type ScoreSliderProps } from './components/ScoreSlider';
export { SymptomIcon, type SymptomIconProps } from './components/SymptomIcon';
export type { SymptomIconName } from './glyphs';
export { SCORE_MAX, SCORE_MIN, SYMPTOM_KEYS, type SymptomKey } from './scores';
