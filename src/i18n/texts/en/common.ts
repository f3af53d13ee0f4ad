export const common = {
  continue: 'Continue',
  loading: 'Loading…',
  picker: {
    decrease: 'Less {label}',
    increase: 'More {label}',
    hours: '{label}: hours',
    minutes: '{label}: minutes',
    earlier: 'Day before: {label}',
    later: 'Next day: {label}',
    today: 'Today',
    yesterday: 'Yesterday',
    stillToCome: 'This time is still to come. Was it yesterday?',
  },
  back: 'Back',
  stepOf: '{step} of {total}',
  listSeparator: ', ',
} as const;
