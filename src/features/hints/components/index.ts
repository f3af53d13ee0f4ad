export { ConsentPage, ConsentRow, HintSettingsSection } from './consent';
export { ZizuHeading, ZizuHintCard } from './ZizuHintCard';
