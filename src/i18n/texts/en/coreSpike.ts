export const coreSpike = {
  heading: 'Shared core check',
  demoSchedule:
    '{count, plural, one {Demo schedule: repeats on # weekday} other {Demo schedule: repeats on # weekdays}}',
  nextDemoReminder: 'Next demo reminder (UTC): {instant}',
  error: 'The shared core could not compute the demo schedule ({code}).',
} as const;
