export const trajectory = {
  title: 'Path and trends',
  open: {
    title: 'Path and trends',
    subtitle: 'Your path to the goal, muscle and fat, doses and protein',
  },
  dayMonth: '{day} {month}',
  fluctuate: 'Trends naturally fluctuate day to day.',
  path: {
    title: 'Path to your goal',
    titleNoGoal: 'Your weight trend',
    range: 'The last 30 days',
    rangeAhead: 'The last 30 days and the line ahead',
    legend: {
      weighIns: 'Your weigh-ins',
      trend: 'Trend',
      goal: 'The goal you chose',
      ahead: 'Trend continued',
      band: 'Range from your own day-to-day swings',
    },
    goal: 'The goal you chose: {goal}.',
    estimate: 'A simple continuation of your recent trend, not a prediction.',
    ahead:
      '{days, plural, one {The dotted line runs # day ahead} other {The dotted line runs # days ahead}}. Where it ends, the band spans {low} to {high}.',
    none: "There isn't enough of a trend to draw ahead yet.",
    tooLittle:
      "There isn't enough of a trend to draw ahead yet. The line ahead needs at least 4 weigh-ins across 14 days.",
    atGoal: 'Your trend is at the goal you chose, so there is no line ahead to draw.',
    pastGoal: 'Your trend has passed the goal you chose, so there is no line ahead to draw.',
    away: "Your trend isn't moving towards the goal you chose right now, so there is no line ahead to draw.",
    noGoal: 'No line ahead is drawn without a goal weight.',
    road: "See Zizu's road",
  },
  composition: {
    titleMuscle: 'Muscle and body fat',
    titleLean: 'Lean mass and body fat',
    range: 'The last 30 days',
    change:
      '{name}: from {from} to {to} over the last 30 days ({count, plural, one {# reading} other {# readings}}).',
    single: '{name}: {value} (one reading in the last 30 days).',
    none: '{name}: no reading in the last 30 days.',
    empty:
      'No muscle, lean mass or body fat numbers in the last 30 days. A smart scale adds them at each weigh-in, or you can enter them yourself.',
  },
  overlay: {
    title: 'Doses, protein and how you felt',
    range: 'The last 14 days',
    top: 'Tallest bar: {grams} g',
    legend: {
      dose: 'Dose taken',
      protein: 'Protein (g)',
      water: 'Water logged',
      symptom: 'A symptom noted',
    },
    rows: {
      dose: 'Doses',
      protein: 'Protein',
      water: 'Water',
      symptom: 'Symptoms',
    },
    summary: {
      dose: '{count, plural, =0 {None logged as taken} one {Taken on # day} other {Taken on # days}}',
      protein:
        '{days, plural, =0 {No food logged} one {Logged on # day: {grams} g that day} other {Logged on # days: about {grams} g a day}}',
      water:
        '{days, plural, =0 {None logged} one {Logged on # day: {count, plural, one {{glasses} glass} other {{glasses} glasses}} that day} other {Logged on # days: about {count, plural, one {{glasses} glass} other {{glasses} glasses}} a day}}',
      symptom: '{count, plural, =0 {None noted} one {Noted on # day} other {Noted on # days}}',
    },
    note: 'This chart only places your logs side by side. It doesn’t mean that one causes another.',
    empty: 'Nothing logged in the last 14 days yet.',
  },
  insight: {
    title: "Zizu's chart insight",
    lead: 'Zizu can write two sentences about your trend.',
    personalLead: 'With AI hints on, Zizu can write two sentences about your trend.',
    sent: 'Only a few averages are sent: your 14-day changes in weight, muscle and body fat, your average protein and water, and the days since your last dose.',
    ask: 'Ask Zizu about my trend',
    asking: 'Zizu is looking…',
    note: 'A general observation only: not a doctor’s recommendation and not medical advice.',
    none: 'Zizu has nothing to add right now.',
  },
} as const;
