export const referrals = {
  title: 'Title',
  body: 'Body',
  invite: 'Invite',
  joined:
    '{count, plural, =0 {No friends have joined yet.} one {# friend joined.} other {# friends joined.}}',
  message: 'Message',
  failed: 'Failed',
  messagePerson: 'Message person',
} as const;
