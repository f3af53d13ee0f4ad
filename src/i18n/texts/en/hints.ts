export const hints = {
  card: {
    title: "Zizu's hint for today",
    ai: 'AI',
    note: 'General information only: not a doctor’s recommendation and not medical advice.',
    personal: 'Make it personal with AI',
    more: 'More from Zizu',
    charts: 'Charts and goal trend',
    meals: "Today's meal ideas",
    workout: "Today's workout idea",
  },
  prewritten: {
    smallMeals: 'Small plates, eaten slowly, often feel better than one big meal.',
    gentleProtein:
      'Yoghurt, eggs, fish or lentils: gentle protein is easy to eat, even on a quiet-appetite day.',
    sipWater: 'Keep a glass near you and take sips between meals. Small sips count too.',
    proteinFiber: 'Put some vegetables or beans beside your protein. Your tummy may thank you.',
    shortWalk: 'A short walk after a meal can feel good. Ten easy minutes are plenty.',
    breathe: 'Shall we take one quiet minute? Breathe in slowly, and out even more slowly.',
    lightDinner:
      'A lighter dinner and a little pause before bed can make the night more comfortable.',
    stretch: 'Reach up, roll your shoulders, let them drop. I stretch many times a day!',
    slowBites:
      "Rest your fork between bites. There's no hurry, and you notice sooner when you've had enough.",
    kind: "You're looking after yourself, and that's not always easy. I'm glad to be by your side.",
  },
  consent: {
    title: "Zizu's AI: hints, chart insight and meal ideas",
    whatIsSent:
      "What is sent for the daily hint: yesterday's totals (water, meals, protein and fiber, your top symptoms with their scores, hours of sleep, a dinner close to bedtime, snoring-like sounds, a workout), the days since your last dose and the kind of medication.\n\nFor the chart insight also your two-week changes in weight, muscle or lean mass and body fat, and your daily averages of protein and water.\n\nFor meal ideas: the days since your last dose, the kind of medication, yesterday's protein and fiber, and your top symptoms.",
    notSent:
      "No names, notes or photos: not your name, not your medication's name, not what you ate.",
    toWhom:
      "It goes to Zelmo's server and to an AI service that writes the hint, the insight or the meal ideas.",
    howOften:
      'The daily hint is asked for once a day, when Home opens. The insight and the meal ideas are asked for only when you tap.',
    general: 'What comes back is general, not medical advice, and never about your dose.',
    withdraw:
      "It stays off until you turn it on, and you can turn it off any time in Settings. Zizu's own hints stay either way.",
    unavailable: 'The AI service is not available right now. Nothing is sent to it.',
    toggle: "Allow Zizu's AI hints, chart insight and meal ideas",
    signIn: "Sign in to turn this on. Zizu's own hints work without an account.",
    openSettings: 'Open Settings',
    version: 'Consent text version {version}',
  },
  settings: {
    label: "Zizu's daily hint",
    title: 'Personal hints with AI',
    on: "On: yesterday's totals are sent once a day",
    off: 'Off: Zizu uses its own hints',
  },
} as const;
