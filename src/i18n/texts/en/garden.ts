export const garden = {
  lawn: 'Lawn',
  zizu: 'Zizu',
  hello: 'Hello',
  hint: 'Hint',
  leaves: '{count, plural, one {# leaf} other {# leaves}}',
  leavesWaiting: '{count, plural, one {# new leaf is waiting} other {# new leaves are waiting}}',
  growing: '{days} days logged · stage {stage} of {stages} · {missing} more to grow',
  grown: '{days} days logged · fully grown',
  nextGift: 'Next gift',
  giftProgress: 'Gift progress',
  allGifts: 'All gifts',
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
      title: 'Title',
      empty: 'Empty',
      cta: 'Cta',
    },
    food: {
      title: 'Title',
      empty: 'Empty',
      cta: 'Cta',
    },
    dose: {
      title: 'Title',
      empty: 'Empty',
      cta: 'Cta',
    },
    checkin: {
      title: 'Title',
      empty: 'Empty',
      cta: 'Cta',
    },
    sleep: {
      title: 'Title',
      empty: 'Empty',
      cta: 'Cta',
    },
    workout: {
      title: 'Title',
      empty: 'Empty',
      cta: 'Cta',
    },
    weight: {
      title: 'Title',
      empty: 'Empty',
      cta: 'Cta',
    },
  },
  hint3d: 'Hint3d',
  loading: 'Loading',
  thirsty:
    '{count, plural, one {# place in the garden needs care} other {# places in the garden need care}}',
  thirstyHint: 'Thirsty hint',
  wilt: {
    drooping: 'Drooping',
    wilted: 'Wilted',
  },
} as const;
