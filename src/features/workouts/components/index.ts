/** What other features draw of this one. */

export { HomeWorkoutCard } from '../today/HomeWorkoutCard';
