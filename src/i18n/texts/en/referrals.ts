export const referrals = {
  title: 'Invite a friend',
  body: "Share your invite link. You'll only see how many friends joined, never who.",
  invite: 'Invite a friend',
  joined:
    '{count, plural, =0 {No friends have joined yet.} one {# friend joined.} other {# friends joined.}}',
  message:
    "🌱 Zizu is waiting for you!\nYou've been invited to Zelmo.\nOpen Zelmo with the link below and Zizu will be by your side: a life companion that's always with you and looks after your health!\nInvite link: {url}\nZizu, your life companion, looking after your health!",
  failed: "Couldn't create your invite link. Please try again later.",
  messagePerson:
    "🌱 Zizu is waiting for you!\n{person} has invited you to Zelmo.\nOpen Zelmo with the link below and Zizu will be by your side: a life companion that's always with you and looks after your health!\nInvite link: {url}\nZizu, your life companion, looking after your health!",
} as const;
