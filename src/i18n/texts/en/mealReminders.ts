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
    title: 'Meal reminders',
    intro: 'Up to 5 reminders. They never show what you ate.',
    empty: 'No meal reminders.',
    add: 'Add reminder',
    remove: 'Remove',
    meal: 'Meal',
    limit: 'You have the maximum of 5 meal reminders.',
    switchA11y: '{meal} at {time}',
    timeFor: 'Time for {meal}',
    removeA11y: 'Remove the {meal} reminder at {time}',
    timeChange: 'Change the time for {meal} ({time})',
    timeSave: 'Save time',
    timeCancel: 'Cancel',
  },
} as const;
