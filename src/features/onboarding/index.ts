export { continueJourney } from './journey';
export { JourneyHeader } from './parts/JourneyHeader';
export { LanguagePicker } from './parts/LanguagePicker';
export { isShortPhone, SceneAbove } from './parts/SceneAbove';
