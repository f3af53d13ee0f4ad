export { WeightGlance } from './WeightGlance';
