export const push = {
  settings: {
    title: 'Messages from Zelmo',
    messages: 'Tips and reminders',
    messagesHint:
      'Now and then, a message from the Zelmo team, or a nudge when something is not logged yet, like water today.',
    deviceId: 'Device ID (for support)',
  },
  channel: {
    name: 'Messages from Zelmo',
    description: 'Tips and reminders from the Zelmo team.',
  },
} as const;
