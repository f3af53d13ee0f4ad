export { NudgeSettingsSection } from './NudgeSettingsSection';
