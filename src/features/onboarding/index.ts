export { Heading } from './components/Heading';
export { JourneyHeader } from './components/JourneyHeader';
export { LanguagePicker } from './components/LanguagePicker';
export { RestartNotice } from './components/RestartNotice';
export { isShortPhone, SceneAbove, sizeOnPhone } from './components/SceneAbove';
export { StepScreen } from './components/StepScreen';
