export { ThemeChoice } from './components/ThemeChoice';
