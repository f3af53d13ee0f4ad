export { PushSettingsSection } from './components/PushSettingsSection';
