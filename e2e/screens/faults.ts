import type { ConsoleMessage, Page } from 'playwright-core';
import { en } from '@/i18n/texts/en';
import { frontOf } from '../support/navigator';

/** The answer gives the errors since it was last asked. */
export const watchConsole = (page: Page, isExpected = (_message: ConsoleMessage) => false) => {
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(`thrown: ${error.message}`));
  page.on('console', (message) => {
    if (message.type() !== 'error' || isExpected(message)) return;
    errors.push(`on the console: ${message.text()} ${message.location().url}`);
  });
  return () => errors.splice(0);
};

/** What is shown or spoken though it is no text for people, and what does not fit the window. */
export const visibleFaultsOf = async (page: Page): Promise<string[]> => {
  const { texts, tooWide, hasFailed, language, roleless } = await frontOf(page).evaluate(inspect);
  return [
    ...(hasFailed ? ['the screen has failed'] : []),
    ...texts.filter((text) => RAW.test(text)).map((text) => `raw: ${text}`),
    ...(language === 'fa'
      ? texts.filter((text) => LATIN_NUMBER.test(text.replace(LATIN_RUN, '')))
      : []
    ).map((text) => `Latin digits among Persian texts: ${text}`),
    ...tooWide.map((what) => `wider than the window: ${what}`),
    ...roleless.map((what) => `read out whole when the tab key reaches it: ${what}`),
  ];
};

/** A text's key, a place in it that was not filled, or a value that is none. */
const RAW = new RegExp(
  String.raw`(?<![\w./])(${Object.keys(en).join('|')})\.[a-zA-Z]|[{}]|\b(undefined|null|NaN|Infinity)\b|\[object `,
);

/** One that belongs to no Latin name, code or address: not "GLP-1", "21 CFR 101.9" or "100 kcal". */
const LATIN_NUMBER = /(?<![A-Za-z0-9@./:+_\u2060-] ?)[0-9]+(?![0-9.,-]* ?[A-Za-z@/])/;

/** A citation or an address, the version of a consent, and the sample in the settings. */
const LATIN_RUN = /\u2068[^\u2069]*[A-Za-z][^\u2069]*\u2069|\u2068\d{4}-\d\d-\d\d\u2069|لاتین 123/g;

/** Runs in the page. */
const inspect = (screen: HTMLElement) => {
  const texts: string[] = [];
  const nodes = document.createTreeWalker(screen, NodeFilter.SHOW_TEXT);
  while (nodes.nextNode()) texts.push(nodes.currentNode.textContent ?? '');
  for (const name of ['aria-label', 'aria-valuetext', 'aria-description', 'placeholder', 'alt']) {
    for (const element of [screen, ...screen.querySelectorAll(`[${name}]`)]) {
      texts.push(element.getAttribute(name) ?? '');
    }
  }

  const tooWide: string[] = [];
  const measure = (element: Element) => {
    const { left, right, width } = element.getBoundingClientRect();
    if (width > 0 && (left < -1 || right > document.documentElement.clientWidth + 1)) {
      tooWide.push(`${element.textContent?.slice(0, 40)} ${element.outerHTML.slice(0, 120)}`);
      return;
    }
    // A row that scrolls sideways holds more than fits, and so may a picture in its frame.
    const { overflowX, overflowY } = getComputedStyle(element);
    const isFrame = overflowY === 'hidden' && !element.textContent;
    if (/auto|scroll/.test(overflowX) || isFrame || element instanceof SVGElement) return;
    for (const child of element.children) measure(child);
  };
  measure(screen);
  const hasFailed = !!screen.querySelector('[data-testid=screen-failed]');
  const roleless = [...screen.querySelectorAll('div[tabindex="0"]:not([role])')].map(
    ({ outerHTML }) => outerHTML.slice(0, 120),
  );
  return { texts, tooWide, hasFailed, roleless, language: document.documentElement.lang };
};
