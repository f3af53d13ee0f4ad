/*
 * Posts forms to a test server to check that the return page is not stored, escapes the values it
 * carries and drops fields it does not hand on.
 */
import { expect, it } from 'vitest';
import { RETURN_PATHS } from '@/platform/identity/addresses';
import { startTestServer } from '../test-server';

it('takes a form at the return addresses alone, and lets none of it become part of the page', async () => {
  const server = await startTestServer();
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
  // The $` at the end would make String.replace insert the text before the match if the message
  // were given as a plain string.
  const form = `${new URLSearchParams({ state: '"><img src=x>$`', user: 'Sara Lee' })}`;
  for (const path of Object.values(RETURN_PATHS)) {
    const page = await server.call('POST', path, form, { headers });
    expect([page.status, page.headers.get('cache-control')]).toEqual([200, 'no-store']);
    expect(page.body).toContain('&#34;&#62;&#60;img src=x&#62;$`');
    expect(page.body).not.toContain('Sara');
    expect((await server.call('POST', path, { state: 's' })).status).toBe(415);
  }
  // The form parser is registered for the return routes alone, so sign-in still refuses a form.
  expect((await server.call('POST', '/v1/auth/google', form, { headers })).status).toBe(415);
});
