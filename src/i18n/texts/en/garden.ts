export const garden = {
  lawn: 'The garden. Tap a place to see how it grows.',
  zizu: 'Zizu. Tap to say hello.',
  hello: 'Welcome to the garden!',
  hint: 'Tap a place to see how it grows. Tap the lawn and Zizu walks on.',
  leaves: '{count, plural, one {# leaf} other {# leaves}}',
  leavesWaiting: '{count, plural, one {# new leaf is waiting} other {# new leaves are waiting}}',
  growing:
    '{days, plural, one {# day} other {# days}} logged · stage {stage} of {stages} · {missing} more to grow',
  grown: '{days} days logged · fully grown',
  nextGift: 'Next gift: {gift}',
  giftProgress: '{have} of {need} leaves',
  allGifts: 'Every gift is in the garden.',
  gifts: {
    bench: 'a wooden bench',
    lantern: 'a lantern',
    birdhouse: 'a birdhouse',
    butterflies: 'butterflies',
    swing: 'a swing',
    fountain: 'a fountain',
  },
  places: {
    water: {
      title: 'The pond',
      empty: 'The pond fills when you log a drink.',
      cta: 'I drank a glass of water',
    },
    food: {
      title: 'The vegetable bed',
      empty: 'Vegetables grow here when you log a meal.',
      cta: 'Log food',
    },
    dose: {
      title: 'The sunflowers',
      empty: 'Sunflowers grow here when you log a dose.',
      cta: 'Log dose',
    },
    checkin: {
      title: 'The flowers',
      empty: 'Flowers grow here when you log how you feel.',
      cta: 'Log how I feel',
    },
    sleep: {
      title: 'The hammock',
      empty: 'A hammock goes up here when you log your sleep.',
      cta: 'Log sleep',
    },
    workout: {
      title: 'The tree',
      empty: 'A tree grows here when you finish a workout.',
      cta: "Let's work out",
    },
    weight: {
      title: 'The stones',
      empty: 'Stones are laid here when you log your weight, whatever it says.',
      cta: 'Log weight',
    },
  },
  hint3d: 'Tap a place and Zizu walks there. Drag sideways to look around, pinch to come closer.',
  loading: 'Zizu is opening the garden…',
  thirsty:
    '{count, plural, one {# place in the garden needs care} other {# places in the garden need care}}',
  thirstyHint: 'One log brings a place back. Tap one to see what it needs.',
  wilt: {
    drooping: 'It looks a little tired. One log freshens it up.',
    wilted: 'It has wilted, but nothing is lost. One log brings it back.',
  },
} as const;
