/*
 * Serves two builds, `dist/app` and `dist/scripted`, from servers that share the test clock, and
 * provides their addresses to the tests. Each build has its own data folder inside one temporary
 * folder. The returned function is the teardown.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type { TestProject } from 'vitest/node';
import { startServer } from '../../server/start';
import { beginMoment, clock } from './moment';

declare module 'vitest' {
  interface ProvidedContext {
    appUrl: string;
    /** The same with scripted devices: see `scriptPorts`. */
    scriptedUrl: string;
  }
}

/** Serves the built application once for all tests. */
export default async (project: TestProject) => {
  beginMoment();
  const dataDir = fs.mkdtempSync(path.join(os.tmpdir(), 'gelto-e2e-'));
  const serve = (build: string) =>
    startServer({
      dataDir: path.join(dataDir, build),
      appDir: `dist/${build}`,
      local: true,
      clock,
    });
  const [app, scripted] = await Promise.all([serve('app'), serve('scripted')]);
  project.provide('appUrl', app.url);
  project.provide('scriptedUrl', scripted.url);
  return async () => {
    // Both servers close first, because their data lies in the folder removed next.
    await Promise.all([app.close(), scripted.close()]);
    fs.rmSync(dataDir, { recursive: true, force: true });
  };
};
