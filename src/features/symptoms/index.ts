/** How the person feels: what other features show of it. */
export { ScoreSlider, type ScoreSliderProps } from './parts/ScoreSlider';
export { SCORE_MAX, SCORE_MIN, SYMPTOM_KEYS, type SymptomKey } from './scores';
