import { defineConfig } from 'vitest/config';

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: ['e2e/**/*.e2e.ts'],
    globalSetup: 'e2e/support/setup.ts',
    environment: 'node',
    testTimeout: 120_000,
    hookTimeout: 120_000,
    // A busy machine is no fault of the code.
    expect: { poll: { timeout: 15_000 } },
    // Each file drives a browser of its own.
    maxWorkers: 4,
  },
});
