import { type OpenScreen, parseLinkUrl } from './grammar';

export const screenLink = (screen: OpenScreen): string => `gelto://open/${screen}`;

/** A link that stays inside the application: what is none of its screens leads home. */
export const insideLink = (url: string): string => {
  const link = parseLinkUrl(url);
  return link?.kind === 'app' ? `gelto://${link.path.replace(/^\/+/, '')}` : messageLink(url);
};

/** A message of the server may name a screen, and give it nothing. */
export const messageLink = (url: string): string => {
  const link = parseLinkUrl(url);
  return screenLink(link?.kind === 'open' ? link.screen : 'home');
};

/** The page's own address that stands for a link. */
export const addressOf = (url: string): string => insideLink(url).replace('gelto:/', '');
