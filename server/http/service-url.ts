const THIS_MACHINE = /^(localhost|127(\.\d+){3}|\[::1\])$/;

/** The address of another service, from a setting. Throws for one that would carry data in the clear. */
export const readServiceUrl = (setting: string, text: string): string => {
  const url = URL.parse(text);
  const isSafe =
    url?.protocol === 'https:' || (url?.protocol === 'http:' && THIS_MACHINE.test(url.hostname));
  if (!url || !isSafe || url.username || url.password) {
    throw new Error(`${setting} must be https, or http on this machine, without name or password`);
  }
  return url.href;
};
