/*
 * Runs the online walk twice with nothing logged, in English light and in Persian dark.
 */
import { it } from 'vitest';
import { expectSoundScreens } from './online';
import { WALK_MS } from './walk';

it.each([
  ['en-US', 'light'],
  ['fa', 'dark'],
] as const)(
  'opens every screen with nothing logged: %s, %s',
  (locale, colorScheme) => expectSoundScreens('nothing', { locale, colorScheme }),
  WALK_MS,
);
