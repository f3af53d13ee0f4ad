/** What other features draw of this one. */

export { MoodFace } from './MoodFace';
export { ScoreSlider, type ScoreSliderProps } from './ScoreSlider';
export { SymptomIcon, type SymptomIconProps } from './SymptomIcon';
