export { ThemeChoice } from './parts/ThemeChoice';
