import { expect, it } from 'vitest';
import { screens } from '@/app/navigation/screens';
import { MORE, TOOLS } from './rows';

it('is a tab as soon as it leads anywhere, and not before', () => {
  const leadsSomewhere = [...TOOLS, ...MORE].some(({ to: [name] }) => name in screens);
  expect('Zizu' in screens).toBe(leadsSomewhere);
});
