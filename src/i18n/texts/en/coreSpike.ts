export const coreSpike = {
  heading: 'Heading',
  demoSchedule:
    '{count, plural, one {Demo schedule: repeats on # weekday} other {Demo schedule: repeats on # weekdays}}',
  nextDemoReminder: 'Next demo reminder',
  error: 'Error',
} as const;
