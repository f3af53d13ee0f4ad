export const mealSuggestions = {
  title: "Zizu's meal suggestions",
  suggest: 'Suggest meals for today',
  gate: {
    signIn:
      "I can pick a breakfast, lunch, dinner and snack for today from Zelmo's foods, to fit your week. Sign in from Settings first.",
    body: "I can pick a breakfast, lunch, dinner and snack for today from Zelmo's foods, to fit your week. This uses AI and stays off until you allow it.",
  },
  ask: {
    body: "Want some ideas for today's meals? Zizu picks them only when you ask.",
  },
  loading: 'Zizu is looking through the foods…',
  nothing: {
    body: 'Nothing to suggest right now. You can try once more, or log your meals the usual way.',
    tomorrow: 'Nothing to suggest today. Zizu will look again tomorrow.',
  },
  tryAgain: 'Try again',
  result: {
    title: "Today's picks",
  },
  rules: {
    afterInjection: 'Light, protein-rich picks for the first days after your injection.',
    steady: 'Protein with fiber, to stay full for longer.',
  },
  card: {
    protein: '{amount} protein',
    separator: ' · ',
    openHint: 'Opens the food, where you can change the portion',
    add: 'Add {food} to {meal}',
    added: '{food} is in {meal}',
  },
  foodsFailed: "The foods didn't load. Check your connection and try again.",
  addedNote: 'Added to {meal}. You can change or remove it in the food diary.',
  note: 'Suggestions, not a plan. Not medical advice.',
  openDiary: 'Open food diary',
} as const;
