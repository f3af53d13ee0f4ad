/** "sara@example.com" as "s***@example.com": enough to recognise one's own address. */
export const maskEmail = (email: string): string => {
  const at = email.lastIndexOf('@');
  return at < 1 ? email : `${[...email][0]}***${email.slice(at)}`;
};

/** The country's part and the last two digits of an international number. */
export const maskPhone = (phone: string): string =>
  `${phone.slice(0, 3)}${'*'.repeat(Math.max(0, phone.length - 5))}${phone.slice(-2)}`;
