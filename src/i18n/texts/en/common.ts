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
  },
  back: 'Back',
  stepOf: '{step} of {total}',
  listSeparator: ', ',
} as const;
