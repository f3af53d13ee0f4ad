const HOSTS = ['fcm.googleapis.com', 'jmt17.google.com', 'updates.push.services.mozilla.com'];
const DOMAINS = ['.notify.windows.com', '.push.apple.com'];

const MAX_LENGTH = 2000;

/** Anybody may name an endpoint and the server will call it, so only the browsers' own services count. */
export const isPushEndpoint = (text: string): boolean => {
  if (text.length >= MAX_LENGTH || !/^[!-~]+$/.test(text) || !URL.canParse(text)) return false;
  const { hostname } = new URL(text);
  // As it is written: no port, no user, and nothing that two parsers could read in two ways.
  if (!/^[a-z0-9.-]+$/.test(hostname) || !text.startsWith(`https://${hostname}/`)) return false;
  return HOSTS.includes(hostname) || DOMAINS.some((domain) => hostname.endsWith(domain));
};
