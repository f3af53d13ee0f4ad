import { it } from 'vitest';
import { SMALL_PHONE } from '../support/browser';
import { expectSoundScreens } from './online';
import { WALK_MS } from './walk';

/** Colours are judged only where they are in sight. */
const viewport = { ...SMALL_PHONE, height: 2000 };

it.each([
  ['en-US', 'dark'],
  ['fa', 'light'],
] as const)(
  'opens every screen with a year of entries: %s, %s',
  (locale, colorScheme) => expectSoundScreens('year', { locale, colorScheme, viewport }),
  WALK_MS,
);
