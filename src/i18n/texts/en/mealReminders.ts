export const mealReminders = {
  notification: {
    title: 'Time for a meal check-in',
    body: 'Open the app to note it, if you like.',
  },
  channel: {
    name: 'Meal reminders',
    description: 'Optional reminders at the meal times you choose.',
  },
  meals: {
    breakfast: 'Breakfast',
    lunch: 'Lunch',
    dinner: 'Dinner',
    snack: 'Snack',
  },
  settings: {
    title: 'Title',
    intro: 'Intro',
    empty: 'Empty',
    add: 'Add',
    remove: 'Remove',
    meal: 'Meal',
    limit: 'Limit',
    switchA11y: 'Switch a11y',
    timeFor: 'Time for',
    removeA11y: 'Remove a11y',
    timeChange: 'Time change',
    timeSave: 'Time save',
    timeCancel: 'Time cancel',
  },
} as const;
