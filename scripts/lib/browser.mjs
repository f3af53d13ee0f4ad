import fs from 'node:fs';
import path from 'node:path';
import { has, must } from './run.mjs';

const NAMES = [
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'microsoft-edge',
];
const OTHER_PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
];

/** The path of a Chromium on this machine, from the setting CHROMIUM or the usual places. */
export const findBrowser = () => {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(path.delimiter);
  const places = NAMES.flatMap((name) => folders.map((folder) => path.join(folder, name)));
  return [...places, ...OTHER_PLACES].find((place) => fs.existsSync(place)) ?? null;
};

/** Finds a browser, or installs Debian's where that is allowed, or says what is missing. */
export const ensureBrowser = async () => {
  if (!findBrowser()) await install('Chromium', 'chromium');
  const found = findBrowser();
  if (found) return found;
  console.error('The tests need Chromium. Install it, or name one in the setting CHROMIUM.');
  process.exit(1);
};

/** The same for the bus over which a browser on Linux shows its notifications. */
export const ensureBus = async () => {
  if (process.platform !== 'linux' || has('dbus-daemon')) return;
  await install('D-Bus', 'dbus');
  if (has('dbus-daemon')) return;
  console.error('The tests need dbus-daemon. Install it.');
  process.exit(1);
};

const install = async (title, name) => {
  if (process.getuid?.() !== 0 || !has('apt-get')) return;
  console.error(`Installing ${title} …`);
  await must('Updating the package lists', 'apt-get', ['update']);
  await must(`Installing ${title}`, 'apt-get', ['install', '-y', name], {
    env: { DEBIAN_FRONTEND: 'noninteractive' },
  });
};
