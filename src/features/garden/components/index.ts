export { CareWeekCard } from './CareWeekCard';
