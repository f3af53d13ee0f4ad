export type Greeting = 'morning' | 'noon' | 'evening' | 'night';

/** How one greets somebody at a local hour from 0 to 23. */
export const greetingFor = (hour: number): Greeting => {
  if (hour < 5 || hour >= 20) return 'night';
  if (hour < 12) return 'morning';
  return hour < 16 ? 'noon' : 'evening';
};
