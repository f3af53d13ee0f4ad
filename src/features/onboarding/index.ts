export { LanguagePicker } from './parts/LanguagePicker';
