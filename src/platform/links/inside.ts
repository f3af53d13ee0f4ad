import { dayOf } from '@/platform/time';
import { type OpenScreen, parseLinkUrl } from './grammar';

export const screenLink = (screen: OpenScreen): string => `gelto://open/${screen}`;

/** With its day: what announces a meal may be pressed on the next morning. */
export const mealLink = (meal: string, atMs: number): string =>
  `gelto://nutrition/log?meal=${encodeURIComponent(meal)}&date=${dayOf(new Date(atMs))}`;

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
