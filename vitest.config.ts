import { defineConfig } from 'vitest/config';

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: ['{src,native,design,server,scripts}/**/*.test.{ts,tsx}'],
    environment: 'node',
    // A busy machine is no fault of the code.
    testTimeout: 30_000,
  },
});
