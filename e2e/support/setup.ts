import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type { TestProject } from 'vitest/node';
import { startServer } from '../../server/start';

declare module 'vitest' {
  interface ProvidedContext {
    appUrl: string;
  }
}

/** Serves the built application once for all tests. */
export default async (project: TestProject) => {
  const dataDir = fs.mkdtempSync(path.join(os.tmpdir(), 'gelto-e2e-'));
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  project.provide('appUrl', server.url);
  return async () => {
    await server.close();
    fs.rmSync(dataDir, { recursive: true, force: true });
  };
};
