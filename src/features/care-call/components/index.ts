export { CareCallCard } from './CareCallCard';
